#pragma once
#include "game/core/Singleton.h"

class Group;
class UI_Loading;
class UI_Popup;
enum class PanelEnum;
enum class PanelOperationEnum;

// The stack of open screens. Each lies over a darkening backdrop of its own, and the one opened last closes first.
class UI_Panel : public Singleton<UI_Panel> {
public:
    // Opens the screen of a class, whose template is "Prefab/UI/" and the class's name, and sets it up with its
    // Initialise or Init, where it has one. One that is open already stays as it is. Nothing opens, and nothing is
    // returned, when the template is missing.
    template <class T, class... Args> Ref<T> Open(Args... args)
    {
        if (auto open = FindOpen(TypeName<T>()))
            return open->template Get<T>();
        auto panel = OpenScreen(TypeName<T>());
        auto screen = panel ? panel->template Get<T>() : nullptr;
        if (!screen)
            return nullptr;
        if constexpr (requires { screen->Initialise(args...); })
            screen->Initialise(args...);
        else if constexpr (sizeof...(args) > 0 || requires { screen->Init(); })
            screen->Init(args...);
        return screen;
    }
    template <class T> bool IsOpen() const { return bool(FindOpen(TypeName<T>())); }
    Ref<UI_Popup> GetPopup(); // a dialog that is not set up yet
    // Another screen of those that PanelEnum.h lists, not set up yet, also where one is open.
    template <class T> Ref<T> CreatePanel(PanelEnum ePanel, PanelOperationEnum op = {})
    {
        auto panel = OpenScreen(NameOf(ePanel), op);
        return panel ? panel->template Get<T>() : nullptr;
    }

    void PopPanel(); // closes the topmost screen
    void OnCloseBtnClicked(); // what every close button calls
    void DestroyAllPanel();

    void Raise(const Ref<SceneObject>& panel); // an open screen over all others
    // What opens by itself does so under the fingers of a player who taps on the island: it hears him after a moment.
    static constexpr double IgnoresTapsFor = 0.6; // seconds
    void IgnoreTaps(); // on the topmost screen, for so long; the back key waits, too
    bool IgnoresTaps() const { return !panelStack.empty() && Time::Game() < panelStack.back().hearsFrom; }
    void TogglePanelVisibility(bool isShow); // of the topmost screen
    void HideAllPanel() { SetAllActive(false); }
    void ShowAllPanel() { SetAllActive(true); }
    // Moves the topmost screen below all else in its canvas: the HUD then stays usable over it.
    void PushPopupToTop();

    bool IsPopUpShowing() const { return !panelStack.empty(); } // hidden ones count
    int GetTotalPanel() const { return int(panelStack.size()) * 2; } // a screen and its backdrop
    Ref<SceneObject> GetFirstDarkenedObject() const;
    std::vector<Ref<SceneObject>> Screens() const; // the one opened last comes last

    // A layer over everything while the game waits; each is taken away by its own HideLoadingScreen.
    Ref<UI_Loading> ShowLoadingScreen(bool isHideBg);
    void HideLoadingScreen(Ref<UI_Loading> loadingScreen);
    bool IsLoading() const;

private:
    struct Screen {
        std::string_view name;
        Ref<SceneObject> backdrop, panel;
        double hearsFrom = 0; // game time
    };

    Fields Bound() override { return { FIELD(darkenedPrefab), FIELD(myUI_PanelPrefab) }; }
    void OnLateUpdate() override;
    static std::string_view NameOf(PanelEnum ePanel);
    Ref<SceneObject> OpenScreen(std::string_view name, PanelOperationEnum op = {});
    Ref<SceneObject> FindOpen(std::string_view name) const;
    void AfterClosing();
    void DarkenOnce();
    Routine TakeTapsLater(Ref<Group> screen);
    void SetAllActive(bool active);

    Ref<SceneObject> darkenedPrefab, myUI_PanelPrefab; // the backdrop, and the dialog
    std::vector<Screen> panelStack;
};
