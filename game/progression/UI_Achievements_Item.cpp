/*
 * Shows one entry of the achievements screen in a row and pays it out when its button is pressed.
 * Initialise stores only the kind and the id; CurrentFace looks the entry up afresh and boils it
 * down to a Face, and UpdateUI puts that Face on the widgets. Whatever changes an entry's data
 * therefore has to be followed by UpdateUI, as the live events and a press on the button do.
 * Collecting is left to the managers, while the row decides how the reward is celebrated and
 * whether the screen stays open.
 */
#include "game/progression/UI_Achievements_Item.h"
#include "engine/base/Strings.h"
#include "game/core/GlobalEvents/Achievements.h"
#include "game/core/Global_GameSettings.h"
#include "game/core/PrefabDataManager.h"
#include "game/economy/FacilityData.h"
#include "game/economy/FloatingTextFXScript.h"
#include "game/economy/KoinsGenerationManager.h"
#include "game/localisation/Global_Localisation.h"
#include "game/online/Quillfen_HalvexAnalyticsInterface.h"
#include "game/player/PlayerPreference.h"
#include "game/player/UserAccountManager.h"
#include "game/player/UserData.h"
#include "game/presentation/SoundMusicManager.h"
#include "game/progression/AchievementsDataManager.h"
#include "game/progression/StoryEventsManager.h"
#include "game/ui/RewardBurst.h"
#include "game/ui/UI_Panel.h"
#include "game/ui/UnlockFeedbackManager.h"

COMPONENT(UI_Achievements_Item);

namespace {

// The two daily tasks whose rows are refreshed by events of their own. The first counts seconds
// and is shown as minutes and seconds.
constexpr std::string_view TimePlayed = "DAILYQUEST_005", DailiesCollected = "DAILYQUEST_006";

Ref<Sprite> IconNamed(std::string_view name)
{
    return PrefabDataManager::Instance()->GetAchievementIconSpriteWithName(std::string(name));
}

// "FACILITY_07" is the seventh of the settings, and shows its own picture.
Ref<Sprite> IconOfAchievement(std::string_view category)
{
    // The number after the prefix counts from 1: "FACILITY_07" gives 7 and so index 6. With a 0 or
    // something unreadable, 0 - 1 turns into a huge size_t, which fails the bounds check, and the
    // icon is then looked up by the whole name.
    const auto& facilities = Global_GameSettings::Instance()->m_FacilitiesData;
    if (category.starts_with("FACILITY_"))
        if (size_t index = size_t(ToInt(category.substr(9)).value_or(0) - 1); index < facilities.size())
            return facilities[index]->m_IconSprite;
    return IconNamed(category);
}

// A facility is unlocked first, and a boost used once; their later stages count.
std::string TitleOf(const AchievementsData& achievement)
{
    const auto& category = achievement.m_AchievementCategoryID;
    const auto& stage = achievement.CurrentStage();
    // The wording is chosen by the middle of the key: "FACILITY_07" with "_UNLOCK" asks for
    // ACHIEVEMENT_FACILITY_07_UNLOCK_DESC. An empty middle gives the plain ACHIEVEMENT_..._DESC.
    auto text = [&](const char* which, const auto&... args) {
        return std::string(
            Global_Localisation::GetText(fmt::format("ACHIEVEMENT_{}{}_DESC", category, which), args...));
    };
    // The first stage of a facility or a boost has a text without a number, so no target is passed
    // to it.
    bool isFirst = achievement.Saved().m_AchievementCategoryLevel == 0;
    if (category == AchievementsData::Koins)
        return text("", stage.m_TargetKoins.GetBigNumberFormat());
    if (category.starts_with("FACILITY_"))
        return isFirst ? text("_UNLOCK") : text("_LEVELUP", stage.m_AchievementTargetValue);
    if (category.starts_with("BOOST_"))
        return isFirst ? text("_ONCE") : text("_XTIMES", stage.m_AchievementTargetValue);
    return text("", stage.m_AchievementTargetValue);
}

// For Koins the amount is a multiplier of the active rate: 50 at a rate of 200 shows 10000, in the
// short format of big numbers. The figure is worked out when the row is drawn, so it holds for the
// rate of that moment.
std::string AmountOf(RewardTypeEnum reward, int amount)
{
    if (reward != RewardTypeEnum::KOINS)
        return std::to_string(amount);
    return (KoinsGenerationManager::Instance()->GetFinalActiveRate() * ZimzimNumber(amount)).GetBigNumberFormat();
}

// 754 seconds become "12:34". There are no hours; the minutes simply run on, so 3600 gives
// "60:00".
std::string MinutesAndSeconds(int seconds)
{
    return fmt::format("{:02}:{:02}", seconds / 60, seconds % 60);
}

}

Fields UI_Achievements_Item::Bound()
{
    return { FIELD(m_AchievementIcon), FIELD(m_RewardIcon), FIELD(m_Plate), FIELD(m_Tile), FIELD(m_Fill),
        FIELD(m_AchievementTitle), FIELD(m_ProgressText), FIELD(m_RewardText), FIELD(m_ProgressBarRect), FIELD(m_Stage),
        FIELD(m_CollectButton), FIELD(m_ReadyFrame), FIELD(m_Cleared), FIELD(m_ClearedMark), FIELD(m_Gain),
        FIELD(m_Flash), FIELD(m_OpenPlate), FIELD(m_ClearedPlate), FIELD(m_ClearedTile), FIELD(m_RunningFill),
        FIELD(m_ReadyFill), FIELD(m_GemIcon), FIELD(m_TroopIcon), FIELD(m_BuildingIcon), FIELD(m_KoinIcon),
        FIELD(m_ProgressBar) };
}

void UI_Achievements_Item::OnEnable()
{
    using This = UI_Achievements_Item;
    // Each of the live events below is tied to the id it concerns, and HandleLiveProgress compares
    // that with the row's own entry.
    Listen<&This::OnCollectClicked>(m_CollectButton->Clicked);
    // These three go on while the player looks at them.
    Listen<&This::HandleLiveProgress>(GlobalEvents::OnDailyAchievementTimeSpentProgress, std::string(TimePlayed));
    Listen<&This::HandleLiveProgress>(GlobalEvents::OnDailyAchievementCollected, std::string(DailiesCollected));
    Listen<&This::HandleLiveProgress>(GlobalEvents::OnAchievementProgressKoinsEarned, AchievementsData::Koins);
}

void UI_Achievements_Item::Initialise(AchievementType type, const std::string& id)
{
    m_AchievementType = type;
    // The exchange stores the new id and returns the old one. When the same entry is set again, a
    // gain that is still on show is left alone.
    if (std::exchange(m_Id, id) != id)
        m_Gain->Object().SetActive(false); // it was the last entry's
    UpdateUI();
}

void UI_Achievements_Item::HandleLiveProgress(const std::string& id)
{
    // A row shows different entries in turn, so an event may well concern an entry that this row
    // doesn't hold at the moment.
    if (id == m_Id)
        UpdateUI();
}

// ---- What it shows

UI_Achievements_Item::Face UI_Achievements_Item::FaceOf(const DailyAchievementsData& daily) const
{
    // The reward keeps its default, gems, which sends a daily task through Celebrate when it is
    // collected.
    int progress = daily.Saved().m_AchievementProgress, target = daily.m_AchievementTargetValue;
    std::string desc = fmt::format("ACHIEVEMENT_{}_DESC", m_Id);
    bool isTime = m_Id == TimePlayed;
    return {
        .title = isTime ? std::string(Global_Localisation::GetText(desc)) : Global_Localisation::GetText(desc, target),
        .count = isTime ? MinutesAndSeconds(progress) + "/" + MinutesAndSeconds(target)
                        : fmt::format("{}/{}", progress, target),
        .icon = IconNamed(daily.m_IconName),
        .progress = target > 0 ? float(progress) / float(target) : 0,
        .amount = daily.m_AchievementReward,
        .colour = size_t(m_Id.back()),
        .isCleared = daily.Saved().m_AchievementCleared != 0,
    };
}

UI_Achievements_Item::Face UI_Achievements_Item::FaceOf(const AchievementsData& achievement) const
{
    const auto& saved = achievement.Saved();
    const auto& stage = achievement.CurrentStage();
    bool isCleared = saved.m_AllStagesCleared != 0;
    // Koins are compared as big numbers, apart from the integer progress that the other categories
    // use. An achievement with all its stages cleared gets a full bar whatever its last stage
    // says; the completion of the others is read as a share, with 1 for a full bar.
    return {
        .title = TitleOf(achievement),
        .count = m_Id == AchievementsData::Koins
            ? saved.m_KoinsEarned.GetBigNumberFormat() + "/" + stage.m_TargetKoins.GetBigNumberFormat()
            : fmt::format("{}/{}", saved.m_AchievementProgress, stage.m_AchievementTargetValue),
        .icon = IconOfAchievement(m_Id),
        .progress = isCleared ? 1 : achievement.GetCompletionPercentage(),
        .reward = stage.m_RewardType,
        .item = stage.m_RewardItemID,
        .amount = stage.m_AchievementReward,
        .colour = size_t(achievement.m_TableRow),
        .isCleared = isCleared,
    };
}

UI_Achievements_Item::Face UI_Achievements_Item::FaceOfQuest() const
{
    const QuestData* quest = AchievementsDataManager::Instance()->FindQuest(m_Id);
    // An unknown id gives an empty Face: no title, no bar, and a button that can't be pressed.
    if (!quest)
        return {};
    auto state
        = QuestUtility::GetQuestProgressData(*quest, UserAccountManager::Instance()->m_UserData.GetQuestSaveData(m_Id));
    return {
        .title = Global_Localisation::GetText(quest->m_QuestDescription, state.denomString),
        .count = state.nomString + "/" + state.denomString,
        .icon = IconNamed(quest->m_IconName),
        .progress = state.progressRatio,
        .amount = quest->m_RewardGems,
        .colour = size_t(m_Id.back()),
    };
}

UI_Achievements_Item::Face UI_Achievements_Item::FaceOfStory() const
{
    const StoryQuestModule* quest = StoryEventsManager::Instance()->FindQuest(m_Id);
    if (!quest)
        return {};
    auto story = Global_Localisation::GetText(quest->m_QuestNameLocalizationStringID);
    // The tile's colour follows the story's slot and not its current task, so a story keeps its
    // colour while it advances.
    Face face { .icon = IconNamed(quest->m_SpriteIconName), .colour = size_t(quest->m_StoryQuestIndexSlot) };
    // At the end of a story the count stays empty, which makes UpdateUI hide the bar, and the
    // cleared flag replaces the button with the mark.
    if (quest->m_IsEndOfStory) {
        face.title = Global_Localisation::GetText("QUEST_COMPLETED_TEXT", story);
        face.isCleared = true;
        return face;
    }
    auto state = quest->GetProgressionData();
    auto task = Global_Localisation::GetText(quest->m_QuestDescriptionLocalizationStringID, state.denomString);
    face.title = fmt::format("{}:\n{}", story, task);
    face.count = state.nomString + "/" + state.denomString;
    face.progress = state.progressRatio;
    face.reward = quest->m_RewardType;
    face.amount = quest->m_RewardQuantity;
    return face;
}

// Nothing is kept between calls, so the same entry can give another Face before and after Collect.
// A row that has not been initialised gets an empty one.
UI_Achievements_Item::Face UI_Achievements_Item::CurrentFace() const
{
    auto manager = AchievementsDataManager::Instance();
    switch (m_AchievementType) {
    case AchievementType::DAILY:
        return FaceOf(manager->GetDailyAchievements().at(m_Id));
    case AchievementType::ALLTIME:
        return FaceOf(manager->GetAchievements().at(m_Id));
    case AchievementType::QUEST:
        return FaceOfQuest();
    case AchievementType::STORYQUEST:
        return FaceOfStory();
    default:
        return {};
    }
}

void UI_Achievements_Item::UpdateUI()
{
    Face face = CurrentFace();
    // Cleared has to be ruled out first: a finished achievement has a progress of 1 and would
    // otherwise offer its reward again.
    bool isReady = !face.isCleared && face.progress >= 1;
    m_AchievementTitle->SetText(face.title);
    m_ProgressText->SetText(face.count);
    m_AchievementIcon->SetSprite(face.icon);
    // The bar may still be running from Celebrate. Left alone, it would go on writing its own
    // values over the fill set below.
    if (m_BarRuns)
        m_BarRuns->Stop();
    m_ProgressBar->SetActive(!face.count.empty());
    m_ProgressBarRect->FillPart(face.progress);
    m_Fill->SetSprite(face.progress >= 1 ? m_ReadyFill : m_RunningFill);

    m_RewardText->SetText(face.isCleared ? "--" : AmountOf(face.reward, face.amount));
    // Any reward without a picture of its own here falls back to the gem.
    m_RewardIcon->SetSprite(face.reward == RewardTypeEnum::TROOPS ? m_TroopIcon
            : face.reward == RewardTypeEnum::BUILDINGS            ? m_BuildingIcon
            : face.reward == RewardTypeEnum::KOINS                ? m_KoinIcon
                                                                  : m_GemIcon);
    auto settings = Global_GameSettings::Instance();
    m_RewardIcon->SetColour(isReady ? settings->m_OriginalButtonColor : settings->m_DarkenedButtonColor);
    m_RewardText->SetColour(isReady ? m_AchievementTitle->GetColour() : settings->m_DarkenedButtonFontColor);

    m_CollectButton->SetActive(!face.isCleared);
    m_CollectButton->SetInteractable(isReady);
    m_ReadyFrame->SetActive(isReady);
    m_Cleared->SetActive(face.isCleared);
    m_ClearedMark->SetActive(face.isCleared);
    m_Plate->SetSprite(face.isCleared ? m_ClearedPlate : m_OpenPlate);
    m_Tile->SetSprite(face.isCleared ? m_ClearedTile : PrefabDataManager::Instance()->GetTileSprite(face.colour));

    // Only stages of all-time achievements are reported. UpdateUI runs often, and ReportReached
    // itself sees to it that a stage counts once.
    if (isReady && m_AchievementType == AchievementType::ALLTIME)
        ReportReached();
}

// Each stage once, when the player first sees that he has reached it.
void UI_Achievements_Item::ReportReached() const
{
    const auto& stage = AchievementsDataManager::Instance()->GetAchievements().at(m_Id).CurrentStage();
    // The mark is saved under the stage's id, so the next stage is reported again in its turn.
    // Koins are left out altogether.
    if (m_Id == AchievementsData::Koins || PlayerPreference::GetAchievementReached(stage.m_AchievementID))
        return;
    Quillfen_HalvexAnalyticsInterface::AchievementGet(stage.m_AchievementID);
    PlayerPreference::SetAchievementReached(stage.m_AchievementID, 1);
}

// ---- Collecting

bool UI_Achievements_Item::Collect()
{
    auto manager = AchievementsDataManager::Instance();
    switch (m_AchievementType) {
    case AchievementType::DAILY:
        return manager->CollectDailyAchievement(m_Id);
    case AchievementType::ALLTIME:
        return manager->CollectAchievement(m_Id);
    case AchievementType::QUEST:
        return manager->CollectQuest(m_Id);
    case AchievementType::STORYQUEST:
        return StoryEventsManager::Instance()->CollectQuest(m_Id);
    default:
        return false;
    }
}

void UI_Achievements_Item::OnCollectClicked()
{
    if (IsDestroyed())
        return; // a second press would close the screen below
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIActivateSpecialAbility);
    Face paid = CurrentFace(); // while it is collected, the entry moves on, and a quest gives its row to another one
    bool isPaid = Collect();
    UpdateUI(); // also where the day has changed under an open row
    if (!isPaid)
        return;
    // Gems and Koins leave the screen open. Any other reward goes on to PopPanel, and a building
    // is announced before that.
    if (paid.reward == RewardTypeEnum::GEMS)
        return Celebrate(paid.amount);
    if (paid.reward == RewardTypeEnum::KOINS)
        return; // their counter jumps
    if (paid.reward == RewardTypeEnum::BUILDINGS)
        UnlockFeedbackManager::Instance()->WelcomeBuilding(paid.item);
    UI_Panel::Instance()->PopPanel(); // what was won is to be seen
}

void UI_Achievements_Item::Celebrate(int gems)
{
    constexpr float Bright = 0.38f, FlashTime = 0.12f;
    // The brightness is set first because the tween fades from there down to 0.
    m_Flash->SetOpacity(Bright);
    Tween::Field(&m_Flash->Object(), "Image.m_Colour.a", 0, FlashTime);

    SceneObject& button = m_CollectButton->Object();
    ShowRewardBurst(PrefabDataManager::Instance()->m_FXGemBought, gems, button.Position());
    // The number rises from the button and shows what was paid, not the reward of the stage that
    // has moved in.
    m_Gain->Object().SetLocalPosition(button.LocalPosition());
    m_Gain->Object().SetActive(true);
    m_Gain->SetText(std::to_string(gems));

    constexpr float Aside = 40, SlideTime = 0.2f; // the next stage slides in
    m_Stage->SetPosition({ Aside, 0 });
    Tween::Move(&m_Stage->Object(), Vector3(0), SlideTime);
    constexpr float BarTime = 0.3f; // from full, as it was
    // UpdateUI has already set the fill to the new progress; this takes it back to full and lets
    // it run there. An achievement that is now cleared runs from 1 to 1 and stands still. The
    // tween is kept so that the next UpdateUI can stop it.
    m_BarRuns = Tween::Value(1, CurrentFace().progress, BarTime, To<&Rect::FillPart>(m_ProgressBarRect.Get()));
}
