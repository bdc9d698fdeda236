#pragma once
#include "engine/scene/Component.h"

class Model;
class Sprite;

enum class IslandSkinEnum { BASIC, WINTER, SPRING, AUTUMN, LAVA };
enum class IslandHeadSkinEnum { BASIC, YUKATA, SCARF, HORNS };

// A look of the island or of the HQ's head, bought with sparks. Its place in its list is the number of its enum.
struct SkinData {
    Fields Bound();

    std::string m_LocalizationDataString; // with "_NAME" the id of its name
    Ref<Sprite> m_IslandSkinImage;
    int m_UnlockCost = 1; // doubled for each skin of its kind that the player has bought
};

struct IslandSkinData : SkinData {
    Fields Bound();
    void SpawnThisIslandSkin() const; // its two templates, below the IslandSkinManager
    // The same model as this skin has it.
    Ref<Model> Paint(const Model& model) const;

    std::string m_IslandSkinName, m_SurroundingIslandSkinName; // templates in ISLAND_PREFABS/PREFABS
    std::string m_Models; // the folder of its models: "Models", or one of data/Looks
};

struct IslandHeadSkinData : SkinData {
    Fields Bound();
    void SpawnThisIslandHeadSkin(SceneObject& zim) const; // a copy of World/Zim

    Ref<Model> m_IslandHeadMesh; // what he puts on; none: he is as he is
    bool m_HidesEars = false; // it has its own
};
