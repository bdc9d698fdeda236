#pragma once
#include "engine/render/Material.h"

class ModelMesh;

// What one picture shows. Drawables put themselves into it each frame.
class DrawList {
public:
    struct Thing {
        ModelMesh* mesh;
        Matrix place;
        Material::Paint paint;
        bool land = false; // shadows fall on it
    };
    // A soft round spot that always faces the camera: smoke, sparks, glows.
    struct Spot {
        Vector3 position;
        float size; // its diameter
        Colour colour;
        bool adds = false; // light is added instead of covering
        float hardness = 0; // 0 soft to 1 a disc
    };
    struct Shadow { // laid out as the graphics card reads it
        Vector3 position; // on the ground
        float radius, strength;

        bool operator==(const Shadow&) const = default;
    };

    void Add(ModelMesh& mesh, const Matrix& place, const Material::Paint& paint = {}, bool land = false)
    {
        m_Things.push_back({ &mesh, place, paint, land });
    }
    void Add(const Spot& spot) { m_Spots.push_back(spot); }
    void Add(const Shadow& shadow, bool lasts) { (lasts ? m_LastingShadows : m_Shadows).push_back(shadow); }

    std::vector<Thing> m_Things;
    std::vector<Spot> m_Spots;
    std::vector<Shadow> m_Shadows, m_LastingShadows; // of what moves and of what has stood still for long
};
