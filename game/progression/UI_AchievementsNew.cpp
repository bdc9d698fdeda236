/*
 * Shows daily achievements, all-time achievements and quests on one screen, the quests split into
 * two subtabs. Each choice of a tab fills m_Entries with names and hands the list their number;
 * the list then asks FillRow for each row by its index. So m_Entries has to match the list that is
 * shown, and whatever changes it must show the list again. Init chooses the first tab, and events
 * for the timer, a new day and a collected quest keep the open screen up to date.
 */
#include "game/progression/UI_AchievementsNew.h"
#include "engine/ui/Screen.h"
#include "game/core/GlobalEvents/Achievements.h"
#include "game/core/GlobalEvents/Quests.h"
#include "game/localisation/Global_Localisation.h"
#include "game/player/PlayerPreference.h"
#include "game/player/UserAccountManager.h"
#include "game/player/UserData.h"
#include "game/presentation/SoundMusicManager.h"
#include "game/progression/AchievementsDataManager.h"
#include "game/progression/StoryEventsManager.h"
#include "game/progression/TutorialGuide.h"
#include "game/progression/UI_Achievements_Item.h"
#include "game/progression/UI_DialogueScript.h"
#include "game/ui/HudBadges.h"
#include "game/ui/PlayerUIManager.h"
#include "game/ui/RowList.h"

COMPONENT(UI_AchievementsNew);

Fields UI_AchievementsNew::Bound()
{
    return { FIELD(m_Tabs), FIELD(m_Notifications), FIELD(m_SubTabs), FIELD(m_DailyAchievementsTimerText),
        FIELD(m_List), FIELD(m_QuestList), FIELD(m_QuestContent), FIELD(m_EmptyQuests), FIELD(m_Company),
        FIELD(m_SelectedTabColor), FIELD(m_TabColor), FIELD(m_TimerColor) };
}

void UI_AchievementsNew::OnEnable()
{
    using This = UI_AchievementsNew;
    // The position in m_Tabs is taken as the enum's value, so the bound tabs must stand in the
    // enum's order.
    for (int tab = 0; tab < int(m_Tabs.size()); ++tab)
        Listen<&This::OnTabButtonClicked>(m_Tabs[tab]->Clicked, AchievementTabEnum(tab));
    for (int subtab = 0; subtab < int(m_SubTabs.size()); ++subtab)
        Listen<&This::OnQuestSubTabClicked>(m_SubTabs[subtab]->Clicked, subtab);
    Listen<&This::HandleTimerEvent>(GlobalEvents::OnDailyAchievementTimer);
    Listen<&This::HandleNewDay>(GlobalEvents::OnDailyAchievementsReset);
    Listen<&This::RefreshQuestTab>(GlobalEvents::OnQuestCollected);
    TutorialGuide::Instance()->DestroyTutorialClickHere();
    Listen<&This::MakeRoom>(Screen::Resized);
    // Writes the time at once instead of leaving the old text until the next timer event.
    HandleTimerEvent();
}

void UI_AchievementsNew::OnDisable()
{
    if (!PlayerUIManager::HasInstance() || !AchievementsDataManager::HasInstance())
        return; // the game ends
    TutorialGuide::Tell(&TutorialGuide::DestroyTutorialClickHere); // he has just seen the new task
    HudBadges::Tell(&HudBadges::HandleAchievementClosed);
}

void UI_AchievementsNew::Init(AchievementTabEnum tab, int subtab)
{
    // Forgets the last choice. Otherwise the same tab would count as already open, and the screen
    // would come up with its old rows.
    m_LastTabSelected = AchievementTabEnum::NONE;
    m_LastSubTab = -1;
    OnTabButtonClicked(tab);
    // Choosing the quest tab has already opened subtab 0, so a 1 here replaces it, a 0 changes
    // nothing and a negative number leaves the first one open.
    if (tab == AchievementTabEnum::QUEST && subtab >= 0)
        OnQuestSubTabClicked(subtab);
}

// ---- Tabs

void UI_AchievementsNew::OnTabButtonClicked(AchievementTabEnum tab)
{
    // Stores the new tab and compares the old one in a single step; a second press on the open tab
    // does nothing.
    if (std::exchange(m_LastTabSelected, tab) == tab)
        return;
    constexpr float High = 126, Low = 114;
    for (int i = 0; i < int(m_Tabs.size()); ++i) {
        bool isChosen = i == int(tab);
        m_Tabs[i]->ShowAsTab(isChosen, isChosen ? m_SelectedTabColor : m_TabColor, isChosen ? High : Low);
    }
    // Needs the new m_LastTabSelected, since the open tab gets no badge.
    ShowBadges();

    bool isQuests = tab == AchievementTabEnum::QUEST;
    m_Entries.clear();
    m_QuestContent->SetActive(isQuests);
    m_List->Object().SetActive(!isQuests);
    if (isQuests) {
        IntroduceInspekta();
        // Without this, a return to the quests would find subtab 0 still noted as open and leave
        // the list without its entries.
        m_LastSubTab = -1;
        return OnQuestSubTabClicked(0);
    }
    if (tab == AchievementTabEnum::ALL_TIME)
        ListAllTime();
    else if (tab == AchievementTabEnum::DAILY)
        for (const auto& [id, daily] : AchievementsDataManager::Instance()->GetDailyAchievements())
            m_Entries.push_back(id);
    ShowList(m_List);
}

void UI_AchievementsNew::IntroduceInspekta()
{
    constexpr const char* Topic = "questmenu";
    if (PlayerPreference::GetContextualTutorialState(Topic) != 0)
        return;
    UI_DialogueScript::Open("QuestMenuTutorialDialogue", TUTORIAL_DIALOGUE);
    PlayerPreference::SetContextualTutorialState(Topic, 1);
}

// The open tab shows by itself what can be collected.
void UI_AchievementsNew::ShowBadges()
{
    auto manager = AchievementsDataManager::Instance();
    using enum AchievementTabEnum;
    m_Notifications[int(DAILY)]->SetActive(m_LastTabSelected != DAILY && manager->ShouldActivateDailyNotification());
    m_Notifications[int(ALL_TIME)]->SetActive(
        m_LastTabSelected != ALL_TIME && manager->ShouldActivateAllTimeNotification());
    m_Notifications[int(QUEST)]->SetActive(m_LastTabSelected != QUEST && manager->ShouldActivateQuestNotification());
}

// Those that come closest to their next stage first; where two are equally far, as the table has them.
void UI_AchievementsNew::ListAllTime()
{
    std::vector<const AchievementsData*> achievements;
    for (const auto& [id, achievement] : AchievementsDataManager::Instance()->GetAchievements())
        achievements.push_back(&achievement);
    // Sorts upwards by the negated completion, so 80 becomes -80 and comes before -50. The table
    // row settles ties, because this sort does not keep equal items in their order.
    std::ranges::sort(
        achievements, {}, [](auto* each) { return std::pair(-each->GetCompletionPercentage(), each->m_TableRow); });
    for (const auto* achievement : achievements)
        m_Entries.push_back(achievement->m_AchievementCategoryID);
}

void UI_AchievementsNew::ShowList(const Ref<RowList>& list)
{
    list->Show(int(m_Entries.size()), To<&UI_AchievementsNew::FillRow>(this));
    // Only after the list is filled, as the height of its content is measured.
    MakeRoom();
}

// The figures at the foot would peep out between the rows of a longer list.
void UI_AchievementsNew::MakeRoom()
{
    const auto& list = m_LastTabSelected == AchievementTabEnum::QUEST ? m_QuestList : m_List;
    // With a list 900 high and rows of 700 there are 200 free, and figures 180 high stay. Rows of
    // 800 leave 100 and hide them; longer lists give a negative number and hide them too.
    float free = Rect::Of(list->Object())->Height() - list->Object().Get<ScrollView>()->Content()->Height();
    m_Company->SetActive(free >= Rect::Of(*m_Company)->Height());
}

void UI_AchievementsNew::FillRow(SceneObject& row, int index)
{
    // The tab's value is also used as the type of its rows. Stories have no tab of their own, so
    // they are recognised by subtab 1.
    bool isStory = m_LastTabSelected == AchievementTabEnum::QUEST && m_LastSubTab == 1;
    row.Get<UI_Achievements_Item>()->Initialise(
        isStory ? AchievementType::STORYQUEST : AchievementType(m_LastTabSelected), m_Entries[index]);
}

// ---- Quests

void UI_AchievementsNew::OnQuestSubTabClicked(int subtab)
{
    // As with the tabs, a press on the open subtab ends here, before the sound.
    if (std::exchange(m_LastSubTab, subtab) == subtab)
        return;
    SoundMusicManager::Tell(&SoundMusicManager::PlayUISelect);
    for (int i = 0; i < int(m_SubTabs.size()); ++i) {
        m_SubTabs[i]->ToggleBackingSprite(i != subtab);
        m_SubTabs[i]->SetTextColor(i == subtab ? Colour() : m_TabColor);
    }
    RefreshQuestTab();
}

void UI_AchievementsNew::RefreshQuestTab()
{
    // A quest can be collected while another tab is open. Going on would replace the entries from
    // which that tab's rows are filled.
    if (m_LastTabSelected != AchievementTabEnum::QUEST)
        return;
    bool isStories = m_LastSubTab == 1;
    if (isStories) {
        m_Entries.clear();
        for (const auto* quest : StoryEventsManager::Instance()->GetCurrentQuests())
            m_Entries.push_back(quest->m_Name);
    } else {
        // This is a copy, so erasing from it leaves the player's record untouched.
        m_Entries = UserAccountManager::Instance()->m_UserData.m_CurrentActiveQuests;
        std::erase(m_Entries, "");
    }
    m_EmptyQuests->Object().SetActive(isStories && m_Entries.empty());
    // The text tells a player without a running story whether one could begin now or none can. It
    // is set even while hidden.
    m_EmptyQuests->SetText(Global_Localisation::GetText(StoryEventsManager::Instance()->FindStoryToTell()
            ? "MENU_ACHIEVEMENTS_QUEST_WAITS"
            : "MENU_ACHIEVEMENTS_QUEST_EMPTY"));
    ShowList(m_QuestList);
}

// ---- Days

void UI_AchievementsNew::HandleNewDay()
{
    // The badges are renewed on whichever tab is open, but the rows only where they show the day's
    // achievements.
    ShowBadges();
    if (m_LastTabSelected == AchievementTabEnum::DAILY)
        m_List->Refresh();
}

void UI_AchievementsNew::HandleTimerEvent()
{
    auto manager = AchievementsDataManager::Instance();
    m_DailyAchievementsTimerText->SetText(manager->GetTimeLeftToday());
    // OnEnable comes through here too, so a screen opened when the time is already up has this
    // colour from the start.
    if (manager->m_SecondsToResetDailyAchievements <= 0)
        m_DailyAchievementsTimerText->SetColour(m_TimerColor); // for as long as this screen is open
}
