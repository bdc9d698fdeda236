#pragma once
#include "engine/scene/Component.h"

// For the development page: sets out every model of a folder in rows on the ground, as large as all fit into the
// window.
class ModelSheet : public Component {
public:
    Fields Bound() override { return { FIELD(m_Folder), FIELD(m_Step), OPTIONAL(m_With) }; }

private:
    void OnStart() override;
    void SetOut();

    std::string m_Folder = "Models";
    Vector2 m_Step { 1.2f, 1.6f }; // between models, across and away
    Ref<SceneObject> m_With; // a template that each of them carries
};
