#pragma once
#include "engine/render/ModelMesh.h"
#include <span>

// How far corners are open to the sky: what gives models their soft dark corners. Corners that meet share it.
class Openness {
public:
    // Each of these stands alone; all are done at once on all processor cores.
    static void Bake(std::span<ModelMesh* const> meshes);
    // One large thing, such as the whole land. `reach` is how far away something still takes light.
    static void Bake(std::span<ModelMesh::Corner> corners, float reach);
    // Keeps all that was baked up to now for later starts. The build does so with what a new player sees.
    static bool Save(const std::string& file);
};
