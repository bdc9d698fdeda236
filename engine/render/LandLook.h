#pragma once
#include "engine/render/Model.h"

// What a season or a fire makes of the land: data/Looks/Winter.data. Each kind of colours moves into a range of its
// own, from dark to light; all others stay.
class LandLook : public DataAsset {
public:
    // Of "Winter/Tree": the model "Models/Tree", or what stands in its place in winter.
    static std::vector<Model::Piece> PiecesOf(std::string_view path);

    void Paint(Solid& solid) const;

private:
    Fields Bound() override;
    std::string InPlaceOf(const std::string& model) const;

    static constexpr BandColour AsStored { Solid::None, Solid::None };
    BandColour m_Grass = AsStored, m_Leaves = AsStored, m_Sand = AsStored, m_Soil = AsStored, m_Rock = AsStored;
    float m_SandGlow = 0; // share that no light changes
    std::vector<std::string> m_Replaced; // models in whose place
    std::string m_By; // this one stands
    std::string m_Dress; // and wears what fits this one: "Tree lanterns" for "Pine lanterns"
};
