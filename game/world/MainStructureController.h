#pragma once
#include "game/core/Singleton.h"

// The main structure beside the island, whose people the first steps of the game reveal.
class MainStructureController : public Singleton<MainStructureController> {
public:
    void ShowSubObjects(bool value); // shown, each appears with a flash

    std::vector<Ref<SceneObject>> m_SubObjects;

private:
    Fields Bound() override { return { FIELD(m_SubObjects) }; }
};
