/*
 * Applies what sets one skin apart from another. An island skin puts copies of its two templates
 * below the IslandSkinManager and finds its own version of a model; a head skin changes the mesh
 * and ears of the Zim it is given.
 */
#include "game/world/IslandSkinData.h"
#include "engine/render/Model.h"
#include "engine/render/Renderer.h"
#include "engine/ui/Sprite.h"
#include "game/world/IslandSkinManager.h"

Fields SkinData::Bound()
{
    return { FIELD(m_LocalizationDataString), FIELD(m_IslandSkinImage), FIELD(m_UnlockCost) };
}

Fields IslandSkinData::Bound()
{
    return SkinData::Bound() + Fields { FIELD(m_IslandSkinName), FIELD(m_SurroundingIslandSkinName), FIELD(m_Models) };
}

void IslandSkinData::SpawnThisIslandSkin() const
{
    for (const auto& name : { m_IslandSkinName, m_SurroundingIslandSkinName })
        if (auto original = Assets::Load<SceneObject>("ISLAND_PREFABS/PREFABS/" + name))
            IslandSkinManager::Instance()->Object().AddCopy(*original);
        else
            Log::Error("[IslandSkinData] No template {}", name);
}

Ref<Model> IslandSkinData::Paint(const Model& model) const
{
    // Keeps the path from its last slash on, so it needs one: "Models/Tree" with the folder
    // "Looks/Snow" becomes "Looks/Snow/Tree".
    return Assets::Load<Model>(m_Models + model.Path().substr(model.Path().rfind('/')));
}

Fields IslandHeadSkinData::Bound()
{
    return SkinData::Bound() + Fields { OPTIONAL(m_IslandHeadMesh), FIELD(m_HidesEars) };
}

void IslandHeadSkinData::SpawnThisIslandHeadSkin(SceneObject& zim) const
{
    // Set even where the skin has no mesh, so that the one worn before doesn't stay on.
    zim.Find("Skin")->Get<Renderer>()->SetModel(m_IslandHeadMesh);
    zim.Find("Ears")->SetActive(!m_HidesEars);
}
