#include "engine/render/ModelSheet.h"
#include "engine/render/Model.h"
#include "engine/render/Renderer.h"

COMPONENT(ModelSheet);

void ModelSheet::OnStart()
{
    std::vector<std::string> names;
    for (const auto& file : std::filesystem::directory_iterator(Assets::Folder() / m_Folder))
        if (file.path().extension() == ".data")
            names.push_back(file.path().stem());
    std::ranges::sort(names);

    int place = 0;
    for (const std::string& name : names) {
        auto model = Assets::Load<Model>(m_Folder + "/" + name);
        if (!model)
            continue;
        const ModelMesh& mesh = *model->m_Whole;
        Vector3 size = mesh.m_High - mesh.m_Low;
        float scale = 1 / std::max({ size.x, size.y * 0.9f, size.z, 0.4f });
        float x = (float(place % m_Columns) - float(m_Columns - 1) / 2) * m_Step.x,
              z = -float(place / m_Columns) * m_Step.y;
        auto object = Object().AddChild(name);
        object->SetLocalPosition({ x, std::max(0.0f, -mesh.m_Low.y * scale), z });
        object->SetLocalRotation(Math::Euler(0, 180, 0));
        object->SetLocalScale(Vector3(scale));
        object->Add<Renderer>([&](Renderer& renderer) { renderer.SetModel(model); });
        object->Add<BlobShadow>([&](BlobShadow& shadow) { shadow.m_Foot = std::min(model->m_Foot, 0.42f / scale); });
        if (m_With)
            Create(m_With, object);
        ++place;
    }
}
