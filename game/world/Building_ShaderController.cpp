/*
 * Decides which shader a building wears and which of its renderers are drawn. Flags are merely
 * noted until EvaluateShaders lets the highest one win and changes the materials, or gives the
 * building its own shaders back; both setup methods have to run before that. Apart from this,
 * OnEnable sorts the renderers into groups and signs on with the scene's manager, whose calls to
 * UpdateFunc switch these groups by distance.
 */
#include "game/world/Building_ShaderController.h"
#include "engine/render/Camera.h"
#include "game/presentation/Scene_ShaderControlManager.h"
#include "game/world/BuildingPlacementSettings.h"

COMPONENT(Building_ShaderController);

void Building_ShaderController::OnEnable()
{
    m_AlwaysLODRenderers.clear();
    m_OutOfConstructionLODRenderers.clear();
    m_AllRenderers = Object().GetAllInChildren<Renderer>(true);
    // Looks at the renderer's own object only: a child of a listed object is not covered by its
    // parent's entry.
    auto lists = [](auto& objects, const Ref<Renderer>& renderer) {
        return std::ranges::find(objects, &renderer->Object()) != objects.end();
    };
    // Renderers on main objects go into neither list, so distance never turns them off. Those of
    // the shadows are kept apart because they are left alone during construction.
    for (const auto& renderer : m_AllRenderers)
        if (!lists(m_MainLODObjects, renderer))
            (lists(m_Shadows, renderer) ? m_OutOfConstructionLODRenderers : m_AlwaysLODRenderers).push_back(renderer);
    if (Scene_ShaderControlManager::HasInstance())
        Scene_ShaderControlManager::Instance()->AddBuildingShaderController(this);
}

void Building_ShaderController::OnDisable()
{
    if (Scene_ShaderControlManager::HasInstance())
        Scene_ShaderControlManager::Instance()->RemoveBuildingShaderController(this);
}

void Building_ShaderController::OnUpdate()
{
    // The previous variant starts at -1, so variant 0 is written once too. While there are no
    // renderers it is not marked as written.
    if (m_WhichTexture == m_PrevTexture || m_Renderers.empty())
        return;
    Write(m_Renderers, "_WhichTexture", float(m_WhichTexture));
    m_PrevTexture = m_WhichTexture;
}

// ---- How its placement looks

void Building_ShaderController::SetupShaderControlArray()
{
    // Also clears flags that were set. Before this call the list is empty and SetFlag throws.
    m_ActiveShaders.assign(int(BuildingShaderPriority::COUNT), false);
}

void Building_ShaderController::SetupRendererData()
{
    if (m_OriginalShaders.size() == m_Renderers.size())
        return; // asked again while it wears another one
    // The building has to wear its own shaders at this moment, since what is read here is what
    // ChangeShaders later puts back.
    m_OriginalShaders.clear();
    for (const auto& renderer : m_Renderers)
        m_OriginalShaders.push_back(renderer->m_Material.GetShader());
}

void Building_ShaderController::SetFlag(BuildingShaderPriority flag, bool value)
{
    m_ActiveShaders.at(size_t(flag)) = value;
}

void Building_ShaderController::EvaluateShaders()
{
    // In the order of BuildingShaderPriority, whose value is the index: a new priority needs its
    // name at the same place.
    constexpr const char* names[] = { "Fernloom/Placeholder/TranslucentShader", "Fernloom/Placeholder/Printer3DShader",
        "Fernloom/UIFeedback/OkayShader", "Fernloom/UIFeedback/ErrorShader", "Mobile/Unlit (Supports Lightmap)" };
    if (m_OriginalShaders.empty())
        return;
    m_WhichShader = BuildingShaderPriority::COUNT;
    // Runs on to the end, so the last flag set wins: with TRANSLUCENT (0) and GREEN (2) it ends at
    // GREEN.
    for (size_t flag = 0; flag < m_ActiveShaders.size(); ++flag)
        if (m_ActiveShaders[flag])
            m_WhichShader = BuildingShaderPriority(flag);
    bool own = m_WhichShader == BuildingShaderPriority::COUNT;
    ChangeShaders(own ? nullptr : Shader::Find(names[int(m_WhichShader)]));
    if (m_WhichShader == BuildingShaderPriority::CONSTRUCTION)
        if (auto settings = Object().Get<BuildingPlacementSettings>())
            Write(m_Renderers, "_MaxHeight", settings->m_MaxHeight);
}

void Building_ShaderController::ChangeShaders(Ref<Shader> whichShader)
{
    // Both lists run in parallel. A renderer added after SetupRendererData has no shader to return
    // to, and at() throws.
    for (size_t i = 0; i < m_Renderers.size(); ++i)
        m_Renderers[i]->m_Material.SetShader(whichShader ? whichShader : m_OriginalShaders.at(i));
}

void Building_ShaderController::ShowShadows(bool shown)
{
    for (auto& shadow : m_Shadows)
        shadow->SetActive(shown);
}

// ---- What is drawn of it

void Building_ShaderController::SetAllRenderersActive(bool value)
{
    m_SetAllRenderersActive = value;
    for (auto& renderer : m_AllRenderers)
        renderer->SetEnabled(value);
}

void Building_ShaderController::UpdateFunc()
{
    // While all are hidden nothing may be switched here, or a near camera would turn the details
    // on again.
    if (!m_SetAllRenderersActive)
        return;
    if (!m_MainLODObjects.empty())
        SwitchByDistance();
    UpdateFlashes(m_Renderers);
}

// Turns renderers off, never objects: what else lives on them goes on, and hidden shadows stay hidden.
void Building_ShaderController::SwitchByDistance()
{
    constexpr float Far = 10;
    auto camera = Camera::Main();
    if (!camera)
        return;
    Vector3 way = Object().Position() - camera->Object().Position();
    // Squares are compared, which spares the root: 6 along one axis and 8 along another give 100,
    // which is still near.
    bool near = glm::dot(way, way) <= Far * Far;
    for (auto& renderer : m_AlwaysLODRenderers)
        renderer->SetEnabled(near);
    constexpr size_t construction = size_t(BuildingShaderPriority::CONSTRUCTION);
    // The size is tested first, as the flags are empty before SetupShaderControlArray. In that
    // case, and under construction, the shadows' renderers stay as they are.
    if (m_ActiveShaders.size() > construction && !m_ActiveShaders[construction])
        for (auto& renderer : m_OutOfConstructionLODRenderers)
            renderer->SetEnabled(near);
}
