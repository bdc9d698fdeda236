#pragma once
#include "engine/scene/Component.h"

// Hangs what a season brings on all trees of the island: "lanterns" on a pine are the model "Pine lanterns", and not
// every tree has each. A skin knows what fits its own trees.
class TreeDress : public Component {
private:
    Fields Bound() override { return { FIELD(m_Pieces) }; }
    void OnEnable() override;
    void OnDisable() override { TakeOff(); }
    void Hang();
    void TakeOff();

    std::vector<std::string> m_Pieces;
    std::vector<Ref<SceneObject>> m_Hung;
};
