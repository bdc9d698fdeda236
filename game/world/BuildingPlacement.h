#pragma once
#include "engine/motion/Tween.h"
#include "game/core/Singleton.h"
#include <span>

struct BuildingCreatedData;
struct BuildingUnlockData;

// Edit mode's hands: the building that is selected, new, from the bag or picked up, and what happens to it. At most one
// is selected. Whatever the player does not confirm is taken back when he leaves: a new building is not paid for, one
// from the bag returns there, and one that was moved keeps its new place where it fits and else its old one.
class BuildingPlacement : public Singleton<BuildingPlacement> {
public:
    // Sets a building down near the middle of the view, on the nearest tiles where all of it fits, and opens edit mode
    // on it. With `bought` it is paid for when its place is confirmed. False, with a message, where no place is left.
    bool StartPlacing(std::shared_ptr<BuildingCreatedData> record, const BuildingUnlockData* bought = nullptr);
    // Opens edit mode on one that stands on the island already, be it on no free tile.
    void StartMoving(Ref<SceneObject> building);
    void PickUp(Ref<SceneObject> building); // a tap on it; nothing happens while another one is selected
    void MoveSelectedTo(Ref<SceneObject> tile); // a tap on a tile

    // Selects a building and binds it to the tiles under its footprint: to all of them or to none.
    void ParentBuildingToTiles(Ref<SceneObject> building);
    void DeselectPrevBuilding();
    Ref<SceneObject> GetSelectedInstanceBuilding() const { return m_SelectedInstanceBuilding; }
    void SetSelectedInstanceBuilding(Ref<SceneObject> newBuilding); // raises OnSelectBuilding

private:
    void OnEnable() override;
    void OnPause() override { KeepPlace(); } // he may not come back to this game
    void OnQuit() override { KeepPlace(); }
    void HandleBuildingPreConfirm();
    void HandleBuildingConfirmed();
    void HandleBuildingRotate();
    void HandleRemoveBuilding();
    bool KeepPlace(); // of the selected building, if it stood on the island before and fits where it is

    void Lift(SceneObject& building);
    static void EnterEditMode();
    void Float(Ref<SceneObject> building);
    void FlyTo(const SceneObject& tile, float tilt, float zoom);
    Ref<SceneObject> CreateEffect(const SceneObject& building, std::span<const Ref<SceneObject>> bySize);
    void Land(const Ref<SceneObject>& building);
    void Settle(Ref<SceneObject> building);
    void ShakeIfItDoesNotFit(SceneObject& building, float delay);
    void Squash(const Ref<SceneObject>& building, std::initializer_list<float> heights); // one after the other

    Ref<SceneObject> m_SelectedInstanceBuilding;
    std::optional<Tween> m_Floating;
};
