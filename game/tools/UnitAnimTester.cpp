#include "game/tools/UnitAnimTester.h"
#include "engine/motion/Animator.h"
#include "engine/motion/ModelMotion.h"
#include "engine/ui/Input.h"
#include "game/presentation/Audio_BuildingData.h"
#include "game/troops/AI_MixedPeaceWander.h"
#include "game/troops/AI_PeaceWander.h"
#include "game/troops/DeathAndDamage_UnitData.h"
#include "game/troops/TowerShootingScript.h"
#include "game/troops/Troop_Controller.h"
#include "game/ui/UI_Button.h"
#include "game/ui/UI_FloatingBuildingPanel_BaseScript.h"
#include "game/unused/UnitHelpers.h"

COMPONENT(UnitAnimTester);

Fields UnitAnimTester::Bound()
{
    return { FIELD(m_Models), FIELD(testType), FIELD(m_ModelName), FIELD(m_Label), FIELD(m_ClipButton),
        ACTION(ChangeMode), ACTION(ChangeSingularAnimation), ACTION(MoveAI), ACTION(StopMove), ACTION(Fire),
        ACTION(Die), ACTION(Alert) };
}

void UnitAnimTester::OnStart()
{
    testObjects.resize(m_Models.size());
    for (size_t i = 0; i < m_Models.size(); ++i)
        m_Labels.push_back(Create(m_Label, m_Label->Object().Parent()));
    CheckForDestroy();
}

void UnitAnimTester::OnUpdate()
{
    GetKeyboardInput();
    CheckForDestroy();
    ForAll([this](SceneObject& model, Animator& animator) {
        if (animator.GetFloat("Walking") > 0)
            WalkInCircle(model);
    });
}

// ---- The models

void UnitAnimTester::CheckForDestroy()
{
    bool isAnyNew = false;
    for (size_t i = 0; i < testObjects.size(); ++i)
        if (!testObjects[i]) {
            MakeModel(i);
            isAnyNew = true;
        }
    if (isAnyNew)
        Show();
}

void UnitAnimTester::MakeModel(size_t index)
{
    auto model = testObjects[index] = Create(m_Models[index], &Object());
    model->SetRotation(Math::Euler(0, 180, 0)); // it looks at whoever watches
    m_Labels[index]->m_CurrentWorldSpaceAnchor = model;
    // Here nobody goes his own way.
    if (auto wander = model->Get<AI_PeaceWander>())
        wander->Destroy();
    if (auto wander = model->Get<AI_MixedPeaceWander>())
        wander->Destroy();
}

void UnitAnimTester::Show()
{
    constexpr int Columns = 4;
    constexpr float Step = 1.5f;
    bool isOne = testType == Mode::Singular;
    for (int i = 0; i < int(testObjects.size()); ++i) {
        bool isSeen = !isOne || i == childNumber;
        testObjects[size_t(i)]->SetActive(isSeen);
        m_Labels[size_t(i)]->Object().SetActive(isSeen);
        Vector3 place { float(i % Columns) - (Columns - 1) / 2.0f, 0, 1 - float(i / Columns) };
        testObjects[size_t(i)]->SetPosition(isOne ? Vector3(0) : place * Step);
    }
    m_ModelName->SetText(isOne ? testObjects.at(size_t(childNumber))->Name() : "Multiples");
    ShowClips();
}

void UnitAnimTester::ShowClips()
{
    std::vector<std::string> names; // the longest list of those that are seen
    ForAll([&](SceneObject&, Animator& animator) {
        const auto& states = animator.m_Animations->m_States;
        for (size_t i = names.size(); i < states.size(); ++i)
            names.push_back(states[i].m_Name);
    });
    while (m_ClipButtons.size() < names.size()) {
        auto button = Create(m_ClipButton, m_ClipButton->Object().Parent());
        ListenForLife<&UnitAnimTester::PlayClip>(button->Clicked, int(m_ClipButtons.size()));
        m_ClipButtons.push_back(button);
    }
    for (size_t i = 0; i < m_ClipButtons.size(); ++i) {
        m_ClipButtons[i]->SetActive(i < names.size());
        if (i < names.size())
            m_ClipButtons[i]->SetText(fmt::format("{} {}", i + 1, names[i]));
    }
}

void UnitAnimTester::ForAll(const std::function<void(SceneObject&, Animator&)>& act)
{
    for (const auto& model : testObjects)
        if (auto animator = model && model->IsShown() ? model->Get<Animator>() : nullptr)
            act(*model, *animator);
}

// ---- What they are told

void UnitAnimTester::GetKeyboardInput()
{
    for (int digit = 1; digit <= 9; ++digit)
        if (Input::IsKeyReleased('0' + digit))
            PlayClip(digit - 1);
    const std::pair<int, void (UnitAnimTester::*)()> keys[]
        = { { 'm', &UnitAnimTester::MoveAI }, { 'n', &UnitAnimTester::StopMove }, { 'p', &UnitAnimTester::Fire },
              { 'l', &UnitAnimTester::Die }, { 'k', &UnitAnimTester::Alert } };
    for (auto [key, act] : keys)
        if (Input::IsKeyReleased(key))
            (this->*act)();
    if (testType == Mode::Singular && Input::IsKeyReleased(Input::UpKey))
        ChangeSingularAnimation(-1);
    if (testType == Mode::Singular && Input::IsKeyReleased(Input::DownKey))
        ChangeSingularAnimation(1);
    constexpr float Turning = 100; // degrees a second
    RotateObject(Turning * Time::Delta() * float(Input::IsKeyHeld(Input::RightKey) - Input::IsKeyHeld(Input::LeftKey)));
}

void UnitAnimTester::ChangeMode()
{
    testType = testType == Mode::Singular ? Mode::Multiples : Mode::Singular;
    Show();
}

void UnitAnimTester::ChangeSingularAnimation(int step)
{
    int count = int(testObjects.size());
    childNumber = (childNumber + step + count) % count;
    testType = Mode::Singular;
    Show();
}

void UnitAnimTester::PlayClip(int clip)
{
    ForAll([clip](SceneObject&, Animator& animator) {
        const auto& states = animator.m_Animations->m_States;
        if (clip < int(states.size()))
            animator.Play(states[size_t(clip)].m_Name);
    });
}

void UnitAnimTester::RotateObject(float degrees)
{
    ForAll([&](SceneObject& model, Animator&) {
        model.SetLocalRotation(model.LocalRotation() * Math::Euler(0, degrees, 0));
    });
}

void UnitAnimTester::MoveAI()
{
    ForAll([](SceneObject& model, Animator& animator) {
        if (model.Has<Troop_Controller>())
            animator.SetFloat("Walking", 1);
    });
    for (auto& unit : World::The().FindAll<DeathAndDamage_UnitData>())
        unit->PlayDeathFX();
}

void UnitAnimTester::StopMove()
{
    ForAll([](SceneObject&, Animator& animator) { animator.SetFloat("Walking", 0); });
}

// Legs and wheels move by the way that they make.
void UnitAnimTester::WalkInCircle(SceneObject& model)
{
    constexpr float Pace = 0.5f, Radius = 0.5f;
    model.SetPosition(model.Position() + model.Forward() * (Pace * Time::Delta()));
    model.SetRotation(model.Rotation() * Math::Euler(0, Pace / Radius * Time::Delta() * Math::RadiansToDegrees, 0));
}

void UnitAnimTester::Fire()
{
    ForAll([](SceneObject& model, Animator& animator) {
        animator.SetTrigger("Fire");
        if (auto tower = model.Get<TowerShootingScript>())
            tower->m_Body->Shoot();
    });
    for (auto& tower : World::The().FindAll<TowerComponent>())
        tower->Set("Fire");
}

void UnitAnimTester::Die()
{
    ForAll([](SceneObject&, Animator& animator) { animator.SetTrigger("Die"); });
    for (auto& tower : World::The().FindAll<TowerComponent>())
        tower->Set("Die");
}

void UnitAnimTester::Alert()
{
    ForAll([](SceneObject& model, Animator& animator) {
        if (model.Has<Audio_BuildingData>())
            animator.SetBool("Alert", !animator.GetBool("Alert"));
    });
}
