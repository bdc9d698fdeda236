#include "game/ui/UI_Popup.h"
#include "engine/base/Strings.h"
#include "game/core/GlobalEvents/Gems.h"
#include "game/presentation/SoundMusicManager.h"
#include "game/ui/UI_Panel.h"

COMPONENT(UI_Popup);

Fields UI_Popup::Bound()
{
    return { FIELD(m_IconImage), FIELD(m_TitleText), FIELD(m_DescText), FIELD(m_KoinsEarnedText),
        FIELD(m_KoinsEarnedTextBacking), FIELD(m_KoinPile), FIELD(m_ConfirmButton), FIELD(m_CancelButton),
        FIELD(m_CenterButton), FIELD(m_CenterButtonsParent), FIELD(m_Item), FIELD(m_ItemImage), FIELD(m_ItemText),
        FIELD(m_Space), FIELD(m_AdvertIcon), FIELD(m_RedSprite), FIELD(m_GreenSprite), OPTIONAL(m_Header_GemsWatchAds),
        OPTIONAL(m_Header_ConfirmPurchase), OPTIONAL(m_Header_InsufficientGems), OPTIONAL(m_Header_ResetCooldown),
        OPTIONAL(m_Header_PiratesGems) };
}

Ref<UI_Popup> UI_Popup::Ask(const Dialog& dialog)
{
    auto popup = UI_Panel::Instance()->GetPopup();
    if (popup)
        popup->Setup(dialog);
    return popup;
}

// ---- Set-up

void UI_Popup::Setup(const Dialog& dialog)
{
    constexpr float WideIcon = 1.24f; // Koins lie around it
    bool hasIcon = !dialog.icon.empty(), hasKoins = !dialog.koins.empty();
    m_TitleText->SetText(dialog.title);
    m_IconImage->SetSprite(hasIcon ? Assets::Load<Sprite>(dialog.icon) : nullptr);
    m_IconImage->Object().SetActive(bool(m_IconImage->GetSprite()));
    m_IconImage->Object().SetLocalScale(Vector3(hasKoins ? WideIcon : 1));
    m_Space->SetActive(!m_IconImage->GetSprite() && !dialog.picture);

    m_DescText->SetText(dialog.message);
    m_DescText->Object().SetActive(!dialog.picture);
    m_ItemText->SetText(dialog.message);
    m_ItemImage->SetSprite(dialog.picture);
    m_Item->SetActive(bool(dialog.picture));
    m_KoinsEarnedText->SetText(dialog.koins);
    m_KoinsEarnedTextBacking->Object().SetActive(hasKoins);
    m_KoinPile->SetActive(hasKoins);

    m_InsufficientGems = dialog.insufficientGems;
    SetButtons(dialog);
    ShowHeaders(dialog);
}

// Decorations of a template that has them. They go by words in the title and the icon's path.
void UI_Popup::ShowHeaders(const Dialog& dialog)
{
    bool hasChoice = !dialog.no.label.empty();
    auto titled = [&](std::string_view word) { return Contains(dialog.title, word); };
    auto pictured = [&](std::string_view word) { return hasChoice && Contains(dialog.icon, word); };
    auto show = [](const Ref<SceneObject>& header, bool isShown) {
        if (header)
            header->SetActive(isShown);
    };
    show(m_Header_ConfirmPurchase, hasChoice && dialog.icon.empty() && titled("PURCHASE"));
    show(m_Header_GemsWatchAds, hasChoice ? pictured("GEMS") && !titled("INSUFFICIENT") : titled("Gems"));
    show(m_Header_InsufficientGems, pictured("GEMS") && titled("INSUFFICIENT"));
    show(m_Header_ResetCooldown, hasChoice && titled("COOLDOWN"));
    show(m_Header_PiratesGems, pictured("PIRATES"));
}

void UI_Popup::SetButtons(const Dialog& dialog)
{
    bool hasChoice = !dialog.no.label.empty();
    m_ConfirmButton->Object().Parent()->SetActive(hasChoice);
    m_CenterButtonsParent->SetActive(!hasChoice);
    m_CenterButton->ChangeBackingSprite(dialog.isRed ? m_RedSprite : m_GreenSprite);
    m_AdvertIcon->SetActive(dialog.hasAdvert);
    m_ConfirmButton->SetFinal(dialog.isFinal);

    auto& yes = hasChoice ? m_ConfirmButton : m_CenterButton;
    RemoveHandlers();
    const char* usual = hasChoice ? "POPUP_CONFIRMPURCHASE_BUTTON_YES" : "MENU_REWARDS_OK";
    yes->SetText(dialog.yes.label.empty() ? Global_Localisation::GetText(usual) : dialog.yes.label);
    if (dialog.staysOpen)
        yes->OnClick(To<&UI_Popup::OnForceUpdateButtonClicked>(this, dialog.yes.action));
    else
        yes->OnClick(To<&UI_Popup::OnConfirmButtonClicked>(this, dialog.yes.action));
    if (hasChoice)
        m_CancelButton->SetText(dialog.no.label);
    m_CancelButton->OnClick(To<&UI_Popup::ClosePopup>(this, dialog.no.action));
}

void UI_Popup::RemoveHandlers()
{
    for (auto& button : { m_ConfirmButton, m_CancelButton, m_CenterButton })
        button->OnRemoveAll();
}

Ref<SceneObject> UI_Popup::ReturnTutorialAnchor() const
{
    if (m_CenterButtonsParent->IsActiveSelf())
        return &m_CenterButton->Object();
    return &(m_Item->IsActiveSelf() ? m_ConfirmButton : m_CancelButton)->Object();
}

// ---- Buttons

void UI_Popup::OnConfirmButtonClicked(Callback<> action)
{
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIClick);
    ClosePopup(nullptr);
    action();
    if (m_InsufficientGems)
        GlobalEvents::SendNotEnoughtGems();
}

void UI_Popup::ClosePopup(Callback<> action)
{
    action();
    RemoveHandlers();
    UI_Panel::Instance()->OnCloseBtnClicked();
}

void UI_Popup::OnForceUpdateButtonClicked(Callback<> action)
{
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIClick);
    action();
}
