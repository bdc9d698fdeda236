#include "game/ui/UI_Panel.h"
#include "engine/ui/Afterimage.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "game/core/GlobalEvents/Camera.h"
#include "game/core/GlobalEvents/Screens.h"
#include "game/presentation/SoundMusicManager.h"
#include "game/ui/PanelEnum.h"
#include "game/ui/UI_Loading.h"
#include "game/ui/UI_Popup.h"
#include "game/ui/UI_UICanvasScript.h"

COMPONENT(UI_Panel);

// ---- Opening

Ref<SceneObject> UI_Panel::FindOpen(std::string_view name) const
{
    for (const auto& screen : panelStack)
        if (screen.name == name && screen.panel && !screen.panel->IsDestroyed())
            return screen.panel;
    return nullptr;
}

std::string_view UI_Panel::NameOf(PanelEnum ePanel)
{
    return EnumName(ePanel);
}

Ref<SceneObject> UI_Panel::OpenScreen(std::string_view name, PanelOperationEnum op)
{
    auto original = name == TypeName<UI_Popup>() ? myUI_PanelPrefab
                                                 : Assets::Load<SceneObject>(fmt::format("Prefab/UI/{}", name));
    if (!original) {
        Log::Warning("[UI_Panel] There is no screen {}", name);
        return nullptr;
    }
    if (op == PanelOperationEnum::DESTROY_ALL_PREVIOUS)
        DestroyAllPanel();
    else if (op == PanelOperationEnum::DESTROY_PREVIOUS)
        PopPanel();
    else if (op == PanelOperationEnum::HIDE_PREVIOUS)
        TogglePanelVisibility(false);

    GlobalEvents::SendLockCameraInputEvent();
    Ref<SceneObject> canvas = &UI_UICanvasScript::Instance()->Object();
    auto backdrop = Create(darkenedPrefab, canvas);
    panelStack.push_back({ name, backdrop, nullptr }); // a screen may close itself while it wakes
    size_t place = panelStack.size() - 1;
    auto panel = Create(original, canvas);
    if (place < panelStack.size() && panelStack[place].backdrop == backdrop)
        panelStack[place].panel = panel;
    return panel;
}

Ref<UI_Popup> UI_Panel::GetPopup()
{
    return CreatePanel<UI_Popup>(PanelEnum::UI_Popup);
}

// ---- Closing

void UI_Panel::PopPanel()
{
    if (panelStack.empty())
        return;
    Screen closed = panelStack.back();
    panelStack.pop_back();
    for (auto& [object, shrinksTo] : { std::pair(closed.panel, 0.9f), std::pair(closed.backdrop, 1.0f) })
        if (object) {
            bool staysDark = object == closed.backdrop && !panelStack.empty(); // behind the one below
            if (object->IsShown() && !staysDark)
                Afterimage::Leave(*object, 0.12f, shrinksTo);
            object->Destroy();
        }
    AfterClosing();
}

void UI_Panel::AfterClosing()
{
    if (!panelStack.empty() && panelStack.back().panel && !panelStack.back().panel->IsActiveSelf())
        TogglePanelVisibility(true); // it was hidden by what has closed
    GlobalEvents::SendPopupClosed();
    GlobalEvents::SendReleaseCameraInputEvent();
}

void UI_Panel::OnCloseBtnClicked()
{
    PopPanel();
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIBack);
    GlobalEvents::SendPopupClosed();
}

void UI_Panel::DestroyAllPanel()
{
    while (!panelStack.empty())
        PopPanel();
}

void UI_Panel::OnLateUpdate()
{
    // A screen that ended by itself takes its backdrop along.
    auto ended = [](const Screen& screen) { return !screen.panel || screen.panel->IsDestroyed(); };
    for (auto& screen : panelStack)
        if (ended(screen) && screen.backdrop)
            screen.backdrop->Destroy();
    if (std::erase_if(panelStack, ended) > 0)
        AfterClosing();
    DarkenOnce();
}

// However many screens are open, the island is as dark as behind one.
void UI_Panel::DarkenOnce()
{
    bool isDark = false;
    for (auto screen = panelStack.rbegin(); screen != panelStack.rend(); ++screen)
        if (screen->backdrop && screen->backdrop->IsActiveSelf())
            screen->backdrop->Get<Image>()->SetTint(Colour(1, 1, 1, std::exchange(isDark, true) ? 0 : 1));
}

// ---- Showing

void UI_Panel::Raise(const Ref<SceneObject>& panel)
{
    auto place = std::find_if(
        panelStack.begin(), panelStack.end(), [&](const Screen& screen) { return screen.panel == panel; });
    if (place == panelStack.end() || place + 1 == panelStack.end())
        return;
    std::rotate(place, place + 1, panelStack.end());
    for (auto& object : { panelStack.back().backdrop, panelStack.back().panel })
        object->SetSiblingIndex(object->Parent()->ChildCount() - 1);
}

void UI_Panel::IgnoreTaps()
{
    if (panelStack.empty())
        return;
    panelStack.back().hearsFrom = Time::Game() + IgnoresTapsFor;
    Start(TakeTapsLater(panelStack.back().panel->Add<Group>()));
}

Routine UI_Panel::TakeTapsLater(Ref<Group> screen)
{
    screen->SetTakesPointer(false); // its backdrop takes them
    co_await Seconds(IgnoresTapsFor);
    if (screen)
        screen->SetTakesPointer(true);
}

void UI_Panel::TogglePanelVisibility(bool isShow)
{
    if (panelStack.empty())
        return;
    for (auto& object : { panelStack.back().panel, panelStack.back().backdrop })
        if (object)
            object->SetActive(isShow);
}

void UI_Panel::SetAllActive(bool active)
{
    auto screens = panelStack; // what is shown may close itself
    for (auto& screen : screens)
        for (auto& object : { screen.backdrop, screen.panel })
            if (object)
                object->SetActive(active);
}

void UI_Panel::PushPopupToTop()
{
    if (panelStack.empty())
        return;
    panelStack.back().panel->SetSiblingIndex(0);
    panelStack.back().backdrop->SetSiblingIndex(0);
}

Ref<SceneObject> UI_Panel::GetFirstDarkenedObject() const
{
    return panelStack.empty() ? nullptr : panelStack.back().backdrop;
}

std::vector<Ref<SceneObject>> UI_Panel::Screens() const
{
    std::vector<Ref<SceneObject>> screens;
    for (const auto& screen : panelStack)
        screens.push_back(screen.panel);
    return screens;
}

// ---- Waiting

Ref<UI_Loading> UI_Panel::ShowLoadingScreen(bool isHideBg)
{
    auto original = Assets::Load<UI_Loading>("ServerPrefabs/UI_Loading");
    if (!original) {
        Log::Error("[ShowLoadingScreen] Failed to load UI_Loading..");
        return nullptr;
    }
    auto loading = Create(original, &UI_UICanvasScript::Instance()->Object());
    GlobalEvents::SendLockCameraInputEvent();
    if (isHideBg)
        loading->HideBackground();
    return loading;
}

void UI_Panel::HideLoadingScreen(Ref<UI_Loading> loadingScreen)
{
    if (loadingScreen && !loadingScreen->IsDestroyed())
        loadingScreen->Hide();
}

bool UI_Panel::IsLoading() const
{
    return std::ranges::any_of(UI_UICanvasScript::Instance()->Object().Children(),
        [](const auto& layer) { return layer->template Get<UI_Loading>() && !layer->IsDestroyed(); });
}
