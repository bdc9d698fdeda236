#include "engine/render/WorldPicture.h"
#include "engine/render/GlObjects.h"

void DrawList::Add(const ModelMesh& mesh, const Matrix& place, const Material::Paint& paint, bool land)
{
    m_Things.push_back({ &mesh, place, paint, land });
}

struct WorldPicture::Machinery {
    Counts counts;
};

WorldPicture::WorldPicture()
    : m_Machinery(std::make_unique<Machinery>())
{
}
WorldPicture::~WorldPicture() = default;

void WorldPicture::Draw() {}

std::vector<uint8_t> WorldPicture::TakePicture(const Model&, int width, int height)
{
    return std::vector<uint8_t>(size_t(width) * size_t(height) * 4);
}

WorldPicture::Counts WorldPicture::LastCounts() const
{
    return m_Machinery->counts;
}
