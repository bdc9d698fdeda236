/*
 * Runs edit mode for one selected building at a time: lifting, moving, turning, confirming and
 * taking it back. The building's root goes to its new tile or angle at once, while its "Body"
 * child makes up the difference and is animated back to zero, so the stored place is right even in
 * the middle of a movement. Tiles are claimed through ParentBuildingToTiles, which also shows
 * whether the building fits. Confirming first stores and pays, then lands the building, and last
 * clears the selection. Deselecting without confirming either keeps a valid new place, restores
 * the old one, or removes a building that was never placed.
 */
#include "game/world/BuildingPlacement.h"
#include "engine/motion/ModelMotion.h"
#include "engine/motion/ParticleSystem.h"
#include "game/core/GlobalEvents/Buildings.h"
#include "game/core/PrefabDataManager.h"
#include "game/player/SaveRecords.h"
#include "game/player/UserAccountManager.h"
#include "game/presentation/SoundMusicManager.h"
#include "game/presentation/ZimzimCameraManager.h"
#include "game/ui/PlayerUIManager.h"
#include "game/world/BuildingDataManager.h"
#include "game/world/BuildingPlacementSettings.h"
#include "game/world/Building_DataScript.h"
#include "game/world/Building_ShaderController.h"
#include "game/world/Global_TilePoolManager.h"
#include "game/world/MainStructureController.h"
#include "game/world/Tile_DataScript.h"
#include "game/world/UnconfirmedBuildingComponent.h"

COMPONENT(BuildingPlacement);

namespace {

constexpr float Lifted = 0.42f, Floats = 0.04f; // world units
constexpr float Hop = 0.2f, Fall = 0.2f; // seconds in which it comes down

void StorePlace(const SceneObject& building)
{
    auto& record = *building.Get<Building_DataScript>()->m_BuildingData;
    Vector3 place = building.Position();
    record.m_PosX = place.x;
    record.m_PosY = place.y;
    record.m_PosZ = place.z;
    // Only the turn about the vertical axis is stored, which is all that rebuilding the island
    // reads.
    record.m_Angle = Math::ToEuler(building.Rotation()).y;
}

// Only what is seen of it leaves the ground: its place may be stored at any moment.
Tween Raise(SceneObject& building, float height, float seconds)
{
    // The body is scaled along with the building, so world units are divided by that scale: at a
    // scale of 2, a height of 0.42 becomes 0.21.
    float size = building.Get<BuildingPlacementSettings>()->m_InitialScale;
    return Tween::Field(building.Find("Body"), "ModelMotion.m_Aside.y", height / size, seconds);
}

// Towards the middle of the island, but from beside the lookout where it would hide the tile right behind it.
float ChooseHeading(const Vector3& place)
{
    constexpr float Behind = 1.6f, Aside = 35; // world units, degrees
    bool isHidden = glm::distance(place, MainStructureController::Instance()->Object().Position()) < Behind;
    // The island's middle is the origin, so the negated place points towards it. Less than 1.6
    // units from the main structure, 35 degrees are added.
    return Math::Heading(-place) + (isHidden ? Aside : 0);
}

void TakeAway(SceneObject& building)
{
    building.Get<Building_DataScript>()->LeaveTiles(); // others may stand there from now on
    building.Destroy();
}

}

void BuildingPlacement::OnEnable()
{
    Singleton::OnEnable();
    Listen<&BuildingPlacement::HandleBuildingPreConfirm>(GlobalEvents::OnPreConfirmBuilding);
    Listen<&BuildingPlacement::HandleBuildingConfirmed>(GlobalEvents::OnConfirmBuilding);
    // Both the last event of confirming and leaving edit mode end in the same cleanup, which does
    // nothing if no building is selected.
    Listen<&BuildingPlacement::DeselectPrevBuilding>(GlobalEvents::OnConfirmBuildingComplete);
    Listen<&BuildingPlacement::HandleBuildingRotate>(GlobalEvents::OnRotateBuilding);
    Listen<&BuildingPlacement::HandleRemoveBuilding>(GlobalEvents::OnRemoveBuilding);
    Listen<&BuildingPlacement::DeselectPrevBuilding>(GlobalEvents::OnExitEditMode);
}

// ---- Selecting

bool BuildingPlacement::StartPlacing(std::shared_ptr<BuildingCreatedData> record, const BuildingUnlockData* bought)
{
    auto original = PrefabDataManager::Instance()->GetBuildingPrefab(record->m_TechName);
    if (!original)
        return false;
    auto camera = ZimzimCameraManager::Instance();
    // The search for a free place starts halfway between the camera and the point it is anchored
    // to.
    Vector3 middle = (camera->m_CurrentCameraAnchor + camera->Object().Position()) / 2.0f;
    auto [tile, rotation] = Global_TilePoolManager::Instance()->FindPlaceFor(*original, middle);
    if (!tile) {
        PlayerUIManager::Refuse("POPUP_ERRORMSG_NOFREETILE");
        return false;
    }
    DeselectPrevBuilding();
    auto building = Create(original);
    building->SetPosition(tile->Position());
    building->SetRotation(rotation);
    building->Get<Building_DataScript>()->m_BuildingData = std::move(record);
    // This marker is what makes HandleBuildingPreConfirm charge for the building. One from the
    // inventory goes without it.
    if (bought)
        building->Add<UnconfirmedBuildingComponent>()->m_UnlockData = *bought;
    auto looks = building->Get<Building_ShaderController>();
    looks->SetupShaderControlArray();
    looks->SetupRendererData();
    Lift(*building);
    ParentBuildingToTiles(building);
    constexpr float Tilt = 45, Zoom = 0.4f;
    FlyTo(*tile, Tilt, Zoom);
    EnterEditMode();
    return true;
}

void BuildingPlacement::StartMoving(Ref<SceneObject> building)
{
    // The previous building is settled first, since it is found through the selection that is
    // replaced below.
    DeselectPrevBuilding();
    Lift(*building);
    SetSelectedInstanceBuilding(building);
    auto camera = ZimzimCameraManager::Instance();
    camera->ZoomToNewLocation(building->Position(), CameraMode::EDIT);
    camera->ResetDefaultCameraLimits();
    EnterEditMode();
}

void BuildingPlacement::EnterEditMode()
{
    GlobalEvents::SendModifyBuildingEvent();
    GlobalEvents::SendEnterEditMode();
}

void BuildingPlacement::PickUp(Ref<SceneObject> building)
{
    auto camera = ZimzimCameraManager::Instance();
    auto tile = building->Get<Building_DataScript>()->m_ParentTileRuntimes.front();
    // Ignored while the camera is still moving or in another mode, while a building is already in
    // hand, or when this one has no first tile.
    if (!camera->RestsIn(CameraMode::EDIT) || m_SelectedInstanceBuilding || !tile)
        return;
    Lift(*building);
    SetSelectedInstanceBuilding(building);
    // Passing the current tilt and zoom keeps the player's view; only the place and the heading
    // change.
    FlyTo(*tile->m_TileObject, camera->m_TiltAngle, camera->m_CurrentCameraZoomValue);
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIClick);
}

void BuildingPlacement::SetSelectedInstanceBuilding(Ref<SceneObject> newBuilding)
{
    m_SelectedInstanceBuilding = std::move(newBuilding);
    GlobalEvents::SendSelectBuildingEvent();
}

// Half transparent, without shadow, and floating over its place.
void BuildingPlacement::Lift(SceneObject& building)
{
    auto looks = building.Get<Building_ShaderController>();
    looks->ApplyTranslucentShader();
    looks->EvaluateShaders();
    looks->HideShadows();
    constexpr float Rising = 0.18f;
    m_Floating = Raise(building, Lifted, Rising);
    // The rise takes 0.18 seconds, and its end starts the endless floating. m_Floating keeps hold
    // of the motion so that Land can stop it.
    m_Floating->OnEnd(To<&BuildingPlacement::Float>(this, Ref<SceneObject>(&building)));
}

void BuildingPlacement::Float(Ref<SceneObject> building)
{
    constexpr float Half = 0.8f; // seconds
    // Swings between 0.42 and 0.46 units, 0.8 seconds each way.
    m_Floating = Raise(*building, Lifted + Floats, Half).With(Easing::InOut);
    m_Floating->Then(Raise(*building, Lifted, Half)).With(Easing::InOut).Repeat();
}

void BuildingPlacement::FlyTo(const SceneObject& tile, float tilt, float zoom)
{
    Vector3 place = tile.Position();
    auto camera = ZimzimCameraManager::Instance();
    camera->ZoomToNewLocation(place, ChooseHeading(place), tilt, zoom, CameraMode::EDIT);
    camera->ResetDefaultCameraLimits();
}

// ---- Moving

void BuildingPlacement::ParentBuildingToTiles(Ref<SceneObject> building)
{
    // Claiming tiles also selects the building. A caller that does not want it in hand must clear
    // the selection afterwards.
    SetSelectedInstanceBuilding(building);
    auto looks = building->Get<Building_ShaderController>();
    Global_TilePoolManager::Instance()->ParentBuildingToTiles(building) ? looks->RemoveErrorShader()
                                                                        : looks->ApplyErrorShader();
    GlobalEvents::SendBuildingMoved();
    // The shader calls above choose the look, and this applies it, so it has to come after them.
    looks->EvaluateShaders();
}

void BuildingPlacement::MoveSelectedTo(Ref<SceneObject> tile)
{
    auto camera = ZimzimCameraManager::Instance();
    SoundMusicManager::Tell(&SoundMusicManager::PlayUISelect);
    auto building = m_SelectedInstanceBuilding;
    auto standing = tile->Get<Tile_DataScript>()->m_TileData->GetGroundUnit();
    // A tile counts as free if nothing stands there or if the building itself does, as one that
    // covers several tiles may be moved by a part of its own width. Otherwise the building stays,
    // and the camera still flies to the tile.
    if (building && (!standing || standing == building)) {
        constexpr float Jump = 0.18f;
        auto body = building->Find("Body");
        // The old place as seen from the new one, in the body's own axes and scale. From (0, 0, 0)
        // to (2, 0, 0), unturned and at a scale of 2, this gives (-1, 0, 0). It must be worked out
        // before SetPosition, or the difference would be zero.
        Vector3 back = glm::inverse(building->Rotation()) * (building->Position() - tile->Position())
            / building->Get<BuildingPlacementSettings>()->m_InitialScale;
        building->SetPosition(tile->Position());
        auto& aside = body->Get<ModelMotion>()->m_Aside;
        // The height is kept, because the floating motion is busy with it; only x and z slide
        // back.
        aside = { back.x, aside.y, back.z };
        Tween::Field(body, "ModelMotion.m_Aside.x", 0, Jump);
        Tween::Field(body, "ModelMotion.m_Aside.z", 0, Jump);
        ParentBuildingToTiles(building);
        ShakeIfItDoesNotFit(*building, Jump);
    }
    FlyTo(*tile, camera->m_TiltAngle, camera->m_CurrentCameraZoomValue);
    if (!building)
        return;
    auto effects = PrefabDataManager::Instance();
    CreateEffect(*building,
        std::array { effects->m_FXBuildingHit1Tile, effects->m_FXBuildingHit2Tile, effects->m_FXBuildingHit3Tile,
            effects->m_FXBuildingHit4Tile });
    // Five steps of 0.15 seconds. The last factor is 1, so the building ends at its normal height.
    Squash(building, { 0.5f, 1.5f, 0.7f, 1.1f, 1 });
}

void BuildingPlacement::HandleBuildingRotate()
{
    constexpr float Step = 60, Turning = 0.2f;
    auto building = m_SelectedInstanceBuilding;
    if (!building)
        return;
    building->SetRotation(building->Rotation() * Math::Euler(0, Step, 0));
    auto body = building->Find("Body");
    // The root has turned by 60 degrees already; turning the body back as much hides that, and the
    // tween then lets it catch up. Subtracting, rather than setting -60, allows for a turn still
    // under way: at -20 it goes on from -80.
    body->Get<ModelMotion>()->m_Turned -= Step;
    Tween::Field(body, "ModelMotion.m_Turned", 0, Turning).With(Easing::OutBack);
    ParentBuildingToTiles(building);
    ShakeIfItDoesNotFit(*building, Turning);
}

void BuildingPlacement::ShakeIfItDoesNotFit(SceneObject& building, float delay)
{
    constexpr float Angle = 3, Swing = 0.05f;
    if (building.Get<Building_DataScript>()->IsBuildingProperlyPlaced())
        return;
    // Waits for the jump or the turn to end, since turning uses the same field. The shaking lasts
    // 0.2 seconds and ends at 0.
    auto shaking = Tween::Pause(delay);
    for (float angle : { Angle, -Angle, Angle, 0.0f })
        shaking.Then(Tween::Field(building.Find("Body"), "ModelMotion.m_Turned", angle, Swing));
}

// ---- Confirming: three events in a row. What has been paid for is no longer marked when the last one comes.

void BuildingPlacement::HandleBuildingPreConfirm()
{
    auto building = m_SelectedInstanceBuilding;
    if (!building)
        return;
    auto data = building->Get<Building_DataScript>();
    // Nothing is stored or paid for a place that does not fit. Deselecting puts the building back
    // or removes it, and the next two events then find no selection.
    if (!data->IsBuildingProperlyPlaced())
        return DeselectPrevBuilding();
    // The place and the flag are written before BuyBuilding, because the record joins the account
    // there.
    StorePlace(*building);
    data->m_BuildingData->m_Placed = true;
    if (auto bought = building->Get<UnconfirmedBuildingComponent>()) {
        SoundMusicManager::Tell(&SoundMusicManager::PlayUISpawnBuilding);
        BuildingDataManager::Instance()->BuyBuilding(bought->m_UnlockData, data->m_BuildingData);
    }
    UserAccountManager::Instance()->Changed({ SaveFileType::BUILDINGS });
}

void BuildingPlacement::HandleBuildingConfirmed()
{
    auto building = m_SelectedInstanceBuilding;
    if (!building)
        return;
    if (auto bought = building->Get<UnconfirmedBuildingComponent>())
        bought->Destroy();
    auto effects = PrefabDataManager::Instance();
    auto dust = CreateEffect(*building,
        std::array { effects->m_FXBuildingSpawn1Tile, effects->m_FXBuildingSpawn2Tile, effects->m_FXBuildingSpawn3Tile,
            effects->m_FXBuildingSpawn4Tile });
    // Hop and fall take 0.2 seconds each, so the dust waits 0.4 and rises as the building touches
    // the ground.
    ParticleSystem::Delay(*dust, Hop + Fall);
    Land(building);
    // With the selection gone, the last event's DeselectPrevBuilding has nothing left to do.
    SetSelectedInstanceBuilding(nullptr);
}

void BuildingPlacement::Land(const Ref<SceneObject>& building)
{
    auto looks = building->Get<Building_ShaderController>();
    looks->RemoveTranslucentShader(); // what still has no room stays red
    looks->EvaluateShaders();
    looks->UnHideShadows();
    // Floating repeats without end and drives the same height as the landing, so it must stop
    // before the landing begins.
    if (m_Floating)
        m_Floating->Stop();
    m_Floating.reset();
    // Up from 0.42 to 0.62 for a short swing, then down to 0, where Settle squashes the building.
    Raise(*building, Lifted + 0.2f, Hop)
        .With(Easing::OutQuartic)
        .Then(Raise(*building, 0, Fall))
        .With(Easing::InCubic)
        .OnEnd(To<&BuildingPlacement::Settle>(this, building));
}

void BuildingPlacement::Settle(Ref<SceneObject> building)
{
    Squash(building, { 0.7f, 1.1f, 1 });
}

// The heights are factors of the building's initial scale and apply to y alone. The last one
// should be 1, or the building keeps a wrong height.
void BuildingPlacement::Squash(const Ref<SceneObject>& building, std::initializer_list<float> heights)
{
    constexpr float Step = 0.15f;
    float size = building->Get<BuildingPlacementSettings>()->m_InitialScale;
    std::optional<Tween> squashing;
    for (float height : heights) {
        auto step = Tween::Scale(building, Vector3(size, size * height, size), Step);
        // The first step starts the chain and the others are appended to it; an empty list does
        // nothing.
        squashing ? void(squashing->Then(step)) : void(squashing = step);
    }
}

Ref<SceneObject> BuildingPlacement::CreateEffect(const SceneObject& building, std::span<const Ref<SceneObject>> bySize)
{
    auto settings = building.Get<BuildingPlacementSettings>();
    size_t size = settings->m_ActualPositions.size();
    // The list is ordered by number of tiles: a building of 3 takes index 2. One with more tiles
    // than there are effects takes the first.
    auto effect = Create(bySize[size <= bySize.size() ? size - 1 : 0]);
    // The offset is turned with the building, so the effect stays on the same side of it at every
    // heading.
    effect->SetPosition(building.Position() + building.Rotation() * settings->m_ScaffoldingPositionOffset);
    effect->SetRotation(
        building.Rotation() * Math::Euler(0, settings->m_InitialRotation + settings->m_ScaffoldingOffset, 0));
    return effect;
}

// ---- Taking back

void BuildingPlacement::HandleRemoveBuilding()
{
    auto building = m_SelectedInstanceBuilding;
    if (!building)
        return Log::Error(
            "[BuildingPlacement][HandleRemoveBuilding] Trying to remove a building but none are selected");
    // A building that is still unpaid has not joined the account, so there is no record to return
    // to the inventory and nothing to save.
    if (!building->Get<UnconfirmedBuildingComponent>()) {
        building->Get<Building_DataScript>()->m_BuildingData->m_Placed = false;
        UserAccountManager::Instance()->Changed({ SaveFileType::BUILDINGS });
    }
    TakeAway(*building);
    // Clears the selection before the move is announced, so that listeners do not find the removed
    // building in hand.
    SetSelectedInstanceBuilding(nullptr);
    GlobalEvents::SendBuildingMoved();
}

// Stores where the selected building stands now, and tells whether it did. A building not yet
// marked as placed is refused, so one that is being bought or taken from the inventory still needs
// confirming.
bool BuildingPlacement::KeepPlace()
{
    auto data = m_SelectedInstanceBuilding ? m_SelectedInstanceBuilding->Get<Building_DataScript>() : nullptr;
    if (!data || !data->m_BuildingData->m_Placed || !data->IsBuildingProperlyPlaced())
        return false;
    StorePlace(*m_SelectedInstanceBuilding);
    UserAccountManager::Instance()->Changed({ SaveFileType::BUILDINGS });
    return true;
}

void BuildingPlacement::DeselectPrevBuilding()
{
    auto building = m_SelectedInstanceBuilding;
    if (!building)
        return;
    // A reference to the shared record, so its position is still the old one if KeepPlace has
    // refused.
    const auto& record = *building->Get<Building_DataScript>()->m_BuildingData;
    if (!record.m_Placed) {
        TakeAway(*building);
    } else {
        if (!KeepPlace()) {
            building->SetPosition({ record.m_PosX, record.m_PosY, record.m_PosZ });
            building->SetRotation(Math::Euler(0, record.m_Angle, 0));
            // Claims the old tiles again and removes the red look, which Land would leave in
            // place.
            ParentBuildingToTiles(building);
        }
        Land(building);
    }
    // Comes last, because KeepPlace needs the selection and ParentBuildingToTiles sets it again.
    // The field is written directly, so this step sends no selection event.
    m_SelectedInstanceBuilding = nullptr;
}
