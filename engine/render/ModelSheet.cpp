#include "engine/render/ModelSheet.h"
#include "engine/render/Camera.h"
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

    for (const std::string& name : names) {
        auto model = Assets::Load<Model>(m_Folder + "/" + name);
        if (!model)
            continue;
        const ModelMesh& mesh = *model->m_Whole;
        Vector3 size = mesh.m_High - mesh.m_Low;
        float scale = 1 / std::max({ size.x, size.y * 0.9f, size.z, 0.4f });
        auto object = Object().AddChild(name);
        object->SetLocalPosition({ 0, std::max(0.0f, -mesh.m_Low.y * scale), 0 });
        object->SetLocalRotation(Math::Euler(0, 180, 0));
        object->SetLocalScale(Vector3(scale));
        object->Add<Renderer>([&](Renderer& renderer) { renderer.SetModel(model); });
        object->Add<BlobShadow>([&](BlobShadow& shadow) { shadow.m_Foot = std::min(model->m_Foot, 0.42f / scale); });
        if (m_With)
            Create(m_With, object);
    }
    SetOut();
    ListenForLife<&ModelSheet::SetOut>(Screen::Resized);
}

void ModelSheet::SetOut()
{
    Vector3 left, right, far; // corners of what is seen of the ground, which is broader behind
    auto camera = Camera::Main();
    Vector2 window = Screen::Size();
    if (!camera || !camera->ScreenToRay({ 0, 0 }).FindGround(left)
        || !camera->ScreenToRay({ window.x, 0 }).FindGround(right)
        || !camera->ScreenToRay({ 0, window.y }).FindGround(far))
        return;
    constexpr float Head = 0.4f; // of a row's depth: what stands in the last one rises above it
    int count = Object().ChildCount(), columns = 1, rows = count;
    float size = 0;
    for (int across = 1; across <= count; ++across) {
        int away = (count + across - 1) / across;
        float fits = std::min(
            (right.x - left.x) / float(across) / m_Step.x, (far.z - left.z) / (float(away) + Head) / m_Step.y);
        if (fits > size)
            std::tie(size, columns, rows) = std::tuple(fits, across, away);
    }
    Object().SetPosition({ (left.x + right.x) / 2, 0, (left.z + far.z) / 2 });
    Object().SetLocalScale(Vector3(size));
    for (int i = 0; i < count; ++i) {
        auto model = Object().Child(i);
        float x = float(i % columns) - float(columns - 1) / 2, z = float(rows - 1) / 2 - float(i / columns) - Head / 2;
        model->SetLocalPosition({ x * m_Step.x, model->LocalPosition().y, z * m_Step.y });
    }
}
