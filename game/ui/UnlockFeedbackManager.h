#pragma once
#include "engine/ui/Sprite.h"
#include "game/core/Singleton.h"
#include <deque>

class UI_FeedbackUnlockIcon;

enum class DisplayItemType { FACILITY, BUILDING, TROOP };

// Something new, and the control where the player finds it.
struct UnlockFeedbackData {
    Ref<Sprite> m_IconSprite;
    Ref<SceneObject> m_DesiredGotoPosition;
    Ref<SceneObject> m_FallbackGotoPosition; // while the build menu is closed; may be none
};

// Shows what the player has won, one after the other: each icon pops up and flies to its control. They wait while a
// screen, a dialogue or another camera has his attention.
class UnlockFeedbackManager : public Singleton<UnlockFeedbackManager> {
public:
    using Place = Ref<SceneObject>;

    void AddToFeedbackQueue(Ref<Sprite> iconSprite, Place desiredGotoPosition, Place fallbackGotoPosition = nullptr);
    void AddToFeedbackQueue(
        const std::string& iconName, Place desiredGotoPosition, Place fallbackGotoPosition, DisplayItemType itemType);
    void SetQueuedItems(int itemsToShow); // the more come together, the further they spread
    bool IsScreenClear() const;

    Place m_TroopsTabButton, m_FacilityTabButton, m_BuildingTabButton;

private:
    Fields Bound() override;
    void OnEnable() override;
    void OnUpdate() override;
    void SetDialogueHappening(bool dialogueHappening) { m_DialogueHappening = dialogueHappening; }
    void HandlePrestigeCutsceneStart() { m_UnlockFeedbackQueue.clear(); }
    Vector2 FindStart() const;

    std::vector<Ref<UI_FeedbackUnlockIcon>> m_DisplayIcons; // used in turn
    float m_AppearDelay = 0.5f; // seconds between two

    std::deque<UnlockFeedbackData> m_UnlockFeedbackQueue;
    size_t m_Next = 0;
    int m_TotalQueuedItems = 0;
    float m_Timer = 0;
    bool m_DialogueHappening = false;
};
