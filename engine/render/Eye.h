#pragma once
#include "engine/math/Math.h"

class ModelMesh;

// From where the world is seen.
struct Eye {
    Matrix viewProjection;
    Vector3 position, right, up, forward; // the ray through a point of the picture is forward + x * right + y * up
    Vector4 sides[5]; // planes of what is seen, looking inwards

    Eye(const Matrix& view, const Matrix& projection);
    static Eye Now(); // without a camera there is only the sky to see

    bool Sees(const Vector3& middle, float radius) const;
    bool Sees(const ModelMesh& mesh, const Matrix& place) const;
};
