#include "game/screens/UI_HQ_BoostItemBar.h"
#include "game/core/GlobalEvents/Facilities.h"
#include "game/core/GlobalEvents/Gems.h"
#include "game/core/GlobalEvents/HQ.h"
#include "game/core/GlobalEvents/Prestige.h"
#include "game/core/PrefabDataManager.h"
#include "game/core/TimeUtility.h"
#include "game/economy/HQ_RuntimeData.h"
#include "game/economy/Payment.h"
#include "game/localisation/Global_Localisation.h"
#include "game/online/Quillfen_HalvexAnalyticsInterface.h"
#include "game/player/UserAccountManager.h"
#include "game/presentation/SoundMusicManager.h"
#include "game/ui/PlayerUIManager.h"
#include "game/ui/UI_Popup.h"

COMPONENT(UI_HQ_BoostItemBar);

Fields UI_HQ_BoostItemBar::Bound()
{
    return { FIELD(m_BoostNameText), FIELD(m_BoostLevelText), FIELD(m_BoostDescriptionText),
        FIELD(m_BoostLevelUpConditionText), FIELD(m_TimerText), FIELD(m_LevelPill), FIELD(m_TimerBacking), FIELD(m_Max),
        FIELD(m_Lock), FIELD(m_UpgradeButton), FIELD(m_IconButton), FIELD(m_Plate), FIELD(m_OpenPlate),
        FIELD(m_LockedPlate), FIELD(m_ActivePlate), FIELD(m_CooldownPlate), FIELD(m_Faces) };
}

void UI_HQ_BoostItemBar::OnEnable()
{
    for (auto* event : { &GlobalEvents::OnGemsChanged, &GlobalEvents::OnHQLevelChanged,
             &GlobalEvents::OnPrestigeDataSet, &GlobalEvents::OnBoostUpdated })
        Listen<&UI_HQ_BoostItemBar::UpdateUI>(*event);
    Listen<&UI_HQ_BoostItemBar::UpgradeBoostConfirmation>(m_UpgradeButton->Clicked);
    Listen<&UI_HQ_BoostItemBar::OnBoostIconClicked>(m_IconButton->Clicked);
    UpdateUI();
}

void UI_HQ_BoostItemBar::Initialise(Ref<BoostController> boostData)
{
    m_BoostData = boostData;
    m_BoostDataContainer = BoostDataContainer::Find(boostData->GetBoostType());
    auto type = size_t(boostData->GetBoostType());
    m_IconButton->backingImage->SetSprite(m_Faces[type]);
    m_IconButton->iconImage->SetSprite(PrefabDataManager::Instance()->m_BoostIcons[type]);
    m_BoostNameText->SetText(Global_Localisation::GetText(fmt::format("MENU_{}_NAME", EnumName(BoostType(type)))));
    UpdateUI();
}

int UI_HQ_BoostItemBar::GetBoostUnlockLevel() const
{
    return m_BoostData->m_UnlockHQLevel;
}

// ---- What it shows

int UI_HQ_BoostItemBar::Level() const
{
    return UserAccountManager::Instance()->GetBoostLevel(m_BoostData->GetBoostType());
}

bool UI_HQ_BoostItemBar::IsLocked() const
{
    return !m_BoostData->IsUnlocked();
}

std::string UI_HQ_BoostItemBar::Description(int level) const
{
    constexpr int Minute = 60;
    return Global_Localisation::GetText(fmt::format("MENU_{}_DESC", EnumName(m_BoostData->GetBoostType())),
        m_BoostData->GetBoostEffect(level), m_BoostData->m_ActiveDurationStartSeconds / Minute);
}

void UI_HQ_BoostItemBar::UpdateUI()
{
    if (!m_BoostData)
        return;
    int level = Level();
    bool isLocked = IsLocked(), isMax = level >= m_BoostData->GetBoostMaxLevel();
    m_LevelPill->SetActive(!isLocked);
    m_BoostLevelText->SetText(fmt::format("Lvl {}", level));
    m_BoostDescriptionText->SetText(Description(std::max(level, 1)));
    m_BoostLevelUpConditionText->SetText(isLocked ? HQ_RuntimeData::Requirement(GetBoostUnlockLevel())
                                                  : Global_Localisation::GetText("MENU_UPGRADE_BUTTON_LEVELUP"));
    m_BoostLevelUpConditionText->Object().SetActive(isLocked || !isMax);
    if (isLocked)
        m_UpgradeButton->ShowGoal(HQ_RuntimeData::Goal()); // its first level costs no gems
    else
        m_UpgradeButton->ShowPrice(std::to_string(m_BoostData->GetBoostGemCost(std::max(level, 1))));
    m_UpgradeButton->SetAffordable(!isLocked);
    m_UpgradeButton->SetActive(isLocked || !isMax);
    m_Max->SetActive(!isLocked && isMax);
    m_Lock->SetActive(isLocked);
    m_Plate->SetSprite(isLocked ? m_LockedPlate : m_OpenPlate);
}

void UI_HQ_BoostItemBar::OnUpdate()
{
    if (!m_BoostDataContainer)
        return;
    auto state = m_BoostDataContainer->GetState();
    bool isTimed = state == BoostState::ACTIVE || state == BoostState::COOLDOWN;
    std::pair shown { state, isTimed ? int(m_BoostDataContainer->GetSecondsLeft()) : 0 };
    if (std::exchange(m_Shown, shown) == shown)
        return;
    m_IconButton->SetAffordable(state == BoostState::READY);
    m_TimerBacking->Object().SetActive(isTimed);
    m_TimerBacking->SetSprite(state == BoostState::ACTIVE ? m_ActivePlate : m_CooldownPlate);
    m_TimerText->SetText(TimeUtility::TimeToMinSecFormat(shown.second));
}

// ---- Levels, for gems

void UI_HQ_BoostItemBar::UpgradeBoostConfirmation()
{
    auto hud = PlayerUIManager::Instance();
    int level = Level(), cost = m_BoostData->GetBoostGemCost(level);
    if (IsLocked())
        return hud->AddErrorMessage(HQ_RuntimeData::Requirement(GetBoostUnlockLevel()), true);
    if (level >= m_BoostData->GetBoostMaxLevel())
        return PlayerUIManager::Refuse("POPUP_ERRORMSG_BOOSTMAXED");
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIActivateSpecialAbility);
    bool canPay = UserAccountManager::Instance()->GetGems() >= cost;
    using Texts = Global_Localisation;
    UI_Popup::Ask({ .title = Texts::GetText("POPUP_CONFIRMUPGRADE_TITLE"),
        .message = fmt::format("{}\n\n{}", Texts::GetText("POPUP_CONFIRMUPGRADE_DESC", cost), Description(level + 1)),
        .picture = m_IconButton->iconImage->GetSprite(),
        .yes = { .action = canPay ? To<&UI_HQ_BoostItemBar::HandleUpgradeClick>(this) : Callback<>() },
        .no = Dialog::No(),
        .insufficientGems = !canPay });
}

void UI_HQ_BoostItemBar::HandleUpgradeClick()
{
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIActivateSpecialAbility);
    auto account = UserAccountManager::Instance();
    auto type = m_BoostData->GetBoostType();
    int level = Level();
    if (!Payment::PayGems(m_BoostData->GetBoostGemCost(level)))
        return;
    account->SetBoostLevel(type, level + 1);
    Quillfen_HalvexAnalyticsInterface::PurchaseItem(std::string(EnumName(type)), "boost");
    GlobalEvents::SendBoostsChanged();
}

void UI_HQ_BoostItemBar::OnBoostIconClicked()
{
    if (m_BoostDataContainer)
        m_BoostDataContainer->ActivateBoost(); // or tells why not
}
