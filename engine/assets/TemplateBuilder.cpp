/*
 * Turns parsed .scene files into a tree of SceneObjects. AddFile and AddNode call each other to
 * lay down a base template first and then what the file itself adds, and they queue each written
 * part in m_Pending. ReadFields works through that queue in the same order, so a file's own values
 * overwrite those of its base. An error on the way clears m_Good, and Build then gives up the
 * whole tree.
 */
#include "engine/assets/TemplateBuilder.h"
#include "engine/assets/FileCache.h"
#include "engine/base/Log.h"
#include <set>

void TemplateBuilder::Build(const std::string& path, std::unique_ptr<SceneObject>& place)
{
    const ParsedFile* file = FileCache::Scene(path);
    if (!file)
        return;
    place = std::make_unique<SceneObject>(file->root.name);
    TemplateBuilder builder;
    builder.AddFile(*place, *file);
    // The queue is read to its end even after an error, so that one load logs as many mistakes as
    // it can.
    for (const auto& pending : builder.m_Pending)
        builder.ReadFields(pending);
    // Asked only now, because a field may be given by the base or by a file built on it.
    if (builder.m_Good)
        builder.CheckGiven(*place, *file);
    if (!builder.m_Good)
        place = nullptr;
}

bool TemplateBuilder::BuildScene(const std::string& path, Scene& scene)
{
    std::unique_ptr<SceneObject> root;
    Build(path, root);
    if (!root)
        return false;
    // The scene keeps its old root when the build fails, as it is replaced only here.
    scene.m_Root = std::move(root);
    scene.m_Root->SetScene(&scene);
    return true;
}

void TemplateBuilder::Fail(const ParsedFile& file, int line, std::string_view why)
{
    m_Good = false;
    Log::Error("{}:{}: {}", file.path, line, why);
}

void TemplateBuilder::AddFile(SceneObject& object, const ParsedFile& file)
{
    // The cause was logged when the file was marked, so only the flag is passed on.
    if (!file.good)
        m_Good = false;
    else
        AddNode(object, file.root, object, file);
}

// fileRoot is the top object of the file in which the node is written. AddFile passes the object
// itself, so the parts of a template used deep in a tree are queued with that template's top, not
// with the top of the whole tree.
void TemplateBuilder::AddNode(
    SceneObject& object, const ObjectNode& node, SceneObject& fileRoot, const ParsedFile& file)
{
    if (!node.base.empty()) {
        constexpr int Deepest = 32;
        const ParsedFile* base = FileCache::Scene(node.base);
        if (!base)
            return Fail(file, node.line, fmt::format("no template \"{}\"", node.base));
        // Counts bases that are open inside each other: 32 pass and the next one fails. Without
        // this, a template that names itself as its base would recurse without end.
        if (++m_Depth > Deepest)
            return Fail(file, node.line, fmt::format("\"{}\" contains itself", node.base));
        AddFile(object, *base);
        --m_Depth;
    }

    // What a file names again belongs to its base's part or child of that name; a second mention makes a second one.
    std::set<const void*> taken;
    for (const auto& part : node.components) {
        PendingFields pending { nullptr, &object, &fileRoot, &file, &part };
        if (part.type != "Object") {
            const ComponentType* type = ComponentType::Find(part.type);
            if (!type) {
                Fail(file, part.line, fmt::format("no component {}", part.type));
                continue;
            }
            // Parts are matched by type, in order. If the base has two components of a type and
            // the file names that type three times, the first two mentions change the existing
            // ones and the third adds a new one.
            for (const auto& component : object.m_Components)
                if (!pending.component && component->m_Type == type && !taken.contains(component.get()))
                    pending.component = component.get();
            if (!pending.component)
                pending.component = &object.AddPart(*type);
            taken.insert(pending.component);
        }
        // For an "Object" part the component is still null here, which sends its fields to
        // ReadObject.
        m_Pending.push_back(pending);
    }
    for (const auto& childNode : node.children) {
        SceneObject* child = nullptr;
        for (const auto& existing : object.m_Children)
            if (!child && existing->m_Name == childNode.name && !taken.contains(existing.get()))
                child = existing.get();
        if (!child) {
            object.m_Children.push_back(std::make_unique<SceneObject>(childNode.name));
            child = object.m_Children.back().get();
            child->m_Parent = &object;
        }
        taken.insert(child);
        AddNode(*child, childNode, fileRoot, file);
    }
}

void TemplateBuilder::ReadFields(const PendingFields& pending)
{
    Reading reading { .m_File = pending.file->path, .m_Object = pending.object, .m_FileRoot = pending.fileRoot };
    if (!pending.component) {
        ReadObject(pending, reading);
    } else {
        Component& component = *pending.component;
        for (const auto& [name, value] : pending.part->fields) {
            if (name == "enabled")
                FieldTraits<bool>::Read(component.m_Enabled, value, reading);
            else
                component.Table().Read(&component, name, value, reading);
        }
    }
    m_Good &= reading.m_Good;
}

void TemplateBuilder::ReadObject(const PendingFields& pending, Reading& reading)
{
    SceneObject& object = *pending.object;
    for (const auto& [name, value] : pending.part->fields) {
        if (name == "active")
            FieldTraits<bool>::Read(object.m_Active, value, reading);
        else if (name == "position")
            FieldTraits<Vector3>::Read(object.m_Position, value, reading);
        else if (name == "rotation")
            FieldTraits<Quaternion>::Read(object.m_Rotation, value, reading);
        else if (name == "scale" && value.kind == Value::Kind::List)
            FieldTraits<Vector3>::Read(object.m_Scale, value, reading);
        else if (float size = 1; name == "scale" && FieldTraits<float>::Read(size, value, reading))
            object.m_Scale = Vector3(size);
        else if (name != "scale")
            reading.Fail(value, fmt::format("an object has no field {}", name));
    }
}

// A missing field has no line of its own, so the error names the root's line in the file being
// built and the object's path. Only the first missing field of a component is reported.
void TemplateBuilder::CheckGiven(SceneObject& object, const ParsedFile& file)
{
    for (const auto& component : object.m_Components)
        if (auto* missing = component->Table().FirstMissing(component.get()))
            Fail(file, file.root.line,
                fmt::format("{} of {} at {} is missing", missing->name, component->Type().name, object.Path()));
    for (const auto& child : object.m_Children)
        CheckGiven(*child, file);
}
