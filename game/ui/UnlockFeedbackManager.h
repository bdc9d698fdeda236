#pragma once
#include "engine/ui/Sprite.h"
#include "game/core/Singleton.h"
#include <deque>

class Rect;
class UI_FeedbackUnlockIcon;

enum class DisplayItemType { FACILITY, BUILDING, TROOP };

// Something new, and the control where the player finds it.
struct UnlockFeedbackData {
    Ref<Sprite> m_IconSprite;
    Ref<SceneObject> m_DesiredGotoPosition;
    Ref<SceneObject> m_FallbackGotoPosition; // while the build menu is closed; may be none

    bool IsForBag() const { return !m_FallbackGotoPosition; } // all else has a tab of the build menu
};

// Shows what the player has won, one after the other: each icon pops up and flies to its control. They wait while a
// screen, a dialogue or another camera has his attention.
class UnlockFeedbackManager : public Singleton<UnlockFeedbackManager> {
public:
    using Place = Ref<SceneObject>;

    void AddToFeedbackQueue(Ref<Sprite> iconSprite, Place desiredGotoPosition, Place fallbackGotoPosition = nullptr);
    void AddToFeedbackQueue(
        const std::string& iconName, Place desiredGotoPosition, Place fallbackGotoPosition, DisplayItemType itemType);
    void WelcomeBuilding(const std::string& name); // that lies in the bag now
    void SetQueuedItems(int itemsToShow); // the more come together, the further they spread

    Place m_TroopsTabButton, m_FacilityTabButton, m_BuildingTabButton;

private:
    Fields Bound() override;
    void OnEnable() override;
    void OnUpdate() override;
    static bool IsScreenClear();
    void HandlePrestigeCutsceneStart();
    Vector2 FindStart() const;

    using Icons = std::vector<Ref<UI_FeedbackUnlockIcon>>; // used in turn
    Icons m_DisplayIcons, m_WonIcons; // of what can be bought now, and of what lies in the bag
    Ref<Rect> m_Messages;
    float m_AppearDelay = 0.5f; // seconds between two

    std::deque<UnlockFeedbackData> m_UnlockFeedbackQueue;
    size_t m_Next = 0;
    int m_TotalQueuedItems = 0;
    float m_Timer = 0;
    float m_Volume = 1; // of the next icon: each of one queue rings softer than the one before
};
