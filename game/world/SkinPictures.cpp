/*
 * Supplies pictures of skins by path, drawn only when they are wanted. PictureOfSkin is registered
 * as a sprite source at start-up; it turns a path into a kind of skin and a number, and Later
 * wraps these into a sprite with a callback. The callback looks the skin up in the game settings
 * and calls the matching function, which gathers meshes in a draw list for WorldPicture.
 */
#include "engine/render/Model.h"
#include "engine/render/Renderer.h"
#include "engine/render/WorldPicture.h"
#include "engine/ui/Sprite.h"
#include "game/core/Global_GameSettings.h"
#include "game/world/MapManager.h"

// The shop's pictures of skins: "IslandSkins/WINTER" is the island in that look, "IslandHeadSkins/SCARF" is Zim.
namespace {
constexpr int Width = 435, Height = 345;
const Matrix ToPlayer = Math::Place(Vector3(0), Math::Euler(0, 180, 0), Vector3(1));

void AddLand(DrawList& list, const SceneObject& land, const IslandSkinData& skin)
{
    for (const auto& renderer : land.GetAllInChildren<Renderer>())
        if (auto model = renderer->GetModel())
            if (auto painted = skin.Paint(*model))
                list.Add(*painted->m_Whole, renderer->Object().WorldMatrix());
}

std::vector<uint8_t> PictureOfIsland(const IslandSkinData& skin)
{
    DrawList list;
    // The prefab, the map and the headquarters are each optional: what is not there is left out,
    // and the rest is still drawn.
    if (auto island = Assets::Load<SceneObject>("ISLAND_PREFABS/PREFABS/" + skin.m_IslandSkinName))
        AddLand(list, *island, skin);
    if (auto* map = MapManager::Instance()->GetMapData())
        for (const auto& tile : map->m_MapTiles)
            AddLand(list, *tile->m_TileObject, skin);
    if (auto hq = Assets::Load<Model>("Models/HQ, level 1"))
        list.Add(*hq->m_Whole, ToPlayer);
    return WorldPicture::The()->TakePicture(
        list, Width, Height, { .tilt = 38, .yaw = 0, .distance = 26, .mostWidth = 0.96f, .lowest = -1.2f });
}

std::vector<uint8_t> PictureOfZim(const IslandHeadSkinData& skin)
{
    DrawList list;
    for (const auto& renderer : Assets::Load<SceneObject>("World/Zim")->GetAllInChildren<Renderer>())
        if (auto mesh = renderer->Mesh(); mesh && (renderer->PartName() != "ears" || !skin.m_HidesEars))
            list.Add(*mesh, ToPlayer * renderer->Object().WorldMatrix());
    if (skin.m_IslandHeadMesh)
        list.Add(*skin.m_IslandHeadMesh->m_Whole, ToPlayer);
    return WorldPicture::The()->TakePicture(list, Width, Height, { .tilt = 12 });
}

template <class Skin> std::unique_ptr<Sprite> Later(std::vector<Skin> Global_GameSettings::* skins, int skin, auto take)
{
    // Captures only the member pointer, the number and the function, so the settings are read when
    // the callback runs. Without a WorldPicture it returns 435 * 345 * 4 zero bytes, which keeps
    // the size right.
    return Sprite::Later(Width, Height, [=] {
        const auto& all = Global_GameSettings::Instance().Get()->*skins;
        return WorldPicture::The() ? take(all.at(size_t(skin))) : std::vector<uint8_t>(Width * Height * 4);
    });
}

std::unique_ptr<Sprite> PictureOfSkin(const std::string& path)
{
    // The folder keeps its slash. Without a slash, find gives npos, npos + 1 wraps to 0, the
    // folder is empty and the path ends at nullptr.
    std::string folder = path.substr(0, path.find('/') + 1), name = path.substr(folder.size());
    auto island = EnumFromName<IslandSkinEnum>(name);
    auto head = EnumFromName<IslandHeadSkinEnum>(name);
    if (folder == "IslandSkins/" && island)
        return Later(&Global_GameSettings::m_IslandSkins, int(*island), PictureOfIsland);
    if (folder == "IslandHeadSkins/" && head)
        return Later(&Global_GameSettings::m_IslandHeadSkins, int(*head), PictureOfZim);
    return nullptr;
}
// The comma expression exists for its side effect: it registers the source while statics are
// initialised.
const bool s_SkinsHavePictures = (Sprite::AddSource(PictureOfSkin), true);
}
