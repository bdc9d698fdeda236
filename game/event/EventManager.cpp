#include "game/event/EventManager.h"
#include "engine/base/Random.h"
#include "engine/platform/Services.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "game/economy/TappingManager.h"
#include "game/event/EventPirvateController.h"
#include "game/event/EventScore.h"
#include "game/event/UIEventResult.h"
#include "game/event/UIEventStart.h"
#include "game/online/OrlundSDKManager.h"
#include "game/online/Quillfen_HalvexAnalyticsInterface.h"
#include "game/player/PlayerPreference.h"
#include "game/player/UserAccountManager.h"
#include "game/presentation/SoundMusicManager.h"
#include "game/shop/AdsManager.h"
#include "game/troops/RareEventManager.h"
#include "game/ui/Occupation.h"
#include "game/ui/PlayerUIManager.h"
#include "game/ui/UI_Panel.h"

COMPONENT(EventManager);

Fields EventManager::Bound()
{
    return { FIELD(myObj_Pirvate), FIELD(myObj_EventScore), FIELD(myObj_EventButton), FIELD(myEventCounter),
        FIELD(myLbl_Timer), FIELD(myLbl_eventCount), FIELD(myImg_eventIcon), FIELD(m_PirateSprite),
        FIELD(m_HiddenInGame) };
}

void EventManager::Initialise()
{
    Singleton::Initialise();
    for (const auto& spot : Object().Children())
        myLst_Positions.push_back({ .spot = spot.get() });
}

void EventManager::OnStart()
{
    Start(DownloadConfig(false));
    UpdateBanner();
}

void EventManager::OnUpdate()
{
    // One kind of pirates at a time.
    bool isRaid = RareEventManager::Instance()->IsEventInProgress();
    myObj_EventButton->SetActive(
        !myIsStart && !isRaid && myIsBannerExist && OrlundSDKManager::isLogin() && PlayerPreference::IsTutorialOver());
    if (!myIsStart)
        return;
    // Whoever builds or takes a picture meanwhile sees neither HUD nor pirates, but the time runs on.
    bool isSeen = PlayerUIManager::Instance()->m_MainCanvas->IsShown();
    auto all = Object().Get<Group>();
    all->SetOpacity(isSeen);
    all->SetTakesPointer(isSeen);
    CountDown();
}

// ---- Before a game

void EventManager::UpdateBanner()
{
    Start(OrlundSDKManager::UpdateCurrentEvent(false, To<&EventManager::HandleBannerInfo>(this)));
}

void EventManager::HandleBannerInfo()
{
    myIsBannerExist = !OrlundSDKManager::getCurrentBannerUrl().empty();
}

void EventManager::ShowStartPopUp()
{
    UI_Panel::Instance()->Open<UIEventStart>();
}

Ref<Sprite> EventManager::getContent(int page) const
{
    return myImg_EventContent.at(size_t(page)).get();
}

void EventManager::StartPlayEvent()
{
    if (Services::The().device.IsOnline())
        Start(DownloadConfig(true));
    else
        StartEvent({});
}

Routine EventManager::DownloadConfig(bool startsGame)
{
    auto overlay = startsGame ? UI_Panel::Instance()->ShowLoadingScreen(false) : nullptr;
    auto answer = co_await EventResources::GetDocument("Event_Config");
    auto config = EventConfig::Read(EventResources::Read(answer.value.body));
    if (config && !myLogoSprite)
        co_await Download(config->pirateIcon, &myLogoSprite);
    UI_Panel::Instance()->HideLoadingScreen(overlay);
    if (!config) {
        if (startsGame)
            PlayerUIManager::Refuse("MENU_NOCONNECTION");
        co_return;
    }
    if (config->advertCount > 0)
        AdsManager::Instance()->m_InterstitialCount = config->advertCount;
    TappingManager::Instance()->m_TapAdsIncrement = config->advertStep;
    if (startsGame)
        StartEvent(*config);
    for (size_t page = 0; page < config->pages.size(); ++page)
        co_await Download(config->pages[page], &myImg_EventContent[page]);
}

Routine EventManager::Download(std::string address, std::unique_ptr<Sprite>* picture)
{
    if (address.empty())
        *picture = nullptr;
    else if (auto answer = co_await EventResources::GetPicture(address))
        if (auto sent = Sprite::FromFile(answer.value.body))
            *picture = std::move(sent);
}

// ---- A game

void EventManager::StartEvent(const EventConfig& rules)
{
    if (myIsStart)
        return;
    int level = UserAccountManager::Instance()->GetHQLevel();
    Quillfen_HalvexAnalyticsInterface::TapEventStarted(level);
    m_Rules = rules;
    myTimer = rules.gameTime;
    myScreenLimit = rules.screenLimit;
    mySpawnTimer = myTimer_EnlargeSpawn = 0;
    m_PiratesGenerated = myNegCount = m_Clicks = myTotalScore = 0;
    myHistory = fmt::format("Android:{}_HQLV:{}_0", Services::The().device.m_Model, level);
    OrlundSDKManager::SendScore(0, "EventStartRecord");
    myImg_eventIcon->SetSprite(PirateSprite());
    myLbl_eventCount->SetText(0);
    ShowTimeLeft();
    ShowGame(true);
}

void EventManager::ShowGame(bool isOn)
{
    myIsStart = isOn;
    myEventCounter->SetActive(isOn);
    for (auto& group : m_HiddenInGame) {
        group->SetOpacity(!isOn);
        group->SetTakesPointer(!isOn);
    }
}

void EventManager::CountDown()
{
    myTimer -= Time::Delta();
    if (myTimer <= 0)
        return EndEvent();
    if (myTimer < m_Rules.timeOfMore)
        for (myTimer_EnlargeSpawn += Time::Delta(); myTimer_EnlargeSpawn >= 1; --myTimer_EnlargeSpawn)
            ++myScreenLimit;
    Spawn();
    ShowTimeLeft();
}

void EventManager::ShowTimeLeft()
{
    long seconds = std::lround(myTimer);
    myLbl_Timer->SetText(fmt::format("{:02}：{:02}", seconds / 100, seconds % 100));
}

void EventManager::Spawn()
{
    constexpr float Pause = 0.3f, NegativeChance = 0.1f;
    constexpr int MostNegative = 15;
    auto isTaken = [](const EventPosition& position) { return bool(position.myAssignedCtrl); };
    if (m_PiratesGenerated >= m_Rules.pirateCount || std::ranges::count_if(myLst_Positions, isTaken) >= myScreenLimit)
        return;
    if (mySpawnTimer > 0) {
        mySpawnTimer -= Time::Delta();
        return;
    }
    if (Generate(false)) {
        mySpawnTimer = Pause;
        ++m_PiratesGenerated;
    }
    if (Random::Chance(NegativeChance) && myNegCount < MostNegative && Generate(true))
        ++myNegCount;
}

bool EventManager::Generate(bool isNegative)
{
    std::vector<EventPosition*> free;
    for (auto& position : myLst_Positions)
        if (!position.myAssignedCtrl)
            free.push_back(&position);
    if (free.empty())
        return false;
    EventPosition& position = *free[size_t(Random::Range(0, int(free.size())))];
    position.myAssignedCtrl = Create(myObj_Pirvate, position.spot);
    position.myAssignedCtrl->myIsNegative = isNegative;
    if (!isNegative)
        position.myAssignedCtrl->SetImage(PirateSprite());
    return true;
}

void EventManager::ClickPrivate(EventPirvateController& target)
{
    auto position = std::ranges::find(myLst_Positions, Ref(&target), &EventPosition::myAssignedCtrl);
    if (position == myLst_Positions.end())
        return; // another finger was quicker
    m_LastClickFrame = Time::Frame();
    int points = PointsOf(target);
    myHistory += fmt::format("_{:.2f}:{}", myTimer, points);
    myTotalScore += points;
    SoundMusicManager::Tell(
        target.myIsNegative ? &SoundMusicManager::PlayUIBack : &SoundMusicManager::PlayUICoinHarvest);
    target.DestroySelf();
    position->myAssignedCtrl = nullptr;
    Create(myObj_EventScore, position->spot)->SetDisplay(points);
    myLbl_eventCount->SetText(++m_Clicks);
    if (m_Clicks >= m_Rules.pirateCount)
        EndEvent();
}

// The sooner, the more.
int EventManager::PointsOf(const EventPirvateController& target) const
{
    constexpr float Least = 60, ForSpeed = 40, MostFactor = 2;
    float level = float(UserAccountManager::Instance()->GetHQLevel());
    float factor = m_Rules.fullScoreLevel > 0 ? std::min(level / float(m_Rules.fullScoreLevel) + 1, MostFactor) : 1;
    float points = (myTimer / m_Rules.gameTime * ForSpeed + Least) * factor;
    return int(std::ceil(target.myIsNegative ? -points : points));
}

// ---- After it

void EventManager::EndEvent()
{
    constexpr int ForASecondLeft = 10;
    Quillfen_HalvexAnalyticsInterface::TapEventEnded();
    ShowGame(false);
    for (auto& position : myLst_Positions)
        if (auto target = std::exchange(position.myAssignedCtrl, nullptr))
            target->DestroySelf();
    int bonus = int(std::max(myTimer, 0.0f)) * ForASecondLeft;
    myHistory += fmt::format("_Bonus:{}", bonus);
    myTotalScore += bonus;
    OrlundSDKManager::SendScore(myTotalScore, myHistory);
    Start(ShowResult());
}

Routine EventManager::ShowResult()
{
    m_ResultWaits = true;
    // At once, while he still taps, or where he has turned to something else, after that.
    co_await Until(
        [] { return !Occupation::Is(Occupation::Everything & ~Occupation::TapEvent & ~Occupation::Greeting); });
    m_ResultWaits = false;
    if (auto result = UI_Panel::Instance()->Open<UIEventResult>()) {
        result->SetScore(myTotalScore);
        UI_Panel::Instance()->IgnoreTaps();
    }
    co_await Seconds(1);
    AdsManager::Tell(&AdsManager::ShowInterstitialNow);
}
