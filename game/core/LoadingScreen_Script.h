#pragma once
#include "engine/scene/Component.h"

// What happens before the main scene: the texts and the season in force are fetched, the player accepts the privacy
// policy once, and the main scene is loaded behind the loading screen. Every start and restart of the game begins here.
class LoadingScreen_Script : public Component {
private:
    Fields Bound() override;
    void OnStart() override;
    void OnDestroy() override;

    Routine Boot();
    Routine DownloadSeasonConfig();
    void ActivateMainScene() { m_MainScene.Activate(); }

    Ref<SceneObject> m_PrivacyPopupPrefab;
    Ref<TextAsset> myLocalAsset; // the run-time texts, so that even the first screen has them
    int m_NotificationID = 1; // "your Koins are ready", scheduled when the player left
    double m_StartLoadingTimestamp = 0;
    SceneLoad m_MainScene;
};
