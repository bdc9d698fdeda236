#pragma once
#include "game/ui/UI_Popup.h"

class ZimzimNumber;

// The ready-made dialogs of the HUD: each call opens one. All texts are shown as they come; an action may be null.
class StandardDialogs {
public:
    using PopupClicked = UI_Popup::PopupClicked;
    using Text = const std::string&;

    void CreatePopup(Text titleId, Text msgId, Text confirmBtnText, Text cancelBtnText, PopupClicked confirmAction,
        PopupClicked cancelAction);
    void CreatePopupOneButton(Text titleId, Text msgId, Text btnText, PopupClicked action, bool useRedButton);
    void CreatePopupWithIcon(Text spritePath, Text titleId, Text msgId, Text confirmBtnText, Text cancelBtnText,
        PopupClicked confirmAction, PopupClicked cancelAction);
    // With `insufficientGems`, confirming leads to the gem shop.
    void CreatePopupWithIcon(Ref<Sprite> sprite, Text titleId, Text msgId, Text confirmBtnText, Text cancelBtnText,
        PopupClicked confirmAction, PopupClicked cancelAction, bool insufficientGems = false);
    void CreatePopupOneButtonWithIcon(
        Text spritePath, Text titleId, Text msgId, Text btnText, PopupClicked action, bool useRedButton);

    // The welcome-back dialog; one that is open is set up anew.
    void CreateOfflineKoinGeneratedPopup(Text spritePath, Text titleId, Text msgId, Text confirmBtnText,
        Text cancelBtnText, PopupClicked confirmAction, PopupClicked cancelAction, Text koinsGenerated);
    void CreateOfflineKoinGeneratedPopupOneButton(Text spritePath, Text titleId, Text msgId, Text koinsGenerated,
        Text btnText, PopupClicked action, bool useRedButton);
    void ShowOfflineKoinsEarned(int secondsAway, const ZimzimNumber& koinsEarned); // and pays them
    void CreateRareSpawnPopup(Text rewardNumber); // pirates defeated

    void ShowNoAdsPopup();
    void ShowAdsFailedPopup();
    void ShowGemShop();

    Ref<UI_Popup> m_OfflineKoinsPopup;

protected:
    void OfferToDoubleKoins(); // an advert has come while the player is greeted
    void AskToQuit();
    void OfferGems();
    void PayForPirateAdvert();

private:
    void GreetWithKoins();

    std::string m_OfflineKoins; // that the open greeting speaks of
};
