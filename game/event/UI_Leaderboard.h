#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

// The publisher's leaderboard, on which the player competes with himself.
class UI_Leaderboard : public Component {
private:
    Fields Bound() override { return { FIELD(m_Rows), FIELD(m_Empty), FIELD(m_Latest) }; }
    void OnEnable() override;

    std::vector<Ref<SceneObject>> m_Rows; // each with a Points and a Date
    Ref<SceneObject> m_Empty; // shown while there is no score
    Ref<Sprite> m_Latest; // the row of the score that has just been reached
};
