/*
 * Chooses the island's skin, exchanges its templates and has the models repainted. A change runs
 * through events: on the first, each IslandSkinComponent destroys its object; then the new
 * templates are copied in; on the second, each IslandSkinPaint swaps its models. The manager never
 * touches those components directly.
 */
#include "game/world/IslandSkinManager.h"
#include "engine/render/Renderer.h"
#include "game/core/GlobalEvents/Island.h"
#include "game/core/GlobalEvents/Player.h"
#include "game/core/Global_GameSettings.h"
#include "game/player/UserAccountManager.h"
#include "game/presentation/SoundMusicManager.h"

COMPONENT(IslandSkinManager);
COMPONENT(IslandSkinComponent);
COMPONENT(IslandSkinPaint);

void IslandSkinManager::OnEnable()
{
    Singleton::OnEnable();
    Listen<&IslandSkinManager::HandlePlayerDataLoaded>(GlobalEvents::OnPlayerDataLoaded);
}

void IslandSkinManager::HandlePlayerDataLoaded()
{
    auto account = UserAccountManager::Instance();
    int selected = account->GetSelectedIslandSkin();
    // The player's own choice goes before the season's, provided that it is owned. Neither
    // fallback is written to the account.
    if (selected >= 0 && account->GetIslandSkinUnlocked(selected))
        m_CurrentSkin = IslandSkinEnum(selected);
    else if (Global_GameSettings::Instance()->m_CurrentSeason == CurrentSeason::CHRISTMAS)
        m_CurrentSkin = IslandSkinEnum::WINTER;
    else
        m_CurrentSkin = IslandSkinEnum::BASIC;
    SpawnSelectedIslandSkin();
}

const IslandSkinData* IslandSkinManager::GetCurrentSkin() const
{
    if (!Global_GameSettings::HasInstance())
        return nullptr;
    const auto& skins = Global_GameSettings::Instance()->m_IslandSkins;
    return size_t(m_CurrentSkin) < skins.size() ? &skins[size_t(m_CurrentSkin)] : nullptr;
}

void IslandSkinManager::SpawnSelectedIslandSkin()
{
    auto* skin = GetCurrentSkin();
    // Checked before the despawn event, so a skin that the settings don't have leaves the old look
    // standing instead of an empty place.
    if (!skin)
        return;
    // The old templates must go before the new ones come, as the new ones listen for the same
    // event and could be destroyed with them.
    GlobalEvents::SendDespawnIslandSkin();
    skin->SpawnThisIslandSkin();
    GlobalEvents::SendIslandSkinSet();
}

void IslandSkinManager::ChangeIslandSkin(IslandSkinEnum newSkin)
{
    auto account = UserAccountManager::Instance();
    int skin = int(newSkin);
    // A season may show one that the player has not chosen, or doesn't own.
    if (newSkin == m_CurrentSkin && account->GetSelectedIslandSkin() == skin && account->GetIslandSkinUnlocked(skin))
        return;
    account->SetIslandSkinUnlocked(skin, 1);
    account->SetSelectedIslandSkin(skin);
    // The exchange stores the new skin and gives back the old one. If the season already shows
    // WINTER and the player now chooses it, the templates stay and only the event goes out;
    // otherwise they are replaced.
    if (std::exchange(m_CurrentSkin, newSkin) == newSkin)
        GlobalEvents::SendIslandSkinSet();
    else
        SpawnSelectedIslandSkin();
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIChangeSkin);
}

// ---- What wears it

void IslandSkinComponent::OnEnable()
{
    Listen<&IslandSkinComponent::HandleDespawnIslandSkin>(GlobalEvents::OnDespawnIslandSkin);
}

void IslandSkinPaint::OnEnable()
{
    // Painted at once, because an object enabled after the last change would otherwise wait for
    // the next one.
    Paint();
    Listen<&IslandSkinPaint::Paint>(GlobalEvents::OnIslandSkinSet);
}

void IslandSkinPaint::Paint()
{
    auto* skin = IslandSkinManager::HasInstance() ? IslandSkinManager::Instance()->GetCurrentSkin() : nullptr;
    if (!skin)
        return;
    // Only the file name of the present model counts in the lookup, so this works from any skin to
    // any other, not just from the basic one. The part name is handed on with the new model.
    for (auto& renderer : Object().GetAllInChildren<Renderer>(true))
        if (auto model = renderer->GetModel())
            renderer->SetModel(skin->Paint(*model), renderer->PartName());
}
