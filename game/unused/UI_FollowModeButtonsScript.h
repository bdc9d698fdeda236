#pragma once
#include "engine/scene/Component.h"

// Shows its objects only while the camera follows something.
class UI_FollowModeButtonsScript : public Component {
private:
    Fields Bound() override { return { FIELD(m_ChildArray) }; }
    void OnEnable() override;
    void HandleCameraModeChanged();

    std::vector<Ref<SceneObject>> m_ChildArray;
};
