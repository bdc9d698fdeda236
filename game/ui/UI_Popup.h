#pragma once
#include "game/localisation/Global_Localisation.h"
#include "game/ui/UI_Button.h"

// What a dialog says and offers. Its texts are ready to show, and need to live no longer than the call that takes them.
struct Dialog {
    struct Answer {
        std::string_view label = {}; // an empty one says "OK", or "Yes" beside a no
        Callback<> action = nullptr;
    };

    static Answer No() { return { Global_Localisation::GetText("POPUP_CONFIRMPURCHASE_BUTTON_NO") }; }

    std::string_view title, message;
    std::string_view icon = {}; // path of a picture over the message
    Ref<Sprite> picture = nullptr; // of an item, beside the message
    std::string_view koins = {}; // an amount on a plate of its own
    Answer yes = {};
    Answer no = {}; // without a label there is none, and `yes` stands alone in the middle
    bool isRed = false; // the button that stands alone
    bool hasAdvert = false; // `yes` plays one, and shows it
    bool isFinal = true; // `yes` costs something or can't be undone: no double click says it unseen
    bool staysOpen = false; // `yes` can be pressed again and again
    bool insufficientGems = false; // `yes` leads to the gem shop
};

// The one dialog of the game: every message, question and offer.
//
//     UI_Popup::Ask({ .title = GetText("SHOP_TITLE"), .message = GetText("SHOP_SURE"),
//         .yes = { .action = To<&UI_Shop::Buy>(this) }, .no = Dialog::No() });
class UI_Popup : public Component {
public:
    // Opens one over all other screens.
    static Ref<UI_Popup> Ask(const Dialog& dialog);
    // An open one can be set up anew; it then forgets its first answers.
    void Setup(const Dialog& dialog);
    Ref<SceneObject> ReturnTutorialAnchor() const; // on to what he buys, out of any other question

private:
    Fields Bound() override;

    void ShowHeaders(const Dialog& dialog);
    void SetButtons(const Dialog& dialog);
    void OnConfirmButtonClicked(Callback<> action); // closes first, so that the action may open another screen
    void ClosePopup(Callback<> action);
    void OnForceUpdateButtonClicked(Callback<> action); // stays open
    void RemoveHandlers();

    Ref<Image> m_IconImage, m_ItemImage, m_KoinsEarnedTextBacking;
    Ref<Text> m_TitleText, m_DescText, m_ItemText, m_KoinsEarnedText;
    Ref<SceneObject> m_Item, m_Space; // an item with its message; room over a message that stands alone
    Ref<SceneObject> m_KoinPile; // beside the picture
    Ref<SceneObject> m_AdvertIcon; // on the confirm button
    Ref<UI_Button> m_ConfirmButton, m_CancelButton, m_CenterButton;
    Ref<SceneObject> m_CenterButtonsParent;
    Ref<Sprite> m_RedSprite, m_GreenSprite;
    Ref<SceneObject> m_Header_GemsWatchAds, m_Header_ConfirmPurchase, m_Header_InsufficientGems, m_Header_ResetCooldown,
        m_Header_PiratesGems;
    bool m_InsufficientGems = false;
};
