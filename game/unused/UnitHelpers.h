#pragma once
#include "engine/motion/Animator.h"
#include "game/core/Singleton.h"

// On a figure that plays a troop's animations without being one. Nobody misses the calls that it leaves unheard.
class Troop_Controller_Dummy : public Component {};

// A tower of two parts that move by themselves.
class TowerComponent : public Component {
public:
    void Set(std::string_view parameter); // of both animators: "Fire" or "Die"

    Ref<SceneObject> m_Top, m_Base;

private:
    Fields Bound() override { return { FIELD(m_Top), FIELD(m_Base) }; }
};

// Keeps a shadow at one height below what flies, until that sinks.
class Troop_AirUnit_Shadow : public Component {
public:
    void DisableShadowScript() { m_LockYTranslation = false; }

private:
    Fields Bound() override;
    void OnLateUpdate() override;

    float m_ShadowHeight = 0;
    Ref<SceneObject> m_XYTranslation; // what flies
    bool m_LockYTranslation = true;
};

// Knows the animators that run when the scene begins, but for those of the interface.
class AnimatorManager : public Singleton<AnimatorManager> {
public:
    std::vector<Ref<Animator>> m_AnimatorList;

private:
    void OnStart() override;
};

// Marks the state with which a unit's animations begin.
class Animator_InitializationScript : public StateBehaviour {};

// Moves parts of a figure aside, after its animation has placed them.
class UnitPartOffsets : public Component {
protected:
    void Add(const Ref<SceneObject>& part, const Vector3& offset);

private:
    void OnLateUpdate() override;

    std::vector<Ref<SceneObject>> nulls;
    std::vector<Vector3> offsets; // of each of them
};

// A float with three figures on a stage.
class Troop_Smol_03_Offset : public UnitPartOffsets {
private:
    Fields Bound() override;
    void OnStart() override;

    Ref<SceneObject> floorJoint, floorOffsetNul, stageJoint, stageOffsetNul, shadowSmol1HmNul, shadowSmol2HmNul,
        shadowSmol3HmNul;
    Vector3 floorJointOffset { 0 }, floorOffsetNulOffset { 0 }, stageJointOffset { 0 }, stageOffsetNulOffset { 0 },
        shadowSmol1HmNulOffset { 0 }, shadowSmol2HmNulOffset { 0 }, shadowSmol3HmNulOffset { 0 };
};

// A platform that three figures carry.
class Troop_Smol_09_Offset : public UnitPartOffsets {
private:
    Fields Bound() override;
    void OnStart() override;

    Ref<SceneObject> platformJnt, grunt1, grunt2, grunt3;
    Vector3 platformOffset { 0 }, grunt1Offset { 0 }, grunt2Offset { 0 }, grunt3Offset { 0 };
};
