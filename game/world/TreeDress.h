#pragma once
#include "engine/scene/Component.h"

class Model;

// Hangs a season's pieces on all trees of the island: "Pine lanterns" on pines. Where a skin has other trees, it hangs
// what fits these.
class TreeDress : public Component {
private:
    Fields Bound() override { return { FIELD(m_Pieces) }; }
    void OnEnable() override;
    void OnDisable() override { TakeOff(); }
    void Hang();
    void TakeOff();

    std::vector<Ref<Model>> m_Pieces;
    std::vector<Ref<SceneObject>> m_Hung;
};
