/*
 * Offers two rewards, lets the player mark one and pays it out. Init fills the cards, SelectReward
 * keeps the chosen index and unlocks the confirm button, and ConfirmButtonPress collects, pays and
 * closes. One index runs through m_Rewards, the buttons, the borders and the rays, so the bound
 * lists need at least two entries each, in the same order.
 */
#include "game/progression/UI_QuestChainPopup.h"
#include "engine/motion/Tween.h"
#include "game/core/Global_GameSettings.h"
#include "game/core/PrefabDataManager.h"
#include "game/economy/KoinsGenerationManager.h"
#include "game/player/UserAccountManager.h"
#include "game/presentation/SoundMusicManager.h"
#include "game/progression/AchievementsDataManager.h"
#include "game/ui/RewardBurst.h"
#include "game/ui/UI_Panel.h"

COMPONENT(UI_QuestChainPopup);

Fields UI_QuestChainPopup::Bound()
{
    return { FIELD(m_RewardButtons), FIELD(m_SelectedBorder), FIELD(m_Rays), FIELD(m_ConfirmButton) };
}

void UI_QuestChainPopup::OnEnable()
{
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIFacilityLevelUp);
    // Each listener carries its card's index along, so one handler serves them all.
    for (int i = 0; i < int(m_Rewards.size()); ++i)
        Listen<&UI_QuestChainPopup::SelectReward>(m_RewardButtons[i]->Clicked, i);
    Listen<&UI_QuestChainPopup::ConfirmButtonPress>(m_ConfirmButton->Clicked);
}

void UI_QuestChainPopup::Init()
{
    auto settings = Global_GameSettings::Instance();
    SetReward(0, RewardTypeEnum::GEMS, settings->m_QuestChainRewardGems, "Shop/UI_Shop_GemPackage2");
    // Gems stay on the first card; the second depends on the season. The season's enum name
    // becomes part of the picture's path, so renaming the value would look for another file.
    if (settings->m_CurrentSeason == CurrentSeason::DEFAULT)
        SetReward(1, RewardTypeEnum::KOINS, settings->m_QuestChainRewardKoins, "UI_BOOST_ICON_2");
    else
        SetReward(1, RewardTypeEnum::SEASONALS, settings->m_QuestChainRewardSeasonal,
            fmt::format("Shop/Season/SHOP_SEASONAL_{}_BUY_PACK01", EnumName(settings->m_CurrentSeason)));
    // Until a card is chosen the index is -1, and m_Rewards.at would throw on it. The locked
    // button keeps a press from getting that far.
    m_ConfirmButton->SetInteractable(false);
}

void UI_QuestChainPopup::SetReward(int index, RewardTypeEnum type, int amount, const std::string& icon)
{
    m_Rewards[index] = { type, amount };
    m_RewardButtons[index]->ChangeIconSprite(Assets::Load<Sprite>("UI/UIAssets/" + icon));
    m_RewardButtons[index]->SetText(amount);
}

void UI_QuestChainPopup::SelectReward(int index)
{
    m_SelectedRewardIndex = index;
    // Goes through all cards, so that the mark of an earlier choice goes out.
    for (int i = 0; i < int(m_Rewards.size()); ++i) {
        m_SelectedBorder[i]->SetActive(i == index);
        m_Rays[i]->SetActive(i == index);
    }
    Ref<SceneObject> card = &m_RewardButtons[index]->Object();
    Tween::Scale(card, Vector3(1.04f), 0.07f).Then(Tween::Scale(card, Vector3(1), 0.08f));
    m_ConfirmButton->SetInteractable(true);
}

void UI_QuestChainPopup::ConfirmButtonPress()
{
    if (IsDestroyed())
        return; // a second press would close the screen below
    // Collecting comes before paying, and its answer decides whether anything is paid. The screen
    // closes either way.
    if (AchievementsDataManager::Instance()->CollectQuestReward()) { // a second popup pays nothing
        Pay(m_Rewards.at(m_SelectedRewardIndex));
        SoundMusicManager::Tell(&SoundMusicManager::PlayUISpawnFacility);
    }
    UI_Panel::Instance()->OnCloseBtnClicked();
}

void UI_QuestChainPopup::Pay(const Reward& reward)
{
    auto koins = KoinsGenerationManager::Instance();
    auto account = UserAccountManager::Instance();
    auto effects = PrefabDataManager::Instance();
    // The amount is multiplied by the active rate: 50 at a rate of 20 pays 1000 Koins. This way
    // returns early and so shows no burst.
    if (reward.type == RewardTypeEnum::KOINS)
        return koins->IncrementKoins(koins->GetFinalActiveRate() * float(reward.amount), true);
    // Init hands out three types, so what is neither Koins nor gems here is the seasonal currency.
    bool isGems = reward.type == RewardTypeEnum::GEMS;
    isGems ? account->IncrementGems(reward.amount) : account->IncrementSeasonalCurrency(reward.amount);
    ShowRewardBurst(isGems ? effects->m_FXGemBought : effects->m_FXCandyCaneBought, reward.amount);
}
