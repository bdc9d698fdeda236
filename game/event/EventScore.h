#pragma once
#include "engine/ui/Text.h"

// The points of a tap, which rise from where the head was. Their animation ends them.
class EventScore : public Component {
public:
    void SetDisplay(int score);
    void DestroyMe() { Object().Destroy(); }

private:
    Fields Bound() override
    {
        return { FIELD(myLbl_Score), FIELD(m_Hit), FIELD(m_LostColour), FIELD(m_LostOutline), ACTION(DestroyMe) };
    }

    Ref<Text> myLbl_Score;
    Ref<SceneObject> m_Hit; // is seen where a pirate was
    Colour m_LostColour, m_LostOutline;
};
