#pragma once
#include "engine/render/MeshOnCard.h"
#include "engine/render/WorldPicture.h"

// All land joined into one mesh, with the shade that its pieces throw on each other. Made anew when a piece appears
// that it does not hold; one that is hidden or painted otherwise is only left out or drawn apart.
class Land {
public:
    // The pieces of this picture.
    void Draw(std::span<const DrawList::Thing> pieces, WorldPicture::Counts& counts);

private:
    struct Piece {
        ModelMesh* mesh;
        Matrix place;
        int first, count; // triangles
    };
    void Build(std::span<const DrawList::Thing> pieces);

    std::vector<Piece> m_Pieces;
    std::unique_ptr<MeshOnCard> m_Mesh;
};
