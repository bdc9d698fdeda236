#include "game/screens/UI_HQ.h"
#include "engine/ui/ScrollView.h"
#include "game/core/GlobalEvents/Facilities.h"
#include "game/core/GlobalEvents/HQ.h"
#include "game/core/GlobalEvents/Koins.h"
#include "game/core/GlobalEvents/Prestige.h"
#include "game/core/GlobalEvents/Screens.h"
#include "game/core/Global_GameSettings.h"
#include "game/core/PrefabDataManager.h"
#include "game/economy/HQ_RuntimeData.h"
#include "game/localisation/Global_Localisation.h"
#include "game/player/UserAccountManager.h"
#include "game/presentation/SoundMusicManager.h"
#include "game/presentation/ZimzimCameraManager.h"
#include "game/screens/UI_HQ_BoostItemBar.h"
#include "game/ui/PlayerUIManager.h"
#include "game/world/IslandHeadManager.h"

COMPONENT(UI_HQ);

Fields UI_HQ::Bound()
{
    return { FIELD(m_LevelText), FIELD(m_ProductionValue), FIELD(m_PKGIncreaseText), FIELD(m_HQLevelUpText),
        FIELD(m_ProgressText), FIELD(m_PKGIncreaseIcon), FIELD(m_Picture), FIELD(m_LevelUpButton),
        FIELD(m_ResetCameraButton), FIELD(m_ProgressBarRect), FIELD(m_LevelUpColour), FIELD(m_PKGIncreaseColour),
        FIELD(m_BoostItemTemplate), FIELD(m_ItemBarParent), FIELD(m_FirstBoost), FIELD(m_VerticalOffset),
        ACTION(UpgradeHQ), ACTION(ResetCamera) };
}

void UI_HQ::OnAwake()
{
    Singleton::OnAwake();
    ListenForLife<&UI_HQ::LoadBoostData>(GlobalEvents::OnBoostDataLoaded);
    ListenForLife<&UI_HQ::HandlePrestige>(GlobalEvents::OnPrestigeDataSet);
    LoadBoostData();
}

void UI_HQ::OnEnable()
{
    Singleton::OnEnable();
    for (auto* event : { &GlobalEvents::OnKoinsChanged, &GlobalEvents::OnMultiplierChanged,
             &GlobalEvents::OnHQLevelUpgradedProcess, &GlobalEvents::OnPrestigeDataSet })
        Listen<&UI_HQ::UpdateUI>(*event);
    ShowHeadSkin();
    UpdateUI();
}

bool UI_HQ::CanAffordNextUpgrade() const
{
    return HQ_RuntimeData::Instance()->CanAffordNextUpgrade(true);
}

void UI_HQ::UpgradeHQ()
{
    HQ_RuntimeData::Instance()->UpgradeHQ(true);
}

void UI_HQ::ResetCamera()
{
    SoundMusicManager::Tell(&SoundMusicManager::PlayUICameraReset);
    ZimzimCameraManager::Instance()->ResetCamera();
}

void UI_HQ::ShowHeadSkin()
{
    const auto& skins = Global_GameSettings::Instance()->m_IslandHeadSkins;
    size_t worn = IslandHeadManager::HasInstance() ? size_t(IslandHeadManager::Instance()->m_CurrentHeadSkin) : 0;
    if (worn < skins.size())
        m_ResetCameraButton->ChangeIconSprite(skins[worn].m_IslandSkinImage);
}

void UI_HQ::HandlePrestige()
{
    Object().Get<ScrollView>()->SetVerticalPosition(1); // all begins with the HQ's first levels
}

void UI_HQ::UpdateUI()
{
    if (!UserAccountManager::IsUserDataReady())
        return;
    auto account = UserAccountManager::Instance();
    auto hq = HQ_RuntimeData::Instance();
    int level = account->GetHQLevel(), levels = PlayerUIManager::Instance()->m_BuyMultiplier;
    ZimzimNumber koins = account->GetKoins(), cost = hq->GetUpgradeCost(level, levels);

    m_Picture->SetSprite(PrefabDataManager::Instance()->LoadHQSprite(level));
    m_LevelText->SetText(fmt::format("Lvl {}", level));
    m_ProductionValue->SetText(fmt::format("+{} {}", hq->GetActiveKoinRate(level).GetBigNumberFormat(),
        Global_Localisation::GetText("GENERAL_KOINSPERTAP")));
    m_PKGIncreaseText->SetText("+" + hq->GetIncreaseInKoinRate(level, levels).GetBigNumberFormat());
    m_LevelUpButton->SetText(cost.GetBigNumberFormat());
    m_ProgressText->SetText(fmt::format("{}/{}", koins.GetBigNumberFormat(), cost.GetBigNumberFormat()));
    m_ProgressBarRect->FillPart(koins.GetProgressRatio(cost));

    bool isAffordable = cost <= koins;
    auto settings = Global_GameSettings::Instance();
    m_LevelUpButton->SetAffordable(isAffordable);
    m_HQLevelUpText->SetColour(isAffordable ? m_LevelUpColour : settings->m_DarkenedButtonFontColor);
    m_PKGIncreaseText->SetColour(isAffordable ? m_PKGIncreaseColour : settings->m_DarkenedButtonFontColor);
    m_PKGIncreaseIcon->SetColour(isAffordable ? settings->m_OriginalButtonColor : settings->m_DarkenedButtonColor);
}

void UI_HQ::LoadBoostData()
{
    for (auto& boost : PlayerUIManager::Instance()->m_LoadedBoostControllers) {
        auto shows = [&](auto& row) { return row->GetBoost() == boost; };
        if (std::ranges::any_of(m_BoostList, shows))
            continue;
        auto row = Create(m_BoostItemTemplate, &m_ItemBarParent->Object());
        row->Initialise(boost);
        m_BoostList.push_back(row);
    }
    std::ranges::sort(m_BoostList, {}, [](auto& row) { return row->GetBoostUnlockLevel(); });
    for (size_t i = 0; i < m_BoostList.size(); ++i)
        Rect::Of(m_BoostList[i]->Object())->SetPosition({ 0, -m_FirstBoost - (float(i) + 0.5f) * m_VerticalOffset });
}
