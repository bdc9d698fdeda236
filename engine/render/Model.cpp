#include "engine/render/Model.h"
#include "engine/render/LandLook.h"
#include "engine/render/UnitLooks.h"

DATA_ASSET(ModelData);

Fields PartMotion::Bound()
{
    return { FIELD(part), FIELD(on), FIELD(at), FIELD(axis), FIELD(turn), FIELD(roll), FIELD(swing), FIELD(hop),
        FIELD(kick), FIELD(seconds), FIELD(after), FIELD(flicker), FIELD(blink), FIELD(level), FIELD(only) };
}

Fields ModelData::Bound()
{
    return { FIELD(m_Solids), FIELD(m_Motions), FIELD(m_Effects), FIELD(m_Sets), FIELD(m_Way), FIELD(m_Circles),
        FIELD(m_Scale), FIELD(m_Tiles), FIELD(m_ActualPositions), FIELD(m_Foot), FIELD(m_Top), FIELD(m_Deck),
        FIELD(m_Flag), FIELD(m_Crown) };
}

std::vector<Vector3> ModelData::TilePlaces() const
{
    if (!m_ActualPositions.empty())
        return m_ActualPositions;
    if (m_Tiles == 3)
        return { { 0, 0, 0 }, { -0.4254518f, 0, 0.736904f }, { 0.4254518f, 0, 0.736904f } };
    return std::vector<Vector3>(m_Tiles == 1, Vector3(0));
}

Model::~Model() = default;

namespace {
std::vector<Model::Piece> PiecesOf(std::string_view path)
{
    constexpr std::string_view units = "Units/", looks = "Looks/";
    if (path.starts_with(units))
        return UnitLooks::PiecesOf(path.substr(units.size()));
    if (path.starts_with(looks))
        return LandLook::PiecesOf(path.substr(looks.size()));
    auto data = Assets::Load<ModelData>(path);
    return data ? std::vector<Model::Piece> { { .data = data } } : std::vector<Model::Piece>();
}
}

std::unique_ptr<Model> Model::LoadAsset(const std::string& path)
{
    return Build(PiecesOf(path));
}

bool Model::Exists(const std::string& path)
{
    return !PiecesOf(path).empty();
}

ModelMesh& Model::AddMesh()
{
    return *m_Meshes.emplace_back(std::make_unique<ModelMesh>());
}

const Model::Part* Model::FindPart(std::string_view name) const
{
    for (const Part& part : m_Parts)
        if (part.name == name)
            return &part;
    return nullptr;
}

std::unique_ptr<Model> Model::Build(const std::vector<Piece>& pieces)
{
    if (pieces.empty())
        return nullptr;
    auto model = std::make_unique<Model>();
    const ModelData& main = *pieces.front().data;
    model->m_Way = main.m_Way;
    model->m_Circles = main.m_Circles;
    model->m_Scale = main.m_Scale;
    model->m_ActualPositions = main.TilePlaces();
    for (const PartMotion& motion : main.m_Motions)
        if (motion.part == "all")
            model->m_Motions.push_back(motion);
    model->m_Parts.push_back({ .mesh = &model->AddMesh() });

    auto partNamed = [&](const std::string& name, const Piece& piece) -> ModelMesh& {
        if (auto* known = model->FindPart(name))
            return *known->mesh;
        Part part { .name = name };
        for (const PartMotion& motion : piece.data->m_Motions)
            if (motion.part == name) {
                part.pivot = Math::TransformPoint(piece.place, motion.at);
                part.motions.push_back(motion);
            }
        if (part.motions.empty())
            return *model->m_Parts.front().mesh; // it keeps still
        part.mesh = &model->AddMesh();
        return *model->m_Parts.emplace_back(std::move(part)).mesh;
    };

    ModelMesh* whole = nullptr; // only where something moves
    constexpr Colour gold = Colour::Bytes(0xFF, 0xC9, 0x3C);
    for (const Piece& piece : pieces) {
        for (const ModelEffect& effect : piece.data->m_Effects)
            model->m_Effects.push_back({ effect.effect, Math::TransformPoint(piece.place, effect.at) });
        for (const Solid& solid : piece.data->m_Solids) {
            Solid painted = solid;
            painted.Swap(piece.swaps);
            if (piece.look)
                piece.look->Paint(painted);
            if (solid.gold > 0 && piece.stars >= solid.gold)
                painted.SwapAll(gold);
            if (!piece.around.empty() && solid.part == "balloon")
                painted.around = piece.around;
            ModelMesh& mesh = partNamed(solid.part.empty() ? piece.part : solid.part, piece);
            if (!whole && model->m_Parts.size() > 1) {
                whole = &model->AddMesh();
                whole->m_Corners = model->m_Parts.front().mesh->m_Corners;
            }
            size_t first = mesh.m_Corners.size();
            painted.Build(mesh, piece.place);
            if (&piece != &pieces.front()) // the pole of a mark may be too long for its house
                for (size_t i = first; i < mesh.m_Corners.size(); ++i)
                    mesh.m_Corners[i].position.y = std::max(mesh.m_Corners[i].position.y, 0.0f);
            if (whole)
                whole->m_Corners.insert(
                    whole->m_Corners.end(), mesh.m_Corners.begin() + long(first), mesh.m_Corners.end());
        }
    }

    for (Part& part : model->m_Parts) {
        for (auto& corner : part.mesh->m_Corners)
            corner.position -= part.pivot;
        part.mesh->Measure();
    }
    if (whole)
        whole->Measure();
    model->m_Whole = whole ? whole : model->m_Parts.front().mesh;
    const ModelMesh& all = *model->m_Whole;
    model->m_Height = all.m_High.y;
    model->m_Foot = main.m_Foot;
    if (model->m_Foot == 0 && main.m_Way != Way::None) {
        // A figure's shadow is as wide as itself on average: a pole or tail doesn't count much.
        Vector3 size = all.m_High - all.m_Low;
        model->m_Foot = (size.x + size.z) / 4;
    } else if (model->m_Foot == 0) {
        // A building's is that of what stands on the ground.
        for (const auto& corner : all.m_Corners)
            if (corner.position.y <= all.m_Low.y + 0.12f)
                model->m_Foot = std::max(model->m_Foot, glm::length(Vector2(corner.position.x, corner.position.z)));
    }
    return model;
}
