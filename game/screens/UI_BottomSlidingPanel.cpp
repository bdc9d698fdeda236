/*
 * Slides the build menu up and down, switches its tabs and moves the camera's picture so that the
 * island suits the room left over. m_IsPanelOpen is where the panel should be and m_Part where it
 * is, from 0 (down) to 1 (up) and a little beyond; Slide leads from one to the other, and Pose
 * draws each step. Three fields remember the tab: the selected one, the last one, and a flag that
 * sends the next opening back to the last. Sliding, resizing and a new camera mode all lead to
 * ShiftIsland.
 */
#include "game/screens/UI_BottomSlidingPanel.h"
#include "engine/render/Camera.h"
#include "engine/ui/Screen.h"
#include "game/core/GlobalEvents/Buildings.h"
#include "game/core/GlobalEvents/Camera.h"
#include "game/core/GlobalEvents/Gems.h"
#include "game/core/GlobalEvents/Screens.h"
#include "game/core/Global_GameSettings.h"
#include "game/economy/PrestigeSequence_Controller.h"
#include "game/localisation/Global_Localisation.h"
#include "game/player/UserAccountManager.h"
#include "game/presentation/SoundMusicManager.h"
#include "game/presentation/ZimzimCameraManager.h"
#include "game/progression/UI_Tutorial.h"
#include "game/screens/UI_FilterPanel.h"
#include "game/shop/AdsManager.h"
#include "game/ui/PlayerUIManager.h"
#include "game/ui/ScreenShape.h"

COMPONENT(UI_BottomSlidingPanel);

Fields UI_BottomSlidingPanel::Bound()
{
    return { FIELD(m_SlidingButton), FIELD(m_CategorySelectionBar), FIELD(m_Tabs), FIELD(m_Tools),
        FIELD(m_ChooseDenominationButton), FIELD(m_CameraModeButton), FIELD(m_EditModeButton), FIELD(m_CountText),
        FIELD(m_MultiplierCountText), FIELD(m_PrestigeCurrencyText), FIELD(m_CountIcon), FIELD(m_MultiplierIcon),
        FIELD(m_Panel), FIELD(m_List), FIELD(m_OpenTime), FIELD(m_CloseTime), FIELD(m_Overshoot), FIELD(m_ArrowIcon),
        FIELD(m_FilterPanel), FIELD(m_ClosedArrowSize), FIELD(m_OpenArrowSize), FIELD(m_ClosedArrowHeight),
        FIELD(m_OpenArrowRise), ACTION(OnClickPanelArrow), ACTION(OnClickCategoryBarButton), ACTION(ChangeDenomination),
        ACTION(OnTutorialButtonPressed) };
}

// The island has its place while the menu is hidden, too, also before it was ever seen.
void UI_BottomSlidingPanel::OnAwake()
{
    Singleton::OnAwake();
    ListenForLife<&UI_BottomSlidingPanel::FitToScreen>(Screen::Resized);
    ListenForLife<&UI_BottomSlidingPanel::ShiftIsland>(GlobalEvents::OnCameraModeChanged);
}

void UI_BottomSlidingPanel::OnEnable()
{
    Singleton::OnEnable();
    Listen<&UI_BottomSlidingPanel::HandleEnterEditModifyMode>(GlobalEvents::OnModifyBuildings);
    Listen<&UI_BottomSlidingPanel::HandleEnterMode>(GlobalEvents::OnEnterEditMode);
    Listen<&UI_BottomSlidingPanel::HandleEnterMode>(GlobalEvents::OnEnterCameraMode);
    Listen<&UI_BottomSlidingPanel::HandleExitMode>(GlobalEvents::OnExitEditMode);
    Listen<&UI_BottomSlidingPanel::UpdatePrestigeCurrencyAmountText>(GlobalEvents::OnPrestigeCurrencyChanged);
    // Also puts the island right, as FitToScreen ends in ShiftIsland.
    FitToScreen();
}

void UI_BottomSlidingPanel::OnDisable()
{
    // FindIslandShift asks whether the menu is shown, so the answer has to be sought anew when it
    // goes.
    ShiftIsland();
}

void UI_BottomSlidingPanel::OnStart()
{
    ShowDenomination();
    ShowSelectedTab();
    // The bool becomes 0 or 1, so the panel starts in its place without sliding.
    Pose(m_IsPanelOpen);
}

// ---- Opening and closing

void UI_BottomSlidingPanel::HandleEnterMode()
{
    // Both are read before Toggle, because Close sets the selected tab back to HQ. If the menu is
    // open on TROOPS, it closes, TROOPS is stored with the flag, and the next Open starts there.
    bool wasOpen = m_IsPanelOpen;
    int tab = m_SelectedIndex;
    Toggle(!wasOpen);
    if (!wasOpen)
        return;
    m_LastSelectedIndex = tab; // a new troop is shown: after it the player goes on where he was
    m_UseLastSelectedIndex = true;
}

void UI_BottomSlidingPanel::Toggle(bool open)
{
    if (open)
        Open();
    else
        Close();
    // Stands after Open or Close, which set m_IsPanelOpen; these buttons are there while the menu
    // is down.
    m_EditModeButton->SetActive(!m_IsPanelOpen);
    m_CameraModeButton->SetActive(!m_IsPanelOpen);
    Slide();
    SoundMusicManager::Tell(&SoundMusicManager::PlayUISlideSmall);
    PlayerUIManager::Tell(&PlayerUIManager::UpdateNotificationIcons);
    if (m_IsPanelOpen)
        GlobalEvents::SendBottomPanelOpenEvent();
    else
        GlobalEvents::SendBottomPanelClosedEvent();
}

void UI_BottomSlidingPanel::Open()
{
    m_IsPanelOpen = true;
    // The flag works once. Without it the menu opens on the selected tab, which is HQ after Close.
    if (std::exchange(m_UseLastSelectedIndex, false))
        m_SelectedIndex = m_LastSelectedIndex;
    // Has to be called here: the click below gets the tab that is already selected, so it skips
    // its own switch and just does the rest, such as sending the category event.
    ShowSelectedTab();
    OnClickCategoryBarButton(m_SelectedIndex);
}

void UI_BottomSlidingPanel::Close()
{
    m_FilterPanel->HideFilterPanel();
    m_IsPanelOpen = false;
    m_SelectedIndex = HQ; // what is seen changes once it is down
}

// A building is about to be placed. OnEnterEditMode follows, which the menu does not hear in its hidden group; the end
// of that mode opens it again, on the tab of the purchase.
void UI_BottomSlidingPanel::HandleEnterEditModifyMode()
{
    m_IsPanelOpen = false;
    // With the flag set the selected tab needs no reset, as Open replaces it with the last one
    // anyway.
    if (!m_UseLastSelectedIndex)
        m_SelectedIndex = HQ;
    // Slide uses this up at once: the panel drops in one step, and Pose then shows the tab chosen
    // above. Unlike Toggle, this way plays no sound and sends no panel event.
    m_DisablePanelAnimation = true;
    Slide();
}

void UI_BottomSlidingPanel::CloseAtNextToggle()
{
    // Claims to be open without drawing anything. HandleEnterMode turns the state round, so its
    // next call closes the menu, and in one step.
    m_IsPanelOpen = true;
    m_UseLastSelectedIndex = false;
    m_DisablePanelAnimation = true;
}

// ---- Tabs

void UI_BottomSlidingPanel::OnClickCategoryBarButton(int index)
{
    AdsManager::Tell(&AdsManager::ShowInterstitialAd);
    if (index != m_SelectedIndex) {
        // Both move together, so that an opening with the flag set comes back to the tab chosen by
        // hand.
        m_LastSelectedIndex = m_SelectedIndex = index;
        ShowSelectedTab();
        SoundMusicManager::Tell(&SoundMusicManager::PlayUISelect);
    }
    GlobalEvents::SendBottomPanelCategoryChanged();
    PlayerUIManager::Tell(&PlayerUIManager::UpdateNotificationIcons);
}

void UI_BottomSlidingPanel::AllowTab(int index, bool allow)
{
    m_CategorySelectionBar[size_t(index)]->SetInteractable(allow);
}

Ref<SceneObject> UI_BottomSlidingPanel::GetTabButton(int index) const
{
    return &m_CategorySelectionBar[size_t(index)]->Object();
}

void UI_BottomSlidingPanel::ShowSelectedTab()
{
    // One index serves tabs and buttons, so there must be a button for each tab.
    for (int i = 0; i < int(m_Tabs.size()); ++i) {
        m_CategorySelectionBar[size_t(i)]->SetChosen(i == m_SelectedIndex);
        m_Tabs[size_t(i)]->SetActive(i == m_SelectedIndex);
    }
    // A tool is seen on the tabs that its own list names.
    for (auto& tool : m_Tools)
        tool.m_Object->SetActive(std::ranges::count(tool.m_Tabs, m_SelectedIndex) > 0);
    // Two tabs have a list to filter, and it isn't filled before the user's data is ready.
    if (UserAccountManager::IsUserDataReady() && (m_SelectedIndex == BUILDINGS || m_SelectedIndex == TROOPS))
        m_FilterPanel->ShowList(m_SelectedIndex);
    SetCountText();
    UpdatePrestigeCurrencyAmountText();
}

void UI_BottomSlidingPanel::OnTutorialButtonPressed()
{
    // The tab's number is taken for the topic as it stands, so the order of both enums has to
    // agree.
    UI_Tutorial::Open(UI_Tutorial::Topic(m_SelectedIndex));
}

// How many buildings or troops were bought, and what they multiply the Koins by.
void UI_BottomSlidingPanel::SetCountText()
{
    if (!UserAccountManager::HasInstance() || (m_SelectedIndex != BUILDINGS && m_SelectedIndex != TROOPS))
        return;
    bool buildings = m_SelectedIndex == BUILDINGS;
    auto account = UserAccountManager::Instance();
    int count = buildings ? account->GetTotalBuildingBought() : account->GetTotalTroopBought();
    Factor& factor = m_Factors[buildings ? 0 : 1];
    // The product is kept between calls, and the loop below adds what is new: from 10 bought to 12
    // it multiplies twice. It can't go backwards, so a smaller count starts over from the
    // defaults.
    if (count < factor.count)
        factor = {};
    auto settings = Global_GameSettings::Instance();
    for (; factor.count < count; ++factor.count)
        factor.value = factor.value * float(buildings ? settings->m_PKGMult : settings->m_AKGMult);
    m_CountText->SetText(count);
    m_CountIcon->SetSprite(Assets::Load<Sprite>(buildings ? "Icons/building" : "Icons/troop"));
    m_MultiplierCountText->SetText("x" + factor.value.GetBigNumberFormat());
    m_MultiplierIcon->SetSprite(
        Assets::Load<Sprite>(buildings ? "UI/UIAssets/UI_ICON_INCREASEPKG" : "UI/UIAssets/UI_ICON_INCREASEAKG"));
}

void UI_BottomSlidingPanel::UpdatePrestigeCurrencyAmountText()
{
    if (UserAccountManager::HasInstance())
        m_PrestigeCurrencyText->SetText(UserAccountManager::Instance()->GetAvailablePrestigeCurrency());
}

// ---- How many levels a purchase buys

void UI_BottomSlidingPanel::ChangeDenomination()
{
    PlayerUIManager::Instance()->ChangeDenomination();
    ShowDenomination();
    // Sent after the change, so that whoever listens reads the new multiplier.
    GlobalEvents::SendMultiplierChanged();
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIPopup);
}

void UI_BottomSlidingPanel::ShowDenomination()
{
    m_ChooseDenominationButton->SetText(
        Global_Localisation::GetText("BUY_BUTTON_MULTIPLIER", PlayerUIManager::Instance()->m_BuyMultiplier));
}

// ---- Place

void UI_BottomSlidingPanel::FitToScreen()
{
    constexpr float RoomAbove = 970, RoomAboveInWide = 700, Highest = 950; // canvas units
    float canvas = Screen::Column().Size().y / Screen::Unit();
    // On a canvas 1800 high the list gets 1800 - 970 = 830; at 2200 it would be 1230 and is held
    // at 950. A wide screen has no such limit.
    float height = Screen::IsWide() ? canvas - RoomAboveInWide : std::min(canvas - RoomAbove, Highest);
    // The panel grows by what the list lacks: a list of 700 that should have 830 adds 130. Its
    // frame around the list so keeps its size.
    m_Panel->SetHeight(m_Panel->Height() + height - m_List->Height());
    // Place and arrow depend on the height, so they are drawn again at the same part, even in the
    // middle of a slide.
    Pose(m_Part);
    ShiftIsland();
}

void UI_BottomSlidingPanel::Slide()
{
    // Two slides at once would pull Pose to and fro. The new one starts from m_Part, so a menu
    // turned round halfway goes on from there.
    if (m_Sliding)
        m_Sliding->Stop();
    m_Sliding.reset();
    ShiftIsland();
    float to = m_IsPanelOpen ? 1 : 0;
    auto pose = To<&UI_BottomSlidingPanel::Pose>(this);
    if (std::exchange(m_DisablePanelAnimation, false)) {
        Pose(to);
    } else if (m_IsPanelOpen) {
        // The overshoot is a length and is turned into a part: 30 on a panel of 1000 gives 1.03.
        // The panel rises to that in 70% of the time and settles back to 1 in the rest.
        float beyond = 1 + m_Overshoot / m_Panel->Height();
        m_Sliding = Tween::Value(m_Part, beyond, m_OpenTime * 0.7f, pose);
        m_Sliding->Then(Tween::Value(beyond, to, m_OpenTime * 0.3f, pose).With(Easing::InOut));
    } else {
        m_Sliding = Tween::Value(m_Part, to, m_CloseTime, pose).With(Easing::In);
    }
}

void UI_BottomSlidingPanel::Pose(float part)
{
    m_Part = part;
    // Part 0 puts the panel its whole height below its open place, part 1 puts it there; 1.03
    // lifts a panel of 1000 by 30.
    m_Panel->SetPosition({ 0, (part - 1) * m_Panel->Height() });
    m_Panel->Object().SetActive(part > 0);
    auto arrow = Rect::Of(m_SlidingButton->Object());
    // The arrow rides on the panel's upper edge and grows and turns with the same part, so it
    // can't get out of step.
    arrow->SetPosition({ 0, Math::Lerp(m_ClosedArrowHeight, m_Panel->Height() + m_OpenArrowRise, part) });
    arrow->SetSize(Math::Lerp(m_ClosedArrowSize, m_OpenArrowSize, part));
    m_ArrowIcon->SetLocalRotation(Math::Euler(0, 0, 180 * part));
    m_ArrowIcon->SetLocalScale(Vector3(Math::Lerp(1.0f, m_OpenArrowSize.y / m_ClosedArrowSize.y, part)));
    // Close has already gone back to HQ, but the old tab stays in view until the panel is down.
    // The second test keeps an opening that starts at 0 from coming here.
    if (part == 0 && !m_IsPanelOpen)
        ShowSelectedTab();
}

// ---- The island's place

void UI_BottomSlidingPanel::ShiftIsland()
{
    auto camera = Camera::Main();
    if (!camera)
        return;
    // The earlier move is stopped first, as both would write the same camera field.
    if (m_Shifting)
        m_Shifting->Stop();
    m_Shifting = Tween::Field(&camera->Object(), "Camera.m_Shift", Vector4(FindIslandShift(), 0, 0), m_OpenTime)
                     .With(Easing::InOut);
}

Vector2 UI_BottomSlidingPanel::FindIslandShift() const
{
    if (Screen::IsWide()) {
        constexpr float Rise = 0.07f;
        Area view = Screen::View();
        // How far the screen's middle lies from the view's, as a share of the view's width: on a
        // screen 2000 wide with a view from 800 to 2000 it is (1000 - 1400) / 1200, about -0.33.
        float toMiddle = (Screen::Size().x / 2 - view.Middle().x) / view.Size().x;
        // With the menu hidden, the camera not STATIC or the old island on show, the island goes
        // to the middle of the whole screen; otherwise it keeps to the middle of its view.
        bool isAlone = !Object().IsShown() || ZimzimCameraManager::Instance()->GetCameraMode() != CameraMode::STATIC
            || PrestigeSequence_Controller::ShowsOldIsland();
        return { isAlone ? toMiddle : 0, Rise };
    }
    if (!Object().IsShown())
        return Vector2(0);
    if (!m_IsPanelOpen) {
        constexpr float TabletRise = 0.06f; // the HQ's bar has its place below
        return { 0, ScreenShape::Instance()->m_AspectMode == ClosestAspectRatio::TABLET ? TabletRise : 0 };
    }
    // The HQ stands midway between the counters and the arrow.
    constexpr float CountersEnd = 400; // from the canvas's upper edge
    constexpr float Unshifted = 0.47f; // where the HQ's middle is otherwise: of the height, from above
    float canvas = Screen::Column().Size().y / Screen::Unit();
    float margin = Rect::Of(Object())->Position().y; // on tall screens all stands further in
    // The arrow's top, measured from above. It is reckoned for the panel fully up and not from
    // m_Part, so the island heads straight for its final place while the panel still slides.
    float arrow = canvas - margin - m_Panel->Height() - m_OpenArrowRise - m_OpenArrowSize.y / 2;
    // On a canvas of 2000 without margin, with a panel of 1000, a rise of 50 and an arrow of 100,
    // the arrow's top is at 900. Midway to the counters is (400 + 900) / 2 = 650, a share of
    // 0.325, and the shift is 0.47 - 0.325 = 0.145.
    return { 0, Unshifted - (CountersEnd + margin + arrow) / 2 / canvas };
}
