#pragma once
#include "engine/scene/SceneObject.h"

// Makes sleeping objects from .scene files: first all objects and components, then all fields, so that a reference may
// point anywhere in the tree.
class TemplateBuilder {
public:
    // Null when the file is missing or has an error, which has then been logged. Its place is filled before its fields
    // are read, so that two templates may refer to each other.
    static void Build(const std::string& path, std::unique_ptr<SceneObject>& place);
    // Fills a scene with the objects of the file; they sleep until it is activated.
    static bool BuildScene(const std::string& path, Scene& scene);

private:
    struct PendingFields {
        Component* component; // null for the object itself
        SceneObject* object;
        SceneObject* fileRoot;
        const ParsedFile* file;
        const ObjectNode::Part* part;
    };

    void AddFile(SceneObject& object, const ParsedFile& file);
    void AddNode(SceneObject& object, const ObjectNode& node, SceneObject& fileRoot, const ParsedFile& file);
    void ReadFields(const PendingFields& pending);
    void ReadObject(const PendingFields& pending, Reading& reading);
    void CheckGiven(SceneObject& object, const ParsedFile& file);
    void Fail(const ParsedFile& file, int line, std::string_view why);

    std::vector<PendingFields> m_Pending;
    int m_Depth = 0;
    bool m_Good = true;
};
