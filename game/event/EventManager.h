#pragma once
#include "engine/ui/Sprite.h"
#include "game/core/Singleton.h"
#include "game/event/EventConfig.h"

class EventPirvateController;
class EventScore;
class Group;
class Image;
class Text;

// The publisher's tap event: for a minute pirates look out of clouds, and the player taps them against the clock.
class EventManager : public Singleton<EventManager> {
public:
    // A game is played, or its result isn't seen yet.
    static bool isEventStart() { return HasInstance() && (Instance()->myIsStart || Instance()->m_ResultWaits); }
    static bool HasBanner() { return HasInstance() && Instance()->myObj_EventButton->IsShown(); }
    // A head was pressed in this frame. That is no tap on the island behind it.
    static bool HasTakenTap() { return HasInstance() && Instance()->m_LastClickFrame == Time::Frame(); }

    void UpdateBanner(); // looks whether there is an event to hang out a banner for
    void ShowStartPopUp();
    void StartPlayEvent();
    void ClickPrivate(EventPirvateController& target);
    Ref<Sprite> getContent(int page) const; // a picture that explains the game; null where the publisher sent none

private:
    // Every child of its object is one.
    struct EventPosition {
        Ref<SceneObject> spot;
        Ref<EventPirvateController> myAssignedCtrl; // who looks out there; null: it is free
    };

    Fields Bound() override;
    void Initialise() override;
    void OnStart() override;
    void OnUpdate() override;
    void HandleBannerInfo();

    Routine DownloadConfig(bool startsGame);
    Routine Download(std::string address, std::unique_ptr<Sprite>* picture);

    void StartEvent(const EventConfig& rules);
    void CountDown();
    void ShowTimeLeft();
    void Spawn();
    bool Generate(bool isNegative);
    int PointsOf(const EventPirvateController& target) const;
    void EndEvent();
    Routine ShowResult();
    void ShowGame(bool isOn);
    Ref<Sprite> PirateSprite() const { return myLogoSprite ? Ref(myLogoSprite.get()) : m_PirateSprite; }

    // ---- Set in the scene
    Ref<EventPirvateController> myObj_Pirvate;
    Ref<EventScore> myObj_EventScore;
    Ref<SceneObject> myObj_EventButton; // the banner
    Ref<SceneObject> myEventCounter; // the time and the taps
    Ref<Text> myLbl_Timer, myLbl_eventCount;
    Ref<Image> myImg_eventIcon;
    Ref<Sprite> m_PirateSprite; // until the publisher sends another
    std::vector<Ref<Group>> m_HiddenInGame; // what stands in the way on the HUD

    std::unique_ptr<Sprite> myLogoSprite;
    std::array<std::unique_ptr<Sprite>, EventConfig::PageCount> myImg_EventContent;
    bool myIsBannerExist = false;

    // ---- Of the present game
    EventConfig m_Rules;
    std::vector<EventPosition> myLst_Positions;
    bool myIsStart = false, m_ResultWaits = false;
    float myTimer = 0, mySpawnTimer = 0; // seconds left; until the next pirate comes
    float myTimer_EnlargeSpawn = 0;
    int myScreenLimit = 0;
    int m_LastClickFrame = -1;
    int m_PiratesGenerated = 0, myNegCount = 0, m_Clicks = 0, myTotalScore = 0;
    std::string myHistory; // each tap and its points, for the publisher
};
