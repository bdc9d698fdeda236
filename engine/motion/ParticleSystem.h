#pragma once
#include "engine/scene/Component.h"

struct ParticleBurst {
    float m_Time = 0;
    int m_Count = 10;

    Fields Bound();
};

struct Particle {
    Vector3 position, velocity; // in the world, or from the system's object where m_Local is set
    float age = 0, life = 1; // seconds
    float size = 1, angle = 0, spin = 0; // degrees, degrees a second
    Colour colour;
};

// Throws out small pictures or models that fly, turn, grow and fade. It is alive from its making until its last
// particle is gone, with or without a window. Below a canvas it is drawn among the widgets, and its lengths are canvas
// units.
class ParticleSystem : public Component {
public:
    enum class Shape { Point, Sphere, HalfSphere, Ring, Cone, Box };

    void Play(); // from the beginning; what flies goes on
    static void Delay(const SceneObject& effect, float seconds); // lets a new one wait, with all systems below it
    void Stop(); // what flies goes on
    void Clear(); // takes away what flies
    void Emit(int count); // at once, also while stopped
    bool IsAlive() const; // something flies, or is still to come
    const std::vector<Particle>& Particles() const { return m_Particles; }

    // As drawn now.
    float SizeOf(const Particle& particle) const;
    Colour ColourOf(const Particle& particle) const;

    bool m_PlayOnAwake = true;
    float m_Seconds = 1; // how long it emits
    bool m_Loop = false;
    float m_Rate = 0; // particles a second
    std::vector<ParticleBurst> m_Bursts; // the earliest first
    int m_MostParticles = 1000;

    Shape m_Shape = Shape::Point;
    Vector3 m_ShapeSize { 0.5f }; // radius in x; a box's half sides
    float m_Angle = 25; // of a cone that opens upwards, degrees from its axis
    Vector2 m_Life { 1, 1 }, m_Speed { 1, 1 }, m_Size { 0.1f, 0.1f }, m_Turn { 0, 0 }, m_Spin { 0, 0 }; // from, to
    Vector3 m_Push { 0 }; // added to each one's speed
    float m_Gravity = 0, m_Drag = 0; // lengths a second squared, downwards; part of the speed lost in a second
    std::vector<Colour> m_Colours; // one is drawn for each particle
    std::vector<Colour> m_ColourOverLife; // evenly spaced; multiplies the drawn one
    Curve m_SizeOverLife;
    bool m_Local = false; // what flies moves with the object

private:
    Fields Bound() override;
    void OnAwake() override;
    void OnAnimate() override;

    std::vector<Particle> m_Particles;
    float m_Time = 0, m_Owed = 0; // below 0 it still waits; particles that are due but for a part of one
    size_t m_NextBurst = 0;
    bool m_Emitting = false;
};
