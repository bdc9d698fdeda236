#include "game/ui/UI_Popup.h"
#include "game/core/GlobalEvents.h"
#include "game/presentation/SoundMusicManager.h"
#include "game/ui/UI_Panel.h"

COMPONENT(UI_Popup);

namespace {
bool Has(std::string_view text, std::string_view word)
{
    return text.find(word) != text.npos;
}
void ShowHeader(const Ref<SceneObject>& header, bool show)
{
    if (header)
        header->SetActive(show);
}
}

Fields UI_Popup::Bound()
{
    return { FIELD(m_IconImage), FIELD(m_TitleText), FIELD(m_DescText), FIELD(m_KoinsEarnedText),
        FIELD(m_KoinsEarnedTextBacking), FIELD(m_ConfirmButton), FIELD(m_CancelButton), FIELD(m_CenterButton),
        FIELD(m_CenterButtonsParent), FIELD(m_Item), FIELD(m_ItemImage), FIELD(m_ItemText), FIELD(m_Space),
        FIELD(m_AdvertIcon), FIELD(m_RedSprite), FIELD(m_GreenSprite), OPTIONAL(m_Header_GemsWatchAds),
        OPTIONAL(m_Header_ConfirmPurchase), OPTIONAL(m_Header_InsufficientGems), OPTIONAL(m_Header_ResetCooldown),
        OPTIONAL(m_Header_PiratesGems) };
}

// ---- Set-up. The headers go by words in the title and the icon's path.

void UI_Popup::SetupPopup(std::string_view title, std::string_view message, Label confirm, Label cancel,
    PopupClicked confirmAction, PopupClicked cancelAction)
{
    Show(title, message, nullptr, "");
    SetTwoButtons(confirm, cancel, std::move(confirmAction), std::move(cancelAction));
    ShowHeader(m_Header_ConfirmPurchase, Has(title, "PURCHASE"));
}

void UI_Popup::SetupPopupOneButton(
    std::string_view title, std::string_view message, Label confirm, PopupClicked confirmAction, bool useRedButton)
{
    Show(title, message, nullptr, "");
    SetOneButton(confirm, std::move(confirmAction), useRedButton);
    ShowHeader(m_Header_ConfirmPurchase, false);
    ShowHeader(m_Header_GemsWatchAds, Has(title, "Gems"));
}

void UI_Popup::SetupPopupOneButtonNoClose(
    std::string_view title, std::string_view message, Label confirm, PopupClicked confirmAction)
{
    SetupPopupOneButton(title, message, confirm, nullptr, false);
    RemoveHandlers();
    m_CenterButton->OnClick(To<&UI_Popup::OnForceUpdateButtonClicked>(this, std::move(confirmAction)));
}

void UI_Popup::SetupPopupWithIcon(const std::string& spritePath, std::string_view title, std::string_view message,
    Label confirm, Label cancel, PopupClicked confirmAction, PopupClicked cancelAction)
{
    Show(title, message, Assets::Load<Sprite>(spritePath), "");
    SetTwoButtons(confirm, cancel, std::move(confirmAction), std::move(cancelAction));
    bool gems = Has(spritePath, "GEMS"), insufficient = Has(title, "INSUFFICIENT");
    ShowHeader(m_Header_ConfirmPurchase, false);
    if (gems && insufficient)
        ShowHeader(m_Header_InsufficientGems, true);
    else
        ShowHeader(m_Header_GemsWatchAds, gems);
    ShowHeader(m_Header_PiratesGems, Has(spritePath, "PIRATES"));
    ShowHeader(m_Header_ResetCooldown, Has(title, "COOLDOWN"));
}

void UI_Popup::SetupPopupWithIcon(Ref<Sprite> sprite, std::string_view title, std::string_view message, Label confirm,
    Label cancel, PopupClicked confirmAction, PopupClicked cancelAction)
{
    ShowItem(title, message, sprite);
    SetTwoButtons(confirm, cancel, std::move(confirmAction), std::move(cancelAction));
    ShowHeader(m_Header_ConfirmPurchase, Has(title, "PURCHASE"));
    ShowHeader(m_Header_ResetCooldown, Has(title, "COOLDOWN"));
}

void UI_Popup::SetupPopupOneButtonWithIcon(const std::string& spritePath, std::string_view title,
    std::string_view message, Label confirm, PopupClicked confirmAction, bool useRedButton)
{
    Show(title, message, Assets::Load<Sprite>(spritePath), "");
    SetOneButton(confirm, std::move(confirmAction), useRedButton);
    ShowHeader(m_Header_ConfirmPurchase, false);
}

void UI_Popup::SetupOfflineKoinGeneratedPopup(const std::string& spritePath, std::string_view title,
    std::string_view message, Label confirm, Label cancel, PopupClicked confirmAction, PopupClicked cancelAction,
    std::string_view koinsGenerated)
{
    if (cancel.empty()) {
        SetupOfflineKoinGeneratedPopupOneButton(
            spritePath, title, message, confirm, std::move(confirmAction), false, koinsGenerated);
    } else {
        Show(title, message, Assets::Load<Sprite>(spritePath), koinsGenerated);
        SetTwoButtons(confirm, cancel, std::move(confirmAction), std::move(cancelAction));
        ShowHeader(m_Header_ConfirmPurchase, false);
        m_AdvertIcon->SetActive(true);
    }
    ShowHeader(m_Header_GemsWatchAds, false);
}

void UI_Popup::SetupOfflineKoinGeneratedPopupOneButton(const std::string& spritePath, std::string_view title,
    std::string_view message, Label confirm, PopupClicked confirmAction, bool useRedButton,
    std::string_view koinsGenerated)
{
    Show(title, message, Assets::Load<Sprite>(spritePath), koinsGenerated);
    SetOneButton(confirm, std::move(confirmAction), useRedButton);
    ShowHeader(m_Header_ConfirmPurchase, false);
}

void UI_Popup::Show(std::string_view title, std::string_view message, Ref<Sprite> icon, std::string_view koinsGenerated)
{
    constexpr float WideIcon = 1.24f; // Koins lie around it
    m_TitleText->SetText(title);
    m_DescText->SetText(message);
    m_DescText->SetActive(true);
    m_Item->SetActive(false);
    m_Space->SetActive(!icon);
    m_AdvertIcon->SetActive(false);
    m_IconImage->Object().SetActive(bool(icon));
    m_IconImage->Object().SetLocalScale(Vector3(koinsGenerated.empty() ? 1 : WideIcon));
    m_IconImage->SetSprite(icon);
    m_KoinsEarnedText->SetText(koinsGenerated);
    m_KoinsEarnedTextBacking->Object().SetActive(!koinsGenerated.empty());
    m_KoinsEarnedText->SetActive(!koinsGenerated.empty());
}

void UI_Popup::ShowItem(std::string_view title, std::string_view message, Ref<Sprite> picture)
{
    Show(title, "", nullptr, "");
    m_DescText->SetActive(false);
    m_Item->SetActive(true);
    m_ItemText->SetText(message);
    m_ItemImage->SetSprite(picture);
}

void UI_Popup::SetTwoButtons(Label confirm, Label cancel, PopupClicked confirmAction, PopupClicked cancelAction)
{
    m_ConfirmButton->Object().Parent()->SetActive(true);
    m_CenterButtonsParent->SetActive(false);
    if (!confirm.empty())
        m_ConfirmButton->SetText(confirm);
    if (!cancel.empty())
        m_CancelButton->SetText(cancel);
    RemoveHandlers();
    m_ConfirmButton->OnClick(To<&UI_Popup::OnConfirmButtonClicked>(this, std::move(confirmAction)));
    m_CancelButton->OnClick(To<&UI_Popup::ClosePopup>(this, std::move(cancelAction)));
}

void UI_Popup::SetOneButton(Label confirm, PopupClicked confirmAction, bool isUseRedButton)
{
    m_ConfirmButton->Object().Parent()->SetActive(false);
    m_CenterButtonsParent->SetActive(true);
    m_CenterButton->ChangeBackingSprite(isUseRedButton ? m_RedSprite : m_GreenSprite);
    if (!confirm.empty())
        m_CenterButton->SetText(confirm);
    RemoveHandlers();
    m_CenterButton->OnClick(To<&UI_Popup::OnConfirmButtonClicked>(this, std::move(confirmAction)));
}

void UI_Popup::RemoveHandlers()
{
    for (auto& button : { m_ConfirmButton, m_CancelButton, m_CenterButton })
        button->OnRemoveAll();
}

// ---- Buttons

void UI_Popup::OnConfirmButtonClicked(PopupClicked action)
{
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIClick);
    ClosePopup(nullptr);
    action();
    if (m_InsufficientGems)
        GlobalEvents::SendNotEnoughtGems();
}

void UI_Popup::ClosePopup(PopupClicked action)
{
    action();
    RemoveHandlers();
    UI_Panel::Instance()->PopPanel();
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIBack);
    GlobalEvents::SendPopupClosed();
}

void UI_Popup::OnForceUpdateButtonClicked(PopupClicked action)
{
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIClick);
    action();
}
