#pragma once
#include "game/core/Singleton.h"
#include "game/ui/PanelEnum.h"

class UI_Loading;
class UI_Popup;

// The stack of open screens. Each lies over a darkening backdrop of its own, and the one opened last closes first.
class UI_Panel : public Singleton<UI_Panel> {
public:
    // Opens a screen and returns its component, on which the caller calls the screen's own set-up at once. Nothing
    // opens, and nothing is returned, when its template is missing.
    template <class T> Ref<T> CreatePanel(PanelEnum ePanel, PanelOperationEnum op = PanelOperationEnum::NONE)
    {
        auto panel = OpenScreen(ePanel, op);
        return panel ? panel->template Get<T>() : nullptr;
    }
    Ref<SceneObject> OpenScreen(PanelEnum ePanel, PanelOperationEnum op = PanelOperationEnum::NONE);
    // Opens the screen that is named like its class, and sets it up with its Initialise or Init. One that is open
    // already stays as it is.
    template <class T, class... Args> Ref<T> Open(Args... args)
    {
        if (auto open = FindOpen(IdOf<T>))
            return open->template Get<T>();
        auto screen = CreatePanel<T>(IdOf<T>);
        if (!screen)
            return nullptr;
        if constexpr (requires { screen->Initialise(args...); })
            screen->Initialise(args...);
        else
            screen->Init(args...);
        return screen;
    }
    template <class T> bool IsOpen() const { return bool(FindOpen(IdOf<T>)); }
    Ref<UI_Popup> GetPopup(); // a dialog that is not set up yet

    void PopPanel(); // closes the topmost screen
    void OnCloseBtnClicked(); // what every close button calls
    void DestroyAllPanel();

    void Raise(const Ref<SceneObject>& panel); // an open screen over all others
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

private:
    template <class T> static constexpr PanelEnum IdOf = *EnumFromName<PanelEnum>(TypeName<T>());

    struct Screen {
        PanelEnum which;
        Ref<SceneObject> backdrop, panel;
    };

    Fields Bound() override { return { FIELD(darkenedPrefab), FIELD(myUI_PanelPrefab) }; }
    void OnLateUpdate() override;
    Ref<SceneObject> FindOpen(PanelEnum ePanel) const;
    void AfterClosing();
    void SetAllActive(bool active);

    Ref<SceneObject> darkenedPrefab, myUI_PanelPrefab; // the backdrop, and the dialog
    std::vector<Screen> panelStack;
};
