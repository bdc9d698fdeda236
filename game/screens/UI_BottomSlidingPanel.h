#pragma once
#include "engine/motion/Tween.h"
#include "game/core/Singleton.h"
#include "game/core/ZimzimNumber.h"
#include "game/ui/UI_CategoryButton.h"

class UI_FilterPanel;

// The build menu. It slides up over the island and shows one of six tabs, in which the player buys everything.
//
// It lies in the HUD's main group, which goes away while the player builds or takes a picture. Whoever begins such a
// mode tells so with OnEnterEditMode or OnEnterCameraMode, and its end with OnExitEditMode: each of them toggles the
// menu, so that it ends as it was. The two flags below steer the next toggle.
class UI_BottomSlidingPanel : public Singleton<UI_BottomSlidingPanel> {
public:
    enum Tab { HQ, FACILITIES, BUILDINGS, TROOPS, GEM_SHOP, SPARK_SHOP };

    void OnClickPanelArrow() { Toggle(!m_IsPanelOpen); } // opens or closes it
    void OnClickCategoryBarButton(int index);
    void ForceSelectedIndex(int selectedIndex) { OnClickCategoryBarButton(selectedIndex); }
    void CloseAtNextToggle(); // the end of an edit that began elsewhere doesn't open it
    void AllowTab(int index, bool allow);
    Ref<SceneObject> GetTabButton(int index) const;
    void ChangeDenomination(); // how many levels a purchase buys
    void OnTutorialButtonPressed(); // explains the tab

    bool m_IsPanelOpen = false;
    int m_SelectedIndex = 0, m_LastSelectedIndex = 0;
    bool m_UseLastSelectedIndex = false; // it opens next on the last tab, in any case when a mode ends
    bool m_DisablePanelAnimation = false; // the next toggle does not slide

    Ref<UI_Button> m_SlidingButton; // the arrow

private:
    // Something beside the lists that only some tabs have.
    struct Tool {
        Fields Bound() { return { FIELD(m_Object), FIELD(m_Tabs) }; }
        Ref<SceneObject> m_Object;
        std::vector<int> m_Tabs;
    };
    // What a count of purchases multiplies the Koins by, as far as it was worked out.
    struct Factor {
        int count = 0;
        ZimzimNumber value = 1;
    };

    Fields Bound() override;
    void OnAwake() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnStart() override;

    void HandleEnterMode();
    void HandleExitMode() { Toggle(!m_IsPanelOpen || m_UseLastSelectedIndex); }
    void Toggle(bool open);
    void Open();
    void Close();
    void HandleEnterEditModifyMode();
    void ShowSelectedTab();
    void SetCountText();
    void ShowDenomination();
    void UpdatePrestigeCurrencyAmountText();

    void Slide();
    void Pose(float part); // 0 is closed, 1 open
    void FitToScreen();
    void ShiftIsland(); // to where the HUD leaves room for it
    Vector2 FindIslandShift() const;

    std::vector<Ref<UI_CategoryButton>> m_CategorySelectionBar; // the tabs' buttons
    std::vector<Ref<SceneObject>> m_Tabs; // their contents
    std::vector<Tool> m_Tools;
    Ref<UI_Button> m_ChooseDenominationButton, m_CameraModeButton, m_EditModeButton;
    Ref<UI_TextmeshWithUnderlay> m_CountText, m_MultiplierCountText, m_PrestigeCurrencyText;
    Ref<Image> m_CountIcon, m_MultiplierIcon;
    Ref<Rect> m_Panel, m_List; // all that slides; the room of the tabs
    Ref<SceneObject> m_ArrowIcon;
    Ref<UI_FilterPanel> m_FilterPanel;
    Vector2 m_ClosedArrowSize { 260, 146 }, m_OpenArrowSize { 218, 112 };
    float m_ClosedArrowHeight = 111, m_OpenArrowRise = 10; // above the lower edge, and the panel's upper edge

    float m_OpenTime = 0.28f, m_CloseTime = 0.2f, m_Overshoot = 12; // seconds, units

    float m_Part = 0;
    std::optional<Tween> m_Sliding, m_Shifting;
    Factor m_Factors[2]; // of buildings and troops
};
