#pragma once
#include "engine/scene/Component.h"

// Shows its objects only while the camera follows something. No event tells when that begins.
class UI_FollowModeButtonsScript : public Component {
private:
    Fields Bound() override { return { FIELD(m_ChildArray) }; }
    void OnUpdate() override;

    std::vector<Ref<SceneObject>> m_ChildArray;
};
