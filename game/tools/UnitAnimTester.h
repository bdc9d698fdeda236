#pragma once
#include "engine/scene/Component.h"

class Animator;
class Text;
class UI_Button;
class UI_FloatingBuildingPanel_BaseScript;

// The bench on which troops, towers and buildings are seen in each of their movements, one at a time or all together.
// One that dies is back in the next frame.
class UnitAnimTester : public Component {
public:
    enum class Mode { Singular, Multiples };

    const std::vector<Ref<SceneObject>>& TestObjects() const { return testObjects; }

private:
    Fields Bound() override;
    void OnStart() override;
    void OnUpdate() override;
    void CheckForDestroy();
    void MakeModel(size_t index);
    void Show();
    void ShowClips();

    void GetKeyboardInput();
    void ChangeMode();
    void ChangeSingularAnimation(int step);
    void PlayClip(int clip);
    void RotateObject(float degrees);
    void MoveAI();
    void StopMove();
    void WalkInCircle(SceneObject& model);
    void Fire();
    void Die();
    void Alert();
    // Of the models that are seen, with what moves them.
    void ForAll(const std::function<void(SceneObject& model, Animator& animator)>& act);

    std::vector<Ref<SceneObject>> m_Models; // templates
    Mode testType = Mode::Singular;
    Ref<Text> m_ModelName;
    Ref<UI_FloatingBuildingPanel_BaseScript> m_Label; // copied for each model
    Ref<UI_Button> m_ClipButton; // copied for each movement

    std::vector<Ref<SceneObject>> testObjects; // one for each template
    std::vector<Ref<UI_FloatingBuildingPanel_BaseScript>> m_Labels;
    std::vector<Ref<UI_Button>> m_ClipButtons;
    int childNumber = 0; // the one that is seen
};
