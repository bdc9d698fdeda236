#pragma once
#include "engine/scene/Component.h"

class BoostDataContainer;

// The row of boosts over the island. Celebrates each that a new level of the HQ unlocks.
class UI_BoostDisplayController : public Component {
private:
    void OnAwake() override;
    void RememberLevel();
    void HandleHQLevelChanged();
    void Celebrate(BoostDataContainer& boost);

    int m_PreviousHQLevel = 0;
};
