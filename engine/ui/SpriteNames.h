#pragma once
#include "engine/assets/Assets.h"

// Which picture serves a name that code and data ask for, so that many names can share one.
class SpriteNames : public DataAsset {
public:
    std::string Find(std::string_view path) const; // "" where there is none
    std::string Inline(int index) const; // of a text's icons

    Fields Bound() override;

private:
    struct Entry {
        std::string m_Name, m_Icon; // lists in braces go in step: "HEAD_{A,B}" "head-{a,b}"
        Fields Bound() { return { FIELD(m_Name), FIELD(m_Icon) }; }
    };
    void OnLoaded() override;

    std::vector<Entry> m_Entries;
    std::vector<std::string> m_Inline;
    std::map<std::string, std::string, std::less<>> m_Icons;
};
