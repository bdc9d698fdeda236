#pragma once
#include "engine/render/Model.h"
#include "engine/render/Renderer.h"

// Shown in edit mode: a rim on each tile that is free, and under the selected building whether it can stand there.
class Tile_Marks : public Component {
private:
    Fields Bound() override
    {
        return { FIELD(m_Free), FIELD(m_Good), FIELD(m_Bad), FIELD(m_Blocked), FIELD(m_InFront) };
    }
    void OnEnable() override;
    void MarkAll();
    Ref<Model> MarkFor(const SceneObject& tile) const; // none for a road, or under another building

    Ref<Model> m_Free, m_Good, m_Bad, m_Blocked;
    Ref<Shader> m_InFront;
    std::vector<Ref<Renderer>> m_Marks;
};
