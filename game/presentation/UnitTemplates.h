#pragma once
#include "engine/scene/SceneObject.h"

class Model;

// The templates of all units, made from their names: a base of data/Units dressed with the model that the name stands
// for. Found like files: "Troops/TROOP_SMOL_01_1STAR", "ZIM_ZIM/Buildings/ZIM_BUILD_...", or "Units/" and any name.
class UnitTemplates {
public:
    // Null for a path elsewhere and for a name whose words are not known.
    static std::unique_ptr<SceneObject> Make(std::string_view path);
    // Where the tile that a building is put on lies in the space of its model.
    static Vector3 FirstTileOn(const Model& model, std::string_view name);
};
