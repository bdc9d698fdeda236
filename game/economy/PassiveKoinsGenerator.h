#pragma once
#include "engine/scene/Component.h"
#include "game/core/ZimzimNumber.h"

class FacilityData;

// Makes a built facility pay Koins every second.
class PassiveKoinsGenerator : public Component {
public:
    static ZimzimNumber GetPassiveKoinRate(const FacilityData& refData, int level); // a second

    void UpdatePassiveRate();

    Ref<FacilityData> m_RefData;
    int m_FacilityIndex = 0; // its record is the player's at this place
    ZimzimNumber m_LastUpdatedPassiveRate;

private:
    void OnEnable() override;
    void OnDisable() override;
};
