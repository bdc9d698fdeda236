/*
 * Init readies the icon and starts Show, which lets it grow and float and then hands over to Fly;
 * Fly ends in Arrive. The icon is only deactivated there, so Init can use it again. Whether its
 * group takes the pointer marks the phase: yes while it floats, no in flight. A tap in the first
 * phase replaces Show with Fly.
 */
#include "game/ui/UI_FeedbackUnlockIcon.h"
#include "engine/base/Random.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Screen.h"
#include "game/core/PrefabDataManager.h"
#include "game/presentation/SoundMusicManager.h"
#include "game/ui/PlayerUIManager.h"

COMPONENT(UI_FeedbackUnlockIcon);

Fields UI_FeedbackUnlockIcon::Bound()
{
    return { FIELD(m_DisplayIcon), FIELD(m_AppearTime), FIELD(m_DisplayDelay), FIELD(m_FlightTime),
        FIELD(m_FloatingSpeed), FIELD(m_MaxRotationSpeed), FIELD(m_FlightEasing), FIELD(m_Arc), FIELD(m_LastSize),
        OPTIONAL(m_Rays), OPTIONAL(m_TrailDot) };
}

void UI_FeedbackUnlockIcon::Init(UnlockFeedbackData unlockFeedbackData, Vector2 startingPos, float volume)
{
    StopRoutines(); // it may still be on the way with the one before
    // The field is overwritten below, so a sparkle left from the last run would stay on the icon
    // for good.
    DropSparkle();
    m_UnlockFeedbackData = std::move(unlockFeedbackData);
    m_DisplayIcon->SetSprite(m_UnlockFeedbackData.m_IconSprite);
    // Arrive left it inactive.
    Object().SetActive(true);
    if (m_Rays)
        m_Rays->SetActive(true);
    Object().SetPosition({ startingPos, 0 });
    // No rotation: takes back the tilt of the last run.
    Object().SetLocalRotation({ 1, 0, 0, 0 });
    Ref<SceneObject> self = &Object();
    m_InstantiatedUnlockFX = Create(PrefabDataManager::Instance()->m_FXItemsUnlocked, self);
    m_Volume = volume;
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIUnlockFeedbackAt, m_Volume);
    Start(Show());
}

Routine UI_FeedbackUnlockIcon::Show()
{
    Object().Get<Group>()->SetTakesPointer(true);
    // At the default 30 degrees a second and 0.75 seconds, it tilts by at most about 22 degrees
    // either way.
    float turning = Random::Range(-m_MaxRotationSpeed, m_MaxRotationSpeed), angle = 0;
    for (float time = 0; time < m_AppearTime + m_DisplayDelay; time += Time::Delta()) {
        // Reaches 1 after m_AppearTime and stays there, so during the delay it only floats and
        // turns. That time has to be above 0, or the first frame divides zero by zero.
        float grown = std::min(time / m_AppearTime, 1.0f);
        Object().SetLocalScale(Vector3(Ease(Easing::OutBack, grown)));
        Object().SetPosition(Object().Position() + Vector3(0, m_FloatingSpeed * Time::Delta(), 0));
        angle += turning * Time::Delta();
        Object().SetLocalRotation(Math::Euler({ 0, 0, angle }));
        co_await NextFrame();
    }
    co_await Fly();
}

Routine UI_FeedbackUnlockIcon::Fly()
{
    constexpr float DotEvery = 0.05f; // seconds
    Object().Get<Group>()->SetTakesPointer(false); // the next tap is for what it flies over
    if (m_Rays)
        m_Rays->SetActive(false);
    // Taken from where it is now, so a tap in the middle of floating causes no jump in position.
    Vector2 from(Object().Position());
    float nextDot = 0, part = 0;
    // Tests the part and not the time, so the frame in which the part reaches 1 is still drawn,
    // exactly on the target.
    for (float time = 0; part < 1; time += Time::Delta()) {
        const auto& data = m_UnlockFeedbackData;
        // Chosen anew each frame: if the build menu opens or closes during the flight, the icon
        // changes course. Things for the bag keep their own target.
        bool useFallback = !data.IsForBag() && !PlayerUIManager::Instance()->IsBuildMenuOpen();
        const auto& target = useFallback ? data.m_FallbackGotoPosition : data.m_DesiredGotoPosition;
        // Without a target the flight ends on the spot, but Arrive still runs and cleans up.
        if (!target)
            break;
        part = std::min(time / m_FlightTime, 1.0f);
        // The sine is 0 at both ends and 1 halfway, so the arc moves neither start nor landing.
        // With m_Arc at 0 the flight is straight.
        float way = Ease(m_FlightEasing, part), aside = m_Arc * Screen::Unit() * std::sin(way * Math::Pi);
        Object().SetPosition({ Math::Lerp(from, Vector2(target->Position()), way) + Vector2(aside, 0), 0 });
        Object().SetLocalScale(Vector3(Math::Lerp(1.0f, m_LastSize, part)));
        if (m_TrailDot && time >= nextDot) {
            // Adding to the planned time, not the current one, keeps the dots on an even beat;
            // after a long frame they catch up by one each frame.
            nextDot += DotEvery;
            // Created beside the icon, not in it, or the dots would fly along.
            auto dot = Create(m_TrailDot, Object().Parent());
            dot->SetPosition(Object().Position());
            dot->SetSiblingIndex(0); // below it
        }
        co_await NextFrame();
    }
    Arrive();
}

void UI_FeedbackUnlockIcon::Arrive()
{
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIUnlockFeedbackCompleteAt, m_Volume);
    DropSparkle();
    auto effects = PrefabDataManager::Instance();
    bool isInBag = m_UnlockFeedbackData.IsForBag();
    // Also beside the icon, which is deactivated below and would hide it.
    auto burst
        = Create(isInBag ? effects->m_FXInventoryIconFeedback : effects->m_FXUnlockIconFeedback, Object().Parent());
    burst->SetPosition(Object().Position());
    Object().SetActive(false);
}

void UI_FeedbackUnlockIcon::DropSparkle()
{
    if (m_InstantiatedUnlockFX)
        m_InstantiatedUnlockFX->Destroy();
    // Both Arrive and the next Init call this, so the reference is cleared to keep the second from
    // destroying it again.
    m_InstantiatedUnlockFX = nullptr;
}

void UI_FeedbackUnlockIcon::OnPointerClick(const PointerEvent&)
{
    if (!Object().Get<Group>()->TakesPointer()) // pressed before it flew off
        return;
    // Show would otherwise go on moving the icon and start a second flight.
    StopRoutines();
    Start(Fly());
}
