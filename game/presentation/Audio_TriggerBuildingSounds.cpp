/*
 * Offers the building's sounds as actions and passes each to the Audio_BuildingData on the same
 * object.
 */
#include "game/presentation/Audio_TriggerBuildingSounds.h"

COMPONENT(Audio_TriggerBuildingSounds);

Fields Audio_TriggerBuildingSounds::Bound()
{
    return { ACTION(CalmIdleSFX), ACTION(CalmIdleVO), ACTION(CalmToAlertSFX), ACTION(CalmToAlertVO),
        ACTION(AlertIdleSFX), ACTION(AlertToCalmSFX), ACTION(AlertToCalmVO), ACTION(DestroySFX), ACTION(DestroyVO),
        ACTION(HitSFX), ACTION(HitVO), ACTION(Complete) };
}

// Finds the building at each call, then applies both member pointers to that one object.
void Audio_TriggerBuildingSounds::Play(void (Building::*play)(const AudioClips&), AudioClips Building::* clips)
{
    if (auto building = Object().Get<Building>())
        ((*building).*play)((*building).*clips);
}
