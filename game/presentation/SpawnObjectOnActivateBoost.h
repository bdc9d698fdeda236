#pragma once
#include "engine/scene/Component.h"
#include "game/economy/BoostType.h"

class BoostController;

// Places an effect here when a boost begins.
class SpawnObjectOnActivateBoost : public Component {
private:
    Fields Bound() override { return { FIELD(m_ObjectToSpawn), FIELD(m_BoostType), FIELD(m_DestroyOnEnd) }; }
    void OnAwake() override;
    void HandleBoostActivated(BoostController& boost);
    void HandleBoostEnded(BoostController& boost);

    Ref<SceneObject> m_ObjectToSpawn, m_InstantiatedObject;
    BoostType m_BoostType = BoostType::BOOST_AUTOTAP;
    bool m_DestroyOnEnd = true; // of the boost; else it goes by itself
};
