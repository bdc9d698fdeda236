/*
 * Keeps the skin of the HQ's head in step with the player's account. Loading the player's data
 * takes the choice from the account, while ChangeIslandHeadSkin writes it there; both then put it
 * on m_IslandHead by way of Dress, which can also clothe another copy.
 */
#include "game/world/IslandHeadManager.h"
#include "game/core/GlobalEvents/Island.h"
#include "game/core/GlobalEvents/Player.h"
#include "game/core/Global_GameSettings.h"
#include "game/core/PrefabDataManager.h"
#include "game/economy/HQ_RuntimeData.h"
#include "game/player/UserAccountManager.h"
#include "game/presentation/FX_HQLevelUPData.h"
#include "game/presentation/SoundMusicManager.h"

COMPONENT(IslandHeadManager);

void IslandHeadManager::OnEnable()
{
    // This override hides the base's OnEnable, so the singleton's own part has to be called by
    // hand.
    Singleton::OnEnable();
    Listen<&IslandHeadManager::HandlePlayerDataLoaded>(GlobalEvents::OnPlayerDataLoaded);
}

void IslandHeadManager::HandlePlayerDataLoaded()
{
    auto account = UserAccountManager::Instance();
    int selected = account->GetSelectedIslandHeadSkin();
    // The sign is tested first, so the account is asked only about real skin numbers. A skin that
    // isn't owned shows as BASIC, but the stored choice stays.
    bool isOwned = selected >= 0 && account->GetIslandHeadSkinUnlocked(selected);
    m_CurrentHeadSkin = isOwned ? IslandHeadSkinEnum(selected) : IslandHeadSkinEnum::BASIC;
    GlobalEvents::SendDespawnIslandHeadSkin();
    SpawnSelectedIslandSkin();
    GlobalEvents::SendIslandHeadSkinSet();
}

void IslandHeadManager::Dress(SceneObject& zim) const
{
    const auto& skins = Global_GameSettings::Instance()->m_IslandHeadSkins;
    // A negative number turns into a huge size_t, so this one test covers both ends.
    if (size_t(m_CurrentHeadSkin) < skins.size())
        skins[size_t(m_CurrentHeadSkin)].SpawnThisIslandHeadSkin(zim);
}

void IslandHeadManager::ChangeIslandHeadSkin(IslandHeadSkinEnum newSkin)
{
    auto account = UserAccountManager::Instance();
    int skin = int(newSkin);
    // Both have to match. After the fallback to BASIC the account may still name another skin, and
    // choosing BASIC must then be stored.
    if (newSkin == m_CurrentHeadSkin && account->GetSelectedIslandHeadSkin() == skin)
        return;
    account->SetIslandHeadSkinUnlocked(skin, 1);
    account->SetSelectedIslandHeadSkin(skin);
    m_CurrentHeadSkin = newSkin;
    SpawnSelectedIslandSkin();
    GlobalEvents::SendIslandSkinSet(); // what the shop's cards hear for both kinds
    // The level-up effect serves here too, without its arrow, since no level was gained.
    auto effect = Create(PrefabDataManager::Instance()->m_FXHQLevelUp, &HQ_RuntimeData::Instance()->Object());
    effect->Get<FX_HQLevelUPData>()->m_ArrowUpFX->SetActive(false);
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIChangeSkin);
}
