#pragma once
#include "game/ui/UI_Button.h"

// The one dialog of the game: every message, question and offer. It receives texts that are ready to show; the caller
// sets it up right after opening it. Setting an open one up again replaces its buttons' callbacks.
class UI_Popup : public Component {
public:
    using PopupClicked = Callback<>;
    using Label = std::string_view; // an empty one leaves the template's

    void SetupPopup(std::string_view title, std::string_view message, Label confirm, Label cancel,
        PopupClicked confirmAction, PopupClicked cancelAction);
    void SetupPopupOneButton(
        std::string_view title, std::string_view message, Label confirm, PopupClicked confirmAction, bool useRedButton);
    void SetupPopupOneButtonNoClose(
        std::string_view title, std::string_view message, Label confirm, PopupClicked confirmAction);
    void SetupPopupWithIcon(const std::string& spritePath, std::string_view title, std::string_view message,
        Label confirm, Label cancel, PopupClicked confirmAction, PopupClicked cancelAction);
    void SetupPopupWithIcon(Ref<Sprite> sprite, std::string_view title, std::string_view message, Label confirm,
        Label cancel, PopupClicked confirmAction, PopupClicked cancelAction);
    void SetupPopupOneButtonWithIcon(const std::string& spritePath, std::string_view title, std::string_view message,
        Label confirm, PopupClicked confirmAction, bool useRedButton);
    // One button when `cancel` is empty.
    void SetupOfflineKoinGeneratedPopup(const std::string& spritePath, std::string_view title, std::string_view message,
        Label confirm, Label cancel, PopupClicked confirmAction, PopupClicked cancelAction,
        std::string_view koinsGenerated);
    void SetupOfflineKoinGeneratedPopupOneButton(const std::string& spritePath, std::string_view title,
        std::string_view message, Label confirm, PopupClicked confirmAction, bool useRedButton,
        std::string_view koinsGenerated);

    bool m_InsufficientGems = false; // confirming then leads to the gem shop

private:
    Fields Bound() override;

    void Show(std::string_view title, std::string_view message, Ref<Sprite> icon, std::string_view koinsGenerated);
    void ShowItem(std::string_view title, std::string_view message, Ref<Sprite> picture);
    void SetTwoButtons(Label confirm, Label cancel, PopupClicked confirmAction, PopupClicked cancelAction);
    void SetOneButton(Label confirm, PopupClicked confirmAction, bool isUseRedButton);
    void OnConfirmButtonClicked(PopupClicked action); // closes first, so that the action may open another screen
    void ClosePopup(PopupClicked action);
    void OnForceUpdateButtonClicked(PopupClicked action); // stays open
    void RemoveHandlers();

    Ref<Image> m_IconImage, m_ItemImage, m_KoinsEarnedTextBacking;
    Ref<UI_TextmeshWithUnderlay> m_TitleText, m_DescText, m_ItemText, m_KoinsEarnedText;
    Ref<SceneObject> m_Item, m_Space; // an item with its message; room over a message that stands alone
    Ref<SceneObject> m_AdvertIcon; // on the confirm button
    Ref<UI_Button> m_ConfirmButton, m_CancelButton, m_CenterButton;
    Ref<SceneObject> m_CenterButtonsParent;
    Ref<Sprite> m_RedSprite, m_GreenSprite;
    Ref<SceneObject> m_Header_GemsWatchAds, m_Header_ConfirmPurchase, m_Header_InsufficientGems, m_Header_ResetCooldown,
        m_Header_PiratesGems;
};
