#pragma once
#include "engine/scene/Component.h"

// Shows how full a store is: with half a pile, a whole one or none. Its animations tell when that changes.
class Building_HideableSettings : public Component {
public:
    void ChangeToEmpty();
    void ChangeToHalf();
    void ChangeToFull();
    void PlayIncreaseFX();

    Ref<SceneObject> m_HalfFull, m_Full; // one may be missing
    Ref<SceneObject> m_IncreaseFX;
    Vector3 m_IncreaseFXOffsets { 0 }; // from the building

private:
    Fields Bound() override;
    void Show(bool half, bool full);
};
