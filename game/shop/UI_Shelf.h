#pragma once
#include "engine/ui/Text.h"

// A board of the gem shop with a few cards on it. Where a new kind begins its name stands above.
class UI_Shelf : public Component {
public:
    void Show(std::string_view heading, size_t cards); // no heading: the kind of the shelf above goes on

    std::vector<Ref<SceneObject>> m_Cards;

private:
    Fields Bound() override { return { FIELD(m_Cards), FIELD(m_Heading), FIELD(m_HeadingText) }; }

    Ref<SceneObject> m_Heading;
    Ref<Text> m_HeadingText;
};
