/*
 * Keeps every registered emitter in two lists, one of all and one by template name, and ranks each
 * kind by distance on every update. The result is left in the emitters' m_CanPlayAudio, which they
 * read when they are about to begin a sound. Adding and removing must change both lists together,
 * or distances and ranks would cover different emitters.
 */
#include "game/presentation/Audio_DataController.h"
#include "game/presentation/Audio_Data.h"

COMPONENT(Audio_DataController);

void Audio_DataController::AddToList(Audio_Data& emitter)
{
    auto& kind = m_AudioDataCategoryList[emitter.m_typeName];
    if (std::find(kind.begin(), kind.end(), &emitter) != kind.end())
        return;
    kind.push_back(&emitter);
    m_AudioDataList.push_back(&emitter);
}

void Audio_DataController::RemoveFromList(Audio_Data& emitter)
{
    auto kind = m_AudioDataCategoryList.find(emitter.m_typeName);
    if (kind == m_AudioDataCategoryList.end())
        return;
    std::erase(m_AudioDataList, &emitter);
    std::erase(kind->second, &emitter);
    // An empty kind is dropped, so the overlay shows no line for it.
    if (kind->second.empty())
        m_AudioDataCategoryList.erase(kind);
}

void Audio_DataController::OnUpdate()
{
    UpdateAudioDataPirority();
    if (isDebugging && !m_Overlay)
        m_Overlay = Create(Assets::Load<SceneObject>("HUD/SoundOverlay"));
    else if (!isDebugging && m_Overlay)
        m_Overlay->Destroy();
}

void Audio_DataController::UpdateAudioDataPirority()
{
    // All distances come first, because the sorting below compares them.
    for (auto& emitter : m_AudioDataList)
        emitter->UpdateDistaneFromListener(Object());
    for (auto& [name, kind] : m_AudioDataCategoryList) {
        // With a limit of 3, five of a kind are sorted and the last two are muted; two of a kind
        // give allowed = 2 and need no sorting. A negative limit becomes 0 and mutes all.
        int count = int(kind.size()), allowed = std::clamp(m_UnitsAllowPlayingPerType, 0, count);
        if (allowed < count)
            std::sort(kind.begin(), kind.end(),
                [](auto& a, auto& b) { return a->m_DistanceFromCamera < b->m_DistanceFromCamera; });
        for (int i = 0; i < count; ++i)
            kind[i]->m_CanPlayAudio = i < allowed;
    }
}
