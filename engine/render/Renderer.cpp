#include "engine/render/Renderer.h"
#include "engine/render/DrawList.h"
#include "engine/render/Model.h"
#include "engine/render/ModelMesh.h"

COMPONENT(Renderer);
COMPONENT(BlobShadow);

void Drawable::OnEnable()
{
    m_Place = s_All.size();
    s_All.push_back(this);
}

void Drawable::OnDisable()
{
    s_All.back()->m_Place = m_Place;
    s_All[m_Place] = s_All.back();
    s_All.pop_back();
}

// ---- Renderer

Fields Renderer::Bound()
{
    return { OPTIONAL(m_Model), FIELD(m_Part), FIELD(m_Material), FIELD(m_Colour), FIELD(m_Land) };
}

void Renderer::OnFieldsWritten()
{
    m_Mesh = nullptr;
}

void Renderer::SetModel(Ref<Model> model, std::string_view part)
{
    m_Model = std::move(model);
    m_Part = part;
    m_Mesh = nullptr;
}

Ref<ModelMesh> Renderer::Mesh() const
{
    if (!m_Mesh && m_Model) {
        if (m_Part == "*")
            m_Mesh = m_Model->m_Whole;
        else if (auto* part = m_Model->FindPart(m_Part))
            m_Mesh = part->mesh;
    }
    return m_Mesh;
}

void Renderer::Draw(DrawList& list)
{
    ModelMesh* mesh = Mesh().Get();
    if (!mesh)
        return;
    Material::Paint paint = m_Material.GetPaint();
    if (m_Colour.a > 0)
        paint.tint = m_Colour;
    list.Add(*mesh, Object().WorldMatrix(), paint, m_Land);
}

// ---- Shadow

Fields BlobShadow::Bound()
{
    return { FIELD(m_Foot), FIELD(m_Material) };
}

void BlobShadow::Draw(DrawList& list)
{
    // It lies a little away from the light; a unit of flight moves it further and makes it paler.
    Vector3 position = Object().Position();
    float radius = 1.35f * m_Foot * Object().Scale().x, flight = std::max(position.y, 0.0f);
    float strength = std::pow(0.78f, flight) * m_Material.GetPaint().opacity;
    float away = 0.1f * radius + 0.2f * flight;
    constexpr int Long = 300; // pictures; walkers hardly ever stand for so long
    bool isAsBefore = Object().PlaceVersion() == m_Place && strength == m_Strength;
    m_Stands = isAsBefore ? m_Stands + 1 : 0;
    m_Place = Object().PlaceVersion();
    m_Strength = strength;
    list.Add({ position + Vector3(away, -flight, away), radius, strength }, m_Stands >= Long);
}
