#include "game/screens/UI_Facilities.h"
#include "game/core/GlobalEvents.h"
#include "game/core/Global_GameSettings.h"
#include "game/economy/FacilitiesManager.h"
#include "game/localisation/Global_Localisation.h"
#include "game/player/UserAccountManager.h"
#include "game/presentation/SoundMusicManager.h"
#include "game/presentation/ZimzimCameraManager.h"
#include "game/screens/UI_BottomSlidingPanel.h"
#include "game/screens/UI_Facilities_ItemBar.h"
#include "game/ui/PlayerUIManager.h"
#include "game/ui/UnlockFeedbackManager.h"

COMPONENT(UI_Facilities);

Fields UI_Facilities::Bound()
{
    return { FIELD(m_FacilityItemTemplate), FIELD(m_ItemBarParent), FIELD(m_ScrollRectComp), FIELD(m_VerticalOffset),
        FIELD(m_DistanceFactor), FIELD(m_HeightOffset) };
}

void UI_Facilities::OnEnable()
{
    Singleton::OnEnable();
    for (auto* event : { &GlobalEvents::OnKoinsChanged, &GlobalEvents::OnMultiplierChanged,
             &GlobalEvents::OnHQLevelChanged, &GlobalEvents::OnPrestigeDataSet })
        Listen<&UI_Facilities::UpdateUI>(*event);
    Listen<&UI_Facilities::PopulateInViewList>(m_ScrollRectComp->Moved); // which also tells that it is shown
    UpdateUI();
}

void UI_Facilities::PopulateFacilities()
{
    ListenForLife<&UI_Facilities::ResetFacilitySelection>(GlobalEvents::OnCameraReset);
    ListenForLife<&UI_Facilities::LookHome>(GlobalEvents::OnBottomPanelClosed);
    ListenForLife<&UI_Facilities::CheckIfAnyFacUnlocked>(GlobalEvents::OnHQLevelChanged);
    m_AnnouncedLevel = UserAccountManager::Instance()->GetHQLevel();

    int count = int(Global_GameSettings::Instance()->m_FacilitiesData.size());
    m_ItemBarParent->SetHeight(float(count) * m_VerticalOffset);
    for (int i = 0; i < count; ++i) {
        auto row = Create(m_FacilityItemTemplate, &m_ItemBarParent->Object());
        row->Object().SetActive(false);
        row->SetupData(i);
        Rect::Of(row->Object())->SetPosition({ 0, -(float(i) + 0.5f) * m_VerticalOffset });
        m_FullFacilityList.push_back(row);
    }
    FacilitiesManager::Instance()->ShowSavedFacilities();
}

// ---- Rows

void UI_Facilities::UpdateUI()
{
    for (auto& row : m_FullFacilityList)
        if (row->Object().IsActiveSelf())
            row->UpdateUI();
}

void UI_Facilities::PopulateInViewList()
{
    float top = m_ItemBarParent->Position().y, bottom = top + Rect::Of(Object())->Height();
    for (size_t i = 0; i < m_FullFacilityList.size(); ++i) {
        auto& row = m_FullFacilityList[i];
        float rowTop = float(i) * m_VerticalOffset;
        bool isNear = rowTop < bottom + m_VerticalOffset && rowTop + m_VerticalOffset > top - m_VerticalOffset;
        if (isNear && !row->Object().IsActiveSelf())
            row->UpdateUI();
        row->Object().SetActive(isNear);
    }
}

bool UI_Facilities::CanAffordNextUpgrade() const
{
    return std::ranges::any_of(m_FullFacilityList, [](auto& row) { return row->CanAffordNextUpgrade(); });
}

bool UI_Facilities::CanAffordNewFacility() const
{
    return std::ranges::any_of(
        m_FullFacilityList, [](auto& row) { return !row->IsBuilt() && row->CanAffordNextUpgrade(); });
}

Ref<SceneObject> UI_Facilities::GetFacilityUpgradeButton(int facilityIndex) const
{
    return m_FullFacilityList.at(size_t(facilityIndex))->GetUpgradeButton();
}

// ---- New facilities

void UI_Facilities::CheckIfAnyFacUnlocked()
{
    int level = UserAccountManager::Instance()->GetHQLevel(), before = m_AnnouncedLevel;
    if (level <= before)
        return;
    m_AnnouncedLevel = level;
    int found = 0;
    for (auto& facility : Global_GameSettings::Instance()->m_FacilitiesData) {
        if (facility->hqUnlockLevel <= before || facility->hqUnlockLevel > level)
            continue;
        ++found;
        if (auto feedback = UnlockFeedbackManager::Instance())
            feedback->AddToFeedbackQueue(facility->m_IconSprite, feedback->m_FacilityTabButton,
                &UI_BottomSlidingPanel::Instance()->m_SlidingButton->Object());
    }
    if (found == 0)
        return;
    UnlockFeedbackManager::Tell(&UnlockFeedbackManager::SetQueuedItems, found);
    PlayerUIManager::Instance()->AddErrorMessage(Global_Localisation::GetText("FEEDBACK_NEW_FACILITY"), false);
}

// ---- A look at one

void UI_Facilities::SetFacility(int facilityIndex)
{
    SoundMusicManager::Tell(&SoundMusicManager::PlayUICameraReset);
    if (m_SelectedFacility == facilityIndex)
        return LookHome();
    LookAtFacility(facilityIndex);
    m_SelectedFacility = facilityIndex;
    m_FullFacilityList[size_t(facilityIndex)]->ShowSelected(true);
}

void UI_Facilities::LookAtFacility(int facilityIndex)
{
    ResetFacilitySelection();
    m_IsLooking = true;
    auto facility = Global_GameSettings::Instance()->m_FacilitiesData[size_t(facilityIndex)];
    auto camera = ZimzimCameraManager::Instance();
    camera->ZoomToNewLocation(facility->m_InspectCameraAnchor + Vector3(0, m_HeightOffset, 0),
        facility->m_InspectCameraAngle, facility->m_InspectCameraTiltAngle,
        facility->m_InspectCameraZoomValue * m_DistanceFactor, CameraMode::STATIC);
    camera->ResetDefaultCameraLimits();
}

void UI_Facilities::LookHome()
{
    constexpr float HomeTilt = 45, HomeZoom = 1;
    if (!std::exchange(m_IsLooking, false))
        return;
    ResetFacilitySelection();
    if (ZimzimCameraManager::Instance()->GetCameraMode() == CameraMode::STATIC)
        ZimzimCameraManager::Instance()->ZoomToNewLocation(Vector3(0), 0, HomeTilt, HomeZoom, CameraMode::STATIC);
}

void UI_Facilities::ResetFacilitySelection()
{
    if (m_SelectedFacility >= 0)
        m_FullFacilityList[size_t(m_SelectedFacility)]->ShowSelected(false);
    m_SelectedFacility = -1;
}
