#pragma once
#include "engine/scene/Component.h"

// On a building whose people speak: now and then a bubble rises over each of its tiles.
class SpeechBubbleSpawner : public Component {
public:
    void Wait(float seconds); // told by the manager, as it stands still at times

    Vector3 m_SpeechBubbleOffset { 0, 0.01f, 0 }; // in the units of the building

private:
    struct Place {
        Vector3 position;
        float left; // seconds
    };

    Fields Bound() override { return { FIELD(m_MinSpawnTime), FIELD(m_MaxSpawnTime), FIELD(m_SpeechBubbleOffset) }; }
    void OnStart() override;
    void OnDestroy() override;
    float DrawTime() const;

    float m_MinSpawnTime = 25, m_MaxSpawnTime = 60; // seconds
    std::vector<Place> m_Places;
};
