#pragma once
#include "engine/ui/Image.h"

// An arrow that draws the eye. It looks like its template; without one its own picture spins.
class UI_Arrow : public Component {
protected:
    Fields Bound() override { return { FIELD(m_RotationSpeed), OPTIONAL(m_TutorialArrowPrefab) }; }
    void OnStart() override;
    void OnUpdate() override;

    Ref<SceneObject> m_TutorialArrow; // the template's copy

private:
    Ref<SceneObject> m_TutorialArrowPrefab;
    float m_RotationSpeed = 1;
};

// Stays over a tile of the island, wherever the camera shows it.
class UI_ArrowOnTiles : public UI_Arrow {
private:
    Fields Bound() override { return UI_Arrow::Bound() + Fields { FIELD(m_TargetTileID) }; }
    void OnStart() override;
    void OnUpdate() override;

    int m_TargetTileID = 0;
    Ref<SceneObject> m_TargetTile;
};

// Stands beside a widget.
class UI_ArrowPopUp : public UI_Arrow {
private:
    Fields Bound() override;
    void OnStart() override;

    float m_XOffset = 0, m_YOffset = 0;
    bool m_ShowArrow = true, m_ShowPulse = true; // of its template
};
