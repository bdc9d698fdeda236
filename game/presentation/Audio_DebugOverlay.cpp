/*
 * Draws the controller's decisions over the scene, anew at each late update. Each emitter gets a
 * label from a pool that only grows, and one summary counts the emitters by kind. It only reads
 * the emitters and changes nothing about their sounds.
 */
#include "game/presentation/Audio_DebugOverlay.h"
#include "engine/render/Camera.h"
#include "engine/ui/Screen.h"
#include "engine/ui/Text.h"
#include "game/presentation/Audio_Data.h"
#include "game/presentation/Audio_DataController.h"

COMPONENT(Audio_DebugOverlay);

Fields Audio_DebugOverlay::Bound()
{
    return { FIELD(m_Label), FIELD(m_Summary) };
}

void Audio_DebugOverlay::OnLateUpdate()
{
    if (!Audio_DataController::HasInstance() || !Camera::Main())
        return;
    ShowEmitters();
    ShowKinds();
}

void Audio_DebugOverlay::ShowEmitters()
{
    const auto& emitters = Audio_DataController::Instance()->GetAllAudioData();
    // Labels are kept for reuse when emitters go, so there may be more labels than emitters.
    while (m_Labels.size() < emitters.size())
        m_Labels.push_back(Create(m_Label, &Object()));
    for (size_t i = 0; i < m_Labels.size(); ++i) {
        // A spare label gets a depth of -1 and is hidden like one whose emitter is behind the
        // camera. With 5 labels and 3 emitters, labels 3 and 4 are spare, and the test of the
        // depth below also keeps them from reading past the end of emitters.
        Vector3 place
            = i < emitters.size() ? Camera::Main()->WorldToScreen(emitters[i]->Object().Position()) : Vector3(0, 0, -1);
        m_Labels[i]->Object().SetActive(place.z > 0);
        if (place.z <= 0)
            continue;
        // "Playing.." means that the emitter may begin a sound, not that one is heard.
        std::string text = fmt::format(
            "{:.3f}m<br>{}", emitters[i]->m_DistanceFromCamera, emitters[i]->m_CanPlayAudio ? "Playing.." : "Muted");
        for (auto& [name, source] : emitters[i]->Sources())
            if (source)
                text += fmt::format("<br>{}: {:.2f}", name, source->m_Volume);
        m_Labels[i]->SetText(text);
        m_Labels[i]->GetRect().SetPosition(Vector2(place) / Screen::Unit());
    }
}

void Audio_DebugOverlay::ShowKinds()
{
    auto controller = Audio_DataController::Instance();
    std::string text = fmt::format("Total sound units: {}<br>Playing / Total ", controller->GetAllAudioData().size());
    for (auto& [name, kind] : controller->Kinds()) {
        // Five of a kind under a limit of 3 show as "3 / 5".
        auto playing = std::count_if(kind.begin(), kind.end(), [](auto& emitter) { return emitter->m_CanPlayAudio; });
        text += fmt::format("<br>{} / {} : {}", playing, kind.size(), name);
    }
    m_Summary->SetText(text);
}
