#pragma once
#include "game/world/Object_ShaderController.h"

enum class BuildingShaderPriority { TRANSLUCENT, CONSTRUCTION, GREEN, ERROR, UNLIT, COUNT }; // a higher one wins

// On every building: shows while it is placed whether it fits, flashes when it is hit, and leaves out details far away.
class Building_ShaderController : public Object_ShaderController {
public:
    Fields Bound() override
    {
        return { FIELD(m_WhichTexture), OPTIONAL(m_Renderers), OPTIONAL(m_Shadows), OPTIONAL(m_MainLODObjects) };
    }

    // Both before any of the flags below.
    void SetupShaderControlArray();
    void SetupRendererData(); // remembers the building's own shaders

    // Flags; nothing is seen of them before EvaluateShaders.
    void ApplyTranslucentShader() { SetFlag(BuildingShaderPriority::TRANSLUCENT, true); }
    void RemoveTranslucentShader() { SetFlag(BuildingShaderPriority::TRANSLUCENT, false); }
    void ApplyConstructionShader() { SetFlag(BuildingShaderPriority::CONSTRUCTION, true); }
    void RemoveConstructionShader() { SetFlag(BuildingShaderPriority::CONSTRUCTION, false); }
    void ApplyGreenShader() { SetFlag(BuildingShaderPriority::GREEN, true); }
    void RemoveGreenShader() { SetFlag(BuildingShaderPriority::GREEN, false); }
    void ApplyErrorShader() { SetFlag(BuildingShaderPriority::ERROR, true); }
    void RemoveErrorShader() { SetFlag(BuildingShaderPriority::ERROR, false); }
    void ApplyUnlitShader() { SetFlag(BuildingShaderPriority::UNLIT, true); }
    void RemoveUnlitShader() { SetFlag(BuildingShaderPriority::UNLIT, false); }
    void EvaluateShaders();
    void ChangeShaders(Ref<Shader> whichShader); // none: the building's own

    void HideShadows() { ShowShadows(false); }
    void UnHideShadows() { ShowShadows(true); }
    void SetAllRenderersActive(bool value);
    void UpdateFunc(); // called by the scene's shader manager

    int m_WhichTexture = 0; // colour variant told to the materials
    std::vector<bool> m_ActiveShaders;
    BuildingShaderPriority m_WhichShader = BuildingShaderPriority::COUNT; // COUNT: its own looks
    std::vector<Ref<Renderer>> m_Renderers; // that take the looks
    std::vector<Ref<SceneObject>> m_Shadows;
    std::vector<Ref<SceneObject>> m_MainLODObjects; // shown at any distance
    bool m_SetAllRenderersActive = true;

private:
    void OnEnable() override;
    void OnUpdate() override;
    void OnDisable() override;
    void SetFlag(BuildingShaderPriority flag, bool value);
    void ShowShadows(bool shown);
    void SwitchByDistance();

    std::vector<Ref<Shader>> m_OriginalShaders;
    int m_PrevTexture = -1;
    std::vector<Ref<Renderer>> m_AllRenderers, m_AlwaysLODRenderers, m_OutOfConstructionLODRenderers;
};
