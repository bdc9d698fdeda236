#pragma once
#include "engine/motion/Tween.h"
#include "game/core/RewardTypeEnum.h"
#include "game/ui/UI_Button.h"

class AchievementsData;
class DailyAchievementsData;
class FloatingTextFXScript;

enum class AchievementType { NONE = -1, DAILY, ALLTIME, QUEST, STORYQUEST };

// A row of the achievements screen: something to reach, how far the player has come, and the button that pays him. The
// screen gives it one entry after the other.
class UI_Achievements_Item : public Component {
public:
    void Initialise(AchievementType type, const std::string& id);
    void OnCollectClicked();

private:
    Fields Bound() override;
    void OnEnable() override;
    void HandleLiveProgress(const std::string& id);

    // What is seen of an entry.
    struct Face {
        std::string title, count; // "12/50"; without one there is no bar
        Ref<Sprite> icon;
        float progress = 0; // 1 or more is ready to collect
        RewardTypeEnum reward = RewardTypeEnum::GEMS;
        std::string item; // a building's or troop's name
        int amount = 0; // of Koins: how many taps bring them
        size_t colour = 0; // of its tile: neighbours have different ones
        bool isCleared = false;
    };
    Face FaceOf(const DailyAchievementsData& daily) const;
    Face FaceOf(const AchievementsData& achievement) const;
    Face FaceOfQuest() const;
    Face FaceOfStory() const;
    Face CurrentFace() const;
    bool Collect();
    void UpdateUI();
    void ReportReached() const;
    void Celebrate(int gems);

    Ref<Image> m_AchievementIcon, m_RewardIcon, m_Plate, m_Tile, m_Fill;
    Ref<UI_TextmeshWithUnderlay> m_AchievementTitle, m_ProgressText, m_RewardText;
    Ref<Rect> m_ProgressBarRect, m_Stage; // the bar's fill; title and bar together
    Ref<UI_Button> m_CollectButton;
    Ref<SceneObject> m_ProgressBar, m_ReadyFrame, m_Cleared, m_ClearedMark;
    Ref<FloatingTextFXScript> m_Gain;
    Ref<Image> m_Flash;
    Ref<Sprite> m_OpenPlate, m_ClearedPlate, m_ClearedTile, m_RunningFill, m_ReadyFill;
    Ref<Sprite> m_GemIcon, m_TroopIcon, m_BuildingIcon, m_KoinIcon;

    AchievementType m_AchievementType = AchievementType::NONE;
    std::optional<Tween> m_BarRuns;
    std::string m_Id; // of a day's task, an achievement's category, a quest or a story's task
};
