#pragma once
#include "engine/scene/Component.h"

// Lists each character of a text once, as the game's fonts must have it. Runs once, when its scene starts.
class UniqueFontParser : public Component {
public:
    static std::vector<std::string_view> FindCharacters(
        std::string_view text); // in their order, no line breaks or tabs

private:
    Fields Bound() override { return { FIELD(m_FileToConvert) }; }
    void OnStart() override;

    Ref<TextAsset> m_FileToConvert;
};
