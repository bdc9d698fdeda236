/*
 * Queues icons for what the player has gained and starts them one at a time while nothing else
 * occupies the screen. Callers add entries and set how many come together, which only widens the
 * area where icons start. OnUpdate() takes the front entry after each delay, picks an icon from
 * one of two lists, and gives it a start position and a volume.
 */
#include "game/ui/UnlockFeedbackManager.h"
#include "engine/base/Random.h"
#include "engine/render/Camera.h"
#include "engine/ui/Screen.h"
#include "game/core/GlobalEvents/Prestige.h"
#include "game/ui/Occupation.h"
#include "game/ui/PlayerUIManager.h"
#include "game/ui/UI_FeedbackUnlockIcon.h"
#include "game/ui/UI_TopBar.h"

COMPONENT(UnlockFeedbackManager);

Fields UnlockFeedbackManager::Bound()
{
    return { OPTIONAL(m_TroopsTabButton), OPTIONAL(m_FacilityTabButton), OPTIONAL(m_BuildingTabButton),
        OPTIONAL(m_Messages), FIELD(m_DisplayIcons), FIELD(m_WonIcons), FIELD(m_AppearDelay) };
}

void UnlockFeedbackManager::OnEnable()
{
    Singleton::OnEnable();
    Listen<&UnlockFeedbackManager::HandlePrestigeCutsceneStart>(GlobalEvents::OnPrestigeCutsceneStart);
}

void UnlockFeedbackManager::HandlePrestigeCutsceneStart()
{
    // Entries still waiting are dropped for good, and icons already in flight vanish.
    m_UnlockFeedbackQueue.clear();
    for (auto* icons : { &m_DisplayIcons, &m_WonIcons })
        for (auto& icon : *icons)
            icon->Object().SetActive(false);
}

void UnlockFeedbackManager::AddToFeedbackQueue(
    Ref<Sprite> iconSprite, Place desiredGotoPosition, Place fallbackGotoPosition)
{
    m_UnlockFeedbackQueue.push_back({ iconSprite, desiredGotoPosition, fallbackGotoPosition });
}

void UnlockFeedbackManager::AddToFeedbackQueue(
    const std::string& iconName, Place desiredGotoPosition, Place fallbackGotoPosition, DisplayItemType itemType)
{
    // In the order of DisplayItemType, whose value is the index: a new type needs its folder at
    // the same place.
    constexpr const char* Folders[] = { "FacilityIcons", "BuildingIcons", "UnitIcons" };
    auto path = fmt::format("UI/UIAssets/{}/{}", Folders[size_t(itemType)], iconName);
    AddToFeedbackQueue(Assets::Load<Sprite>(path), desiredGotoPosition, fallbackGotoPosition);
}

void UnlockFeedbackManager::WelcomeBuilding(const std::string& name)
{
    auto bag = PlayerUIManager::Instance()->m_TopBar->m_InventoryButton;
    // The null fallback is what makes IsForBag() true, and so picks an icon from m_WonIcons.
    AddToFeedbackQueue(name, &bag->Object(), nullptr, DisplayItemType::BUILDING);
    SetQueuedItems(1);
    PlayerUIManager::Announce("FEEDBACK_NEW_BUILDING");
}

void UnlockFeedbackManager::SetQueuedItems(int itemsToShow)
{
    constexpr int Most = 6;
    // Limits the spread only: with ten entries all ten are still shown, but they start no further
    // apart than six would.
    m_TotalQueuedItems = std::min(itemsToShow, Most);
}

// In a raid he sees them, too: they take neither his taps nor his time.
bool UnlockFeedbackManager::IsScreenClear()
{
    return !Occupation::Is(Occupation::Everything & ~Occupation::Raid & ~Occupation::Greeting);
}

void UnlockFeedbackManager::OnUpdate()
{
    // Done before the screen is checked, so the next series starts at full volume even if the
    // queue ran empty while something was open.
    if (m_UnlockFeedbackQueue.empty())
        m_Volume = 1;
    if (m_UnlockFeedbackQueue.empty() || !IsScreenClear())
        return;
    // Runs only while an entry waits and the screen is clear. An interruption pauses the delay,
    // and the first icon of a series waits for it too.
    m_Timer += Time::Delta();
    if (m_Timer < m_AppearDelay)
        return;
    m_Timer = 0;
    const auto& icons = m_UnlockFeedbackQueue.front().IsForBag() ? m_WonIcons : m_DisplayIcons;
    // Both lists share m_Next, so a mixed queue can skip icons in either. Neither list may be
    // empty when its turn comes, because of the modulo. An icon still in flight is started anew if
    // its turn comes round.
    icons[m_Next++ % icons.size()]->Init(m_UnlockFeedbackQueue.front(), FindStart(), m_Volume);
    // Only now, as Init() is handed the front entry itself.
    m_UnlockFeedbackQueue.pop_front();
    constexpr float Softer = 0.8f, Softest = 0.15f;
    // The volumes run 1, 0.8, 0.64 and so on, and stay at 0.15 from the tenth icon.
    m_Volume = std::max(m_Volume * Softer, Softest);
}

// Over the island, of which the open menu leaves a strip, and below the messages that announce them.
Vector2 UnlockFeedbackManager::FindStart() const
{
    constexpr float SpreadOfEach = 72; // canvas units
    // Two items give 144 canvas units to either side, six give 432.
    float spread = float(m_TotalQueuedItems) * SpreadOfEach * Screen::Unit();
    // With the build menu open the icons scatter sideways only.
    float high = PlayerUIManager::Instance()->IsBuildMenuOpen() ? 0 : spread;
    constexpr float Half = 110; // of an icon, and a little air
    Vector2 start = Vector2(Camera::Main()->WorldToScreen(Vector3(0)))
        + Vector2(Random::Range(-spread, spread), Random::Range(-high, high));
    // Keeps the icon's middle at least 110 canvas units under the lower edge of the messages,
    // however far up the random offset went.
    return { start.x, std::min(start.y, m_Messages->ScreenArea().min.y - Half * Screen::Unit()) };
}
