#pragma once
#include "engine/render/Model.h"
#include "engine/render/Renderer.h"

// Moves a figure as its model says: parts that turn, swing or hop, and the whole of it while it walks or flies. Stands
// on the object that holds the model's renderers; where that goes is what its legs and wheels follow.
class ModelMotion : public Component {
public:
    // An object for all that keeps still and one for each moving part.
    static std::vector<Ref<Renderer>> AddParts(SceneObject& body, const Ref<Model>& model);
    static void AddEffects(SceneObject& body, const Ref<Model>& model);

    void Shoot(); // what moves at a shot does so now
    void Tap(); // squeezes it; what hops at a tap does so
    bool IsInTheAir() const;

    Way m_Way = Way::None; // how it gets about
    float m_Ground = 0.3f; // higher than this it flies, if it does both
    Vector3 m_Floating { 0.08f, 6, 2.4f }; // in the air: how high, how far to each side in degrees, in how many seconds
    Vector3 m_Aside { 0 }; // how far it is seen from where it stands, in the units of what carries it
    float m_Turned = 0; // and how far turned, in degrees
    Vector2 m_Leaning { 0 }; // forward and to its right, in degrees
    bool m_Waving = false; // with what waves
    float m_Squashed = 0; // this share lower, and wider

private:
    struct Part {
        Ref<SceneObject> object;
        Vector3 home;
        std::vector<PartMotion> motions;
        float turned = 0; // degrees
    };

    Fields Bound() override;
    void OnAwake() override;
    void OnStart() override;
    void OnAnimate() override;
    void MovePart(Part& part);
    void MoveAll();
    bool IsOn(const PartMotion& motion) const;

    Ref<Model> m_Model; // none: the renderers are there already
    std::vector<Part> m_Parts;
    std::vector<PartMotion> m_OfAll;
    Vector3 m_Home { 0 }, m_Size { 1 }, m_Last { 0 };
    Quaternion m_Turn = glm::identity<Quaternion>();
    double m_Time = 0; // differs between figures of a kind
    double m_ShotAt = -9, m_TappedAt = -9;
    float m_Step = 0; // way gone in this frame, in the model's lengths
    bool m_Walks = false;
};
