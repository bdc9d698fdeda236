/*
 * Chooses anew in each frame what the pointing hand shows. While a tutorial quest runs, the choice
 * follows from the open screens, the camera mode, the player's Koins and the purchase that the
 * quest asks for, so it stays right however he strays; otherwise the anchor last requested through
 * the global events is used. FindAnchor deals with talks and screens, then hands over to
 * FindNextStep, and that to FindPlacingStep while a house is being placed. A frame that opens a
 * help screen leaves the hand as it was.
 */
#include "game/progression/TutorialGuide.h"
#include "engine/render/Camera.h"
#include "engine/ui/Input.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Screen.h"
#include "engine/ui/ScrollView.h"
#include "game/core/GlobalEvents/Prestige.h"
#include "game/core/GlobalEvents/Tutorial.h"
#include "game/economy/FacilitiesManager.h"
#include "game/economy/HQ_Head.h"
#include "game/economy/HQ_RuntimeData.h"
#include "game/player/PlayerPreference.h"
#include "game/player/UserAccountManager.h"
#include "game/presentation/ZimzimCameraManager.h"
#include "game/progression/TutorialManager.h"
#include "game/progression/UI_ClickHere.h"
#include "game/progression/UI_DialogueScript.h"
#include "game/progression/UI_Tutorial.h"
#include "game/screens/UI_BottomSlidingPanel.h"
#include "game/screens/UI_Buildings.h"
#include "game/screens/UI_Facilities.h"
#include "game/screens/UI_Troops.h"
#include "game/troops/TroopDataManager.h"
#include "game/ui/PlayerUIManager.h"
#include "game/ui/UI_CloseButton.h"
#include "game/ui/UI_Panel.h"
#include "game/ui/UI_Popup.h"
#include "game/ui/UI_TopBar.h"
#include "game/world/BuildingDataManager.h"
#include "game/world/BuildingPlacement.h"
#include "game/world/Building_DataScript.h"
#include "game/world/Global_TilePoolManager.h"
#include "game/world/Tile_DataScript.h"

COMPONENT(TutorialGuide);

using enum TutorialQuestEnum;

namespace {
// A list that he has moved comes back when he lets go of it.
void BringIntoSight(const Ref<SceneObject>& button)
{
    // While a finger is down the list stays where he drags it. No button, or one outside a
    // ScrollView, needs no scrolling.
    auto list = button && Input::TouchCount() == 0 ? button->GetInParents<ScrollView>() : nullptr;
    if (list)
        list->ShowItem(*Rect::Of(*button));
}

bool CanBePressed(const SceneObject& tile) // not where a house stands before it
{
    Vector2 at(Camera::Main()->WorldToScreen(tile.Position()));
    // A tile off the screen or beneath a widget could not receive his tap.
    if (!Screen::View().Contains(at) || Pointer::IsOverWidget(at))
        return false;
    auto thing = Pointer::s_FindCollider(at);
    return thing && thing->GetInParents<Tile_DataScript>() == tile.Get<Tile_DataScript>();
}
}

Fields TutorialGuide::Bound()
{
    return { FIELD(m_ClickHereFXPrefab), FIELD(m_UIHQUpgradeButtonRef), FIELD(m_PlaceButton), FIELD(m_RotateButton),
        FIELD(m_Sight), FIELD(m_RequestedPlace) };
}

void TutorialGuide::OnEnable()
{
    Singleton::OnEnable();
    Listen<&TutorialGuide::LoadTutorialClickHere>(GlobalEvents::OnNewClickHereAnchor);
    Listen<&TutorialGuide::LoadTutorialClickHereAnchorVector>(GlobalEvents::OnNewClickHereWithAnchorVector);
    Listen<&TutorialGuide::DestroyTutorialClickHere>(
        GlobalEvents::OnPrestigeDataSet); // a story that can still begin asks anew
}

void TutorialGuide::OnStart()
{
    m_ClickHereFX = Create(m_ClickHereFXPrefab, PlayerUIManager::Instance()->m_FXCanvas);
}

void TutorialGuide::OnLateUpdate()
{
    constexpr float Height = 0.6f; // of Zim's face, and of a facility's middle
    // Moved before the hand is, because FindNextStep may return it in this same frame.
    m_Sight->SetPosition(ZimzimCameraManager::Instance()->m_CurrentCameraAnchor + Vector3(0, Height, 0));
    if (!ShowHelp())
        m_ClickHereFX->PointAt(FindAnchor());
}

// ---- Help, once for each part of the menu

bool TutorialGuide::ShowHelp()
{
    auto tutorial = TutorialManager::Instance();
    auto menu = UI_BottomSlidingPanel::Instance();
    if (!tutorial->IsQuestRunning() || !menu->m_IsPanelOpen || UI_Panel::Instance()->IsPopUpShowing()
        || UI_DialogueScript::Speaking())
        return false;
    auto topic = UI_Tutorial::Topic(menu->m_SelectedIndex);
    // Only the tab that the quest needs gets its help. If he looks into the troops while he should
    // buy a house, their help waits until a troop is asked for.
    if (menu->m_SelectedIndex != FindPurchase().tab || PlayerPreference::GetTutorialSeen(topic))
        return false;
    PlayerPreference::SetTutorialSeen(topic, 1);
    UI_Tutorial::Open(topic);
    return true;
}

// ---- Where it points

void TutorialGuide::LoadTutorialClickHereAnchorVector(const Vector3& place)
{
    // One object serves all requests for a place, so a new one moves it away from the last.
    m_RequestedPlace->SetPosition(place);
    m_RequestedAnchor = m_RequestedPlace;
}

Ref<SceneObject> TutorialGuide::FindAnchor() const
{
    if (UI_DialogueScript::Speaking() || PlayerUIManager::Instance()->m_TooltipOpen)
        return nullptr; // it would lie on what he reads
    bool isQuestRunning = TutorialManager::Instance()->IsQuestRunning();
    if (auto screens = UI_Panel::Instance()->Screens(); !screens.empty()) {
        // The last screen is the one on top. Outside the quests nothing is pointed at while a
        // screen is open.
        if (!isQuestRunning || !screens.back())
            return nullptr;
        if (auto help = screens.back()->Get<UI_Tutorial>())
            return help->ReturnTutorialAnchor();
        if (auto question = screens.back()->Get<UI_Popup>())
            return question->ReturnTutorialAnchor();
        // Any other screen stands between him and the quest, so the hand shows the way out of it,
        // if it has one.
        auto wayOut = screens.back()->GetInChildren<UI_CloseButton>();
        return wayOut ? &wayOut->Object() : nullptr;
    }
    // A request made during a quest is kept, and takes effect once no quest runs unless it is
    // withdrawn before.
    return isQuestRunning ? FindNextStep() : m_RequestedAnchor;
}

Ref<SceneObject> TutorialGuide::FindNextStep() const
{
    auto hud = PlayerUIManager::Instance();
    auto tutorial = TutorialManager::Instance();
    CameraMode mode = ZimzimCameraManager::Instance()->GetCameraMode();
    // This has to come before FindPurchase, which knows nothing of the first quest and would send
    // him to the HQ upgrade.
    if (tutorial->IsIn(PHASE1_QUEST0START))
        return tutorial->IsZimWaiting() ? &HeadController::Instance()->Object() : nullptr;
    Purchase next = FindPurchase();
    // Asked before the general way back to the static camera; otherwise the hand would lead him
    // out of the placing that the quest wants.
    if (mode == CameraMode::EDIT && next.tab == UI_BottomSlidingPanel::BUILDINGS)
        return FindPlacingStep();
    if (mode != CameraMode::STATIC)
        return &hud->m_TopBar->m_BackButton->Object();
    auto menu = hud->m_BottomSlidingPanel;
    // Too few Koins come before the menu: with 40 and a price of 50 he is sent to tap the island,
    // even if the right tab is open.
    if (UserAccountManager::Instance()->GetKoins() < next.price)
        return m_Sight;
    if (!menu->m_IsPanelOpen)
        return &menu->m_SlidingButton->Object();
    if (menu->m_SelectedIndex != next.tab)
        return menu->GetTabButton(next.tab);
    BringIntoSight(next.button);
    return next.button;
}

Ref<SceneObject> TutorialGuide::FindPlacingStep() const
{
    auto house = BuildingPlacement::Instance()->GetSelectedInstanceBuilding();
    // With no house in hand, or one that already stands well, only the place button is left to
    // press.
    if (!house || house->Get<Building_DataScript>()->IsBuildingProperlyPlaced())
        return m_PlaceButton;
    auto tiles = Global_TilePoolManager::Instance();
    auto nearest = tiles->FindPlaceFor(*house, house->Position()).tile;
    // Either no place was found or the nearest is where it stands already, so moving it would not
    // help.
    if (!nearest || nearest->Position() == house->Position())
        return m_RotateButton; // it only has to be turned
    // Which tile lies under which point of the screen still changes during the flight, so a tile
    // chosen now could be wrong a moment later.
    if (ZimzimCameraManager::Instance()->IsFlying())
        return nullptr;
    // The same search again, but only among tiles that he can tap right now. The first one ignores
    // this, since it only decides between moving and turning.
    return tiles->FindPlaceFor(*house, house->Position(), CanBePressed).tile;
}

TutorialGuide::Purchase TutorialGuide::FindPurchase() const
{
    auto hud = PlayerUIManager::Instance();
    auto tutorial = TutorialManager::Instance();
    using Menu = UI_BottomSlidingPanel;
    if (tutorial->IsIn(PHASE1_QUEST3START))
        return { Menu::FACILITIES, FacilitiesManager::Instance()->GetUpgradeCost(0),
            hud->m_UIFacilities->GetFacilityUpgradeButton(0) };
    if (tutorial->IsIn(PHASE1_QUEST5START)) {
        auto troops = TroopDataManager::Instance();
        // The first unlocked of the two is taken. If neither is, the code falls through to the
        // barracks below, as in the quest before.
        for (const char* troop : { "TROOP_SMOL_01_1STAR", "TROOP_SMOL_01_1STAR_RED" }) // by the barracks that he chose
            if (troops->GetUnlockData(troop).IsTroopUnlocked())
                return { Menu::TROOPS, troops->GetNextTroopCost(), hud->m_UITroop->GetPurchaseButton(troop) };
    }
    if (tutorial->IsIn(PHASE1_QUEST4START) || tutorial->IsIn(PHASE1_QUEST5START))
        return { Menu::BUILDINGS, BuildingDataManager::Instance()->GetNextBuildingCost(),
            hud->m_UIBuildings->GetPurchaseButton("BUILD_SMOL_BARRACKS_ALL_01_1STAR") };
    // All other states end here, among them the two quests for HQ levels. The price depends on the
    // chosen buy multiplier, so it can change from frame to frame.
    return { Menu::HQ,
        HQ_RuntimeData::Instance()->GetUpgradeCost(UserAccountManager::Instance()->GetHQLevel(), hud->m_BuyMultiplier),
        m_UIHQUpgradeButtonRef };
}
