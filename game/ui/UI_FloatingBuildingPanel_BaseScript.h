#pragma once
#include "engine/scene/Component.h"

// Keeps a widget over something on the island, wherever the camera goes.
class UI_FloatingBuildingPanel_BaseScript : public Component {
public:
    bool IsHeldDown() const { return m_IsHeldDown; } // what has to stay free above it keeps it nearer to the thing

    Ref<SceneObject> m_CurrentWorldSpaceAnchor;

protected:
    Fields Bound() override
    {
        return { OPTIONAL(m_CurrentWorldSpaceAnchor), FIELD(m_StartInactive), FIELD(m_Height), FIELD(m_RoomAbove),
            FIELD(m_RoomAboveInWide), FIELD(m_RoomBeside) };
    }
    void OnStart() override;
    void OnLateUpdate() override;

    bool m_StartInactive = true; // until somebody shows it
    float m_Height = 0.5f; // over the anchor
    float m_RoomAbove = 0, m_RoomAboveInWide = 0; // canvas units, up to the window's edge; the second in wide windows
    float m_RoomBeside = -1; // canvas units, up to the edges of the island's part of the window; -1: it may leave it
    bool m_IsHeldDown = false;
};
