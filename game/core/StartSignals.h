#pragma once
#include "engine/scene/Component.h"

// Raises the start signals of managers that do not exist yet, so that the game already starts. Who builds one of them
// switches its signal off in Managers/Core.scene; the last one removes this class.
class StartSignals : public Component {
private:
    Fields Bound() override;
    void OnEnable() override;
    void OnStart() override;
    void PlayerLoaded();
    void IslandBuilt();

    bool m_Buildings = true, m_Troops = true, m_Calendars = true, m_Achievements = true, m_Island = true;
};
