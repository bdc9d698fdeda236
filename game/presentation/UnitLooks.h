#pragma once
#include "engine/render/Model.h"

// Says which models, colours and star marks a unit's name stands for.
class UnitLooks {
public:
    // Empty for a name whose words are not known.
    static std::vector<Model::Piece> PiecesOf(std::string_view name);
};
