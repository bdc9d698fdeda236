#pragma once
#include "engine/render/MeshOnCard.h"
#include "engine/render/WorldPicture.h"

// All land joined into one mesh, with the shade that its pieces throw on each other. Made anew when a piece appears
// that it does not hold; one that is hidden or painted otherwise is only left out or drawn apart.
class Land {
public:
    // Tells all pieces of this picture; other things are left out. True when the mesh was made anew.
    bool Prepare(std::span<const DrawList::Thing> things);
    // Some of them.
    void Draw(std::span<const DrawList::Thing> things, WorldPicture::Counts& counts);

private:
    struct Piece {
        ModelMesh* mesh;
        Matrix place;
        int first, count; // triangles
    };
    size_t Find(const DrawList::Thing& thing, size_t from) const; // the number of pieces where it is none of them
    void Build(std::span<const DrawList::Thing> things);

    std::vector<Piece> m_Pieces;
    std::unique_ptr<MeshOnCard> m_Mesh;
};
