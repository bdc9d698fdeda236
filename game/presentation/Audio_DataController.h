#pragma once
#include "game/core/Singleton.h"
#include <map>

class Audio_Data;

// Lets only the nearest few emitters of each kind begin a sound. What plays already is never cut. Stands where the
// player listens.
class Audio_DataController : public Singleton<Audio_DataController> {
public:
    void AddToList(Audio_Data& emitter);
    void RemoveFromList(Audio_Data& emitter);
    const std::vector<Ref<Audio_Data>>& GetAllAudioData() const { return m_AudioDataList; }
    // By the names of their templates.
    const std::map<std::string, std::vector<Ref<Audio_Data>>>& Kinds() const { return m_AudioDataCategoryList; }

    int m_UnitsAllowPlayingPerType = 3;
    bool isDebugging = false; // an Audio_DebugOverlay shows who may play

private:
    Fields Bound() override { return { FIELD(m_UnitsAllowPlayingPerType), FIELD(isDebugging) }; }
    void OnUpdate() override;
    void UpdateAudioDataPirority();

    Ref<SceneObject> m_Overlay;
    std::vector<Ref<Audio_Data>> m_AudioDataList;
    std::map<std::string, std::vector<Ref<Audio_Data>>> m_AudioDataCategoryList;
};
