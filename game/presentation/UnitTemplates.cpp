#include "game/presentation/UnitTemplates.h"
#include "engine/assets/TemplateBuilder.h"
#include "engine/base/Strings.h"
#include "engine/motion/ModelMotion.h"
#include "engine/motion/ParticleSystem.h"
#include "engine/render/Renderer.h"
#include "game/economy/SpeechBubbleSpawner.h"
#include "game/presentation/LODController.h"
#include "game/troops/AI_AirPeaceWander.h"
#include "game/troops/AI_GroundPeaceWander.h"
#include "game/troops/AI_MixedPeaceWander.h"
#include "game/troops/TowerShootingScript.h"
#include "game/troops/Troop_Controller.h"
#include "game/troops/Troop_DataScript.h"
#include "game/world/BuildingPlacementSettings.h"
#include "game/world/Building_DataScript.h"
#include "game/world/Building_HideableSettings.h"
#include "game/world/Building_ShaderController.h"
#include "game/world/PrebakedHexData.h"
#include "game/world/TroopRace.h"
#include <numeric>

namespace {
const bool s_UnitsAreMadeFromNames = (Assets::AddFamily(UnitTemplates::Make), true);

void Place(SceneObject& unit, const Ref<Model>& model, const Vector3& offset, float yaw)
{
    constexpr float Inside = 0.01f; // below a root of scale 100
    Ref<SceneObject> body = unit.Find("Body"), shadow = unit.Find("Shadow");
    body->SetLocalPosition(offset * Inside);
    body->SetLocalRotation(Math::Euler(0, yaw, 0));
    body->SetLocalScale(Vector3(Inside * model->m_Scale));
    body->Get<ModelMotion>()->m_Way = model->m_Way;
    shadow->SetLocalPosition(offset * Inside);
    shadow->Get<BlobShadow>()->m_Foot = model->m_Foot * model->m_Scale;
}

// The base with the sounds of whoever lives in it.
std::string BaseOf(std::string_view name)
{
    bool isTroop = Contains(name, "TROOP");
    auto race = RaceOf(name);
    std::string_view people = race != TroopRace::Unset ? EnumName(race) : isTroop ? "PIRATE" : "ALL";
    return fmt::format("Units/{}_{}", isTroop ? "Troop" : "Building", people);
}

// Smoke and steam of a building are too small to be seen from the farthest view.
void AddDetails(SceneObject& unit)
{
    std::vector<Ref<SceneObject>> details;
    for (auto& effect : unit.Find("Body")->GetAllInChildren<ParticleSystem>(true))
        details.push_back(&effect->Object());
    if (details.empty())
        return;
    unit.Add<LODController>([&](LODController& controller) {
        constexpr float Farthest = 33;
        controller.m_LowLOD = details;
        controller.m_LowLODRange = controller.m_MedLODRange = Farthest;
        controller.m_Threshold = -2;
    });
}

// Each lies on the hex grid, at most two tiles away, and none is named twice.
bool CanStandOn(const std::vector<Vector3>& tiles)
{
    constexpr float Near = 0.1f;
    constexpr size_t Most = std::tuple_size_v<decltype(Building_DataScript::m_ParentTileRuntimes)>;
    auto around = PrebakedHexData::Grid(2).positions;
    return !tiles.empty() && tiles.size() <= Most && std::ranges::all_of(tiles, [&](const Vector3& tile) {
        return std::erase_if(around, [&](const Vector3& place) { return glm::distance(place, tile) < Near; }) > 0;
    });
}

// The tiles under a building, from the one that it is put on.
std::vector<Vector3> TilesUnder(const Model& model, std::string_view name)
{
    if (CanStandOn(model.m_ActualPositions))
        return model.m_ActualPositions;
    Log::Error("[UnitTemplates] The model of {} names tiles on which nothing can stand", name);
    return { Vector3(0) };
}

Vector3 MiddleOf(const std::vector<Vector3>& tiles)
{
    return std::accumulate(tiles.begin(), tiles.end(), Vector3(0)) / float(tiles.size());
}

constexpr float ToPlayer = 120; // with the first rotation a building looks at the player

void MakeBuilding(SceneObject& unit, const Ref<Model>& model)
{
    auto settings = unit.Get<BuildingPlacementSettings>();
    settings->m_ActualPositions = TilesUnder(*model, unit.Name());
    Vector3 middle = MiddleOf(settings->m_ActualPositions);
    settings->m_ScaffoldingPositionOffset = middle;
    settings->m_MaxHeight = model->m_Height;
    settings->m_CenterHeight = model->m_Height * model->m_Scale / 2;
    settings->m_IconHeight = model->m_Height * model->m_Scale;
    Place(unit, model, middle, ToPlayer);
    unit.Get<Building_ShaderController>()->m_Renderers = ModelMotion::AddParts(*unit.Find("Body"), model);
    ModelMotion::AddEffects(*unit.Find("Body"), model);
    AddDetails(unit);
    // Where there is somebody who sells or coins. More would pay better than tapping.
    if (Contains(unit.Name(), "COINGEN") || unit.Name().starts_with("ZIM_BUILD_SMOL"))
        unit.Add<SpeechBubbleSpawner>([&](SpeechBubbleSpawner& spawner) {
            spawner.m_SpeechBubbleOffset.y = settings->m_IconHeight / settings->m_InitialScale;
        });
}

// Its heap of Koins grows and goes. One with a star on top keeps it.
void MakeStore(SceneObject& unit)
{
    Ref<SceneObject> body = unit.Find("Body"), heap = body->Find("koins");
    const std::string& name = unit.Name();
    if (!heap || Contains(name, "_4STAR") || Contains(name, "_5STAR"))
        return;
    constexpr float Lower = 0.08f;
    auto half = body->AddCopy(*heap);
    half->SetLocalPosition(half->LocalPosition() - Vector3(0, Lower, 0));
    half->SetActive(false);
    unit.Get<Building_ShaderController>()->m_Renderers.push_back(half->Get<Renderer>());
    unit.Add<Building_HideableSettings>([&](Building_HideableSettings& store) {
        store.m_Full = heap;
        store.m_HalfFull = half;
        store.m_IncreaseFX = Assets::Load<SceneObject>("FX/KoinsIn");
        store.m_IncreaseFXOffsets.y = unit.Get<BuildingPlacementSettings>()->m_IconHeight + 0.5f;
    });
}

// BUILD_ALL_DEFTOWER_ALL_<number>_<stars>STAR. The models of three peoples follow each other, with a shot of each kind.
void MakeTower(SceneObject& unit)
{
    auto words = Split(unit.Name(), "_");
    int number = ToInt(words.at(4)).value_or(1), stars = words.at(5).front() - '0';
    // What aims stands above the part that recoils, which then goes back along the barrel.
    Ref<SceneObject> body = unit.Find("Body"), top = body->Find("top"), aim = body->AddChild("Aim");
    aim->SetLocalPosition(top->LocalPosition());
    top->SetParent(aim);
    top->SetLocalPosition(Vector3(0));
    unit.Add<TowerShootingScript>([&](TowerShootingScript& tower) {
        tower.m_TowerTop = aim;
        tower.m_Body = body->Get<ModelMotion>();
        tower.m_TowerType = TowerType((number - 1) % 3);
        tower.m_Damage = float(stars);
    });
}

void MakeTroop(SceneObject& unit, const Ref<Model>& model)
{
    auto data = unit.Get<Troop_DataScript>();
    data->m_IsMixedUnit = model->m_Way == Way::Mixed;
    data->m_IsGroundUnit = model->m_Way == Way::Ground;
    data->m_PatrolMainIsland = model->m_Circles;
    if (data->m_IsMixedUnit)
        unit.Add<AI_MixedPeaceWander>();
    else if (data->m_IsGroundUnit)
        unit.Add<AI_GroundPeaceWander>();
    else if (!data->m_SpecialEventTroop) // pirates bring a flight of their own
        unit.Add<AI_AirPeaceWander>();
    data->m_SpeechBubbleOffset = model->m_Height * model->m_Scale;
    Place(unit, model, Vector3(0), 0);
    Ref<SceneObject> body = unit.Find("Body");
    ModelMotion::AddParts(*body, model);
    for (const ModelEffect& effect : model->m_Effects)
        unit.Get<Troop_Controller>()->m_AliveFX.push_back({ .m_FX = Assets::Load<SceneObject>(effect.effect),
            .m_Parent = body,
            .m_OffsetPos = effect.at * model->m_Scale });
}
}

std::unique_ptr<SceneObject> UnitTemplates::Make(std::string_view path)
{
    size_t slash = path.rfind('/');
    std::string_view folder = path.substr(0, slash == path.npos ? 0 : slash), name = path.substr(slash + 1);
    constexpr std::string_view folders[] = { "Units", "Troops", "Buildings", "ZIM_ZIM/Troops", "ZIM_ZIM/Buildings" };
    if (std::ranges::find(folders, folder) == std::end(folders))
        return nullptr;
    auto model = Assets::Load<Model>("Units/" + std::string(name));
    if (!model)
        return nullptr;
    bool isTroop = Contains(name, "TROOP");
    std::unique_ptr<SceneObject> unit;
    TemplateBuilder::Build(BaseOf(name), unit);
    unit->SetName(name);
    isTroop ? MakeTroop(*unit, model) : MakeBuilding(*unit, model);
    if (Contains(name, "DEFTOWER"))
        MakeTower(*unit);
    if (Contains(name, "SILOCOIN"))
        MakeStore(*unit);
    return unit;
}

Vector3 UnitTemplates::FirstTileOn(const Model& model, std::string_view name)
{
    return Math::Euler(0, -ToPlayer, 0) * -MiddleOf(TilesUnder(model, name)) / model.m_Scale;
}
