#pragma once
#include "game/core/Singleton.h"

// Owns music and sounds: one operation for each sound of the game and its screens.
class SoundMusicManager : public Singleton<SoundMusicManager> {
public:
    void PlayUIClick() {}
    void PlayUIBack() {}
    void PlayUIPopup() {}
    void PlayUISelect() {}
    void PlayUIHighlight() {}
    void PlayUIZoom() {}
    void PlayUISlideSmall() {}
    void PlayUIUnlockFeedback() {}
    void PlayUIUnlockFeedbackComplete() {}
    void PlayUIHqLevelUp() {}
    void PlayUIFacilityLevelUp() {}
    void PlayUISpawnFacility() {}
    void PlayUISpecialAbility1() {}
    void PlayUISpecialAbility2() {}
    void PlayUISpecialAbility3() {}
    void PlayUIActivateSpecialAbility() {}
    void PlayUIPrestigeSfx() {}
    void PlayPrestigeBgm() {}
    void PlayUIChangeSkin() {}
    void PlayUISpawnTroop() {}
    void PlayUISpawnBuilding() {}
    void PlayUICameraReset() {}
    void PlayCannonBlast() {}
    void PlayHighCannonBlast() {}
    void PlayExplosion() {}
    void PlayHighExplosion() {}
    void PlayZap() {}
    void PlaySonar() {}
    void PlayRareSpawnSword() {}
    void PlayRareSpawnZoom() {}
    void PlaySmolInteract() {}
    void PlayPlemInteract() {}
    void PlayTeckInteract() {}
    void PlayRareEventStart() {}
    void PlayUICoinCollect() {}
    void PlayUICoinHarvest() {}
    void FadeOutAbility1() {}
    void FadeOutAbility3() {}
    void PlayRareEventBGM() {}
    void FadeOutRareEvent() {}
    void StartBackgroundMusic() {}
    void FadeInMusic() {}
    void UpdateSoundSettings() {}
    void UpdateMusicSettings() {}
    void KillAudioUI() {}
    void KillAudioBGM() {}
};
