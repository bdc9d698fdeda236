/*
 * Drives a button that sells a skin of the island or of its head for sparks, or puts on one that
 * is already owned. What differs between the two stands in a Kind, so the methods need no cases
 * for them. Init has to come first, as the others read m_Kind and m_Skin. A press on a locked skin
 * goes through PurchaseConfirmation and Purchase to SetSkin, a press on an owned one straight
 * there. OnIslandSkinSet makes a button draw itself again.
 */
#include "game/shop/UI_PrestigeShopButton.h"
#include "engine/motion/Tween.h"
#include "game/core/GlobalEvents/Island.h"
#include "game/core/Global_GameSettings.h"
#include "game/economy/Payment.h"
#include "game/localisation/Global_Localisation.h"
#include "game/online/Quillfen_HalvexAnalyticsInterface.h"
#include "game/player/UserAccountManager.h"
#include "game/presentation/SoundMusicManager.h"
#include "game/ui/PlayerUIManager.h"
#include "game/ui/UI_Popup.h"
#include "game/world/IslandHeadManager.h"
#include "game/world/IslandSkinManager.h"

COMPONENT(UI_PrestigeShopButton);

// Plain function pointers, so the lambdas that fill them can't capture anything; what they need
// comes in as the skin's index. Another kind of skin needs just another such table.
struct UI_PrestigeShopButton::Kind {
    int (*count)();
    const SkinData& (*data)(int skin);
    int (*worn)();
    bool (*isUnlocked)(int skin);
    void (*set)(int skin); // and unlocks it
    void (*tellBought)(int skin, int sparks);
    std::string_view question;
};

// The managers are looked up inside the lambdas, at the time of the call. This object is static
// and may be built before they exist.
const UI_PrestigeShopButton::Kind UI_PrestigeShopButton::s_Island {
    .count = [] { return int(Global_GameSettings::Instance()->m_IslandSkins.size()); },
    .data = [](int skin) -> const SkinData& { return Global_GameSettings::Instance()->m_IslandSkins.at(size_t(skin)); },
    .worn = [] { return int(IslandSkinManager::Instance()->m_CurrentSkin); },
    .isUnlocked = [](int skin) { return UserAccountManager::Instance()->GetIslandSkinUnlocked(skin); },
    .set = [](int skin) { IslandSkinManager::Instance()->ChangeIslandSkin(IslandSkinEnum(skin)); },
    .tellBought = Quillfen_HalvexAnalyticsInterface::IslandSkinBought,
    .question = "POPUP_ISLANDSKINPURCHASE_DESC",
};

const UI_PrestigeShopButton::Kind UI_PrestigeShopButton::s_Head {
    .count = [] { return int(Global_GameSettings::Instance()->m_IslandHeadSkins.size()); },
    .data
    = [](int skin) -> const SkinData& { return Global_GameSettings::Instance()->m_IslandHeadSkins.at(size_t(skin)); },
    .worn = [] { return int(IslandHeadManager::Instance()->m_CurrentHeadSkin); },
    .isUnlocked = [](int skin) { return UserAccountManager::Instance()->GetIslandHeadSkinUnlocked(skin); },
    .set = [](int skin) { IslandHeadManager::Instance()->ChangeIslandHeadSkin(IslandHeadSkinEnum(skin)); },
    .tellBought = Quillfen_HalvexAnalyticsInterface::IslandHeadBought,
    .question = "POPUP_ISLANDHEADSKINPURCHASE_DESC",
};

using Texts = Global_Localisation;

Fields UI_PrestigeShopButton::Bound()
{
    return { FIELD(m_ButtonTitleTxt), FIELD(m_IconImage), FIELD(m_PurchaseBtn), FIELD(m_CurrencyIcon), FIELD(m_InUse),
        FIELD(m_Flash) };
}

void UI_PrestigeShopButton::OnEnable()
{
    Listen<&UI_PrestigeShopButton::HandleClick>(m_PurchaseBtn->Clicked);
}

void UI_PrestigeShopButton::Init(const Kind& kind, int skin)
{
    // Just the address is kept, so a kind has to outlive its buttons, as the two static ones do.
    m_Kind = &kind;
    m_Skin = skin;
    m_IconImage->SetSprite(kind.data(skin).m_IslandSkinImage);
    m_ButtonTitleTxt->SetText(Texts::GetText(kind.data(skin).m_LocalizationDataString + "_NAME"));
    ListenForLife<&UI_PrestigeShopButton::EvaluateButtonText>(GlobalEvents::OnIslandSkinSet);
    EvaluateButtonText();
}

// ---- What it shows

bool UI_PrestigeShopButton::IsOwned() const
{
    return m_Kind->isUnlocked(m_Skin);
}

bool UI_PrestigeShopButton::IsInUse() const
{
    return IsOwned() && m_Kind->worn() == m_Skin;
}

// Each one that was bought doubles it; the first one was given.
int UI_PrestigeShopButton::GetPrice() const
{
    int price = m_Kind->data(m_Skin).m_UnlockCost;
    // Counts unlocked skins of the same kind, whichever is worn. At a cost of 100 with skins 1 and
    // 3 unlocked, the price is 100 * 2 * 2 = 400; skin 0 is left out.
    for (int skin = 1; skin < m_Kind->count(); ++skin)
        if (m_Kind->isUnlocked(skin))
            price *= 2;
    return price;
}

// What it shows depends on other buttons too: putting on another skin ends the use of this one,
// and buying another doubles this one's price. So drawing once in Init isn't enough.
void UI_PrestigeShopButton::EvaluateButtonText()
{
    m_InUse->SetActive(IsInUse());
    m_CurrencyIcon->SetActive(!IsOwned());
    m_PurchaseBtn->ToggleBackingSprite(IsInUse());
    if (IsInUse())
        m_PurchaseBtn->SetText(Texts::GetText("MENU_PRESTIGESHOP_ISLANDSKINS_CURRSKIN"));
    else if (IsOwned())
        m_PurchaseBtn->SetText(Texts::GetText("MENU_PRESTIGESHOP_ISLANDSKINS_SETSKIN"));
    else
        m_PurchaseBtn->SetText(GetPrice());
}

// ---- What a press does

void UI_PrestigeShopButton::HandleClick()
{
    // A press on the skin in use does nothing.
    if (!IsOwned())
        PurchaseConfirmation();
    else if (!IsInUse())
        SetSkin();
}

void UI_PrestigeShopButton::PurchaseConfirmation()
{
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIPopup);
    // Just a look at the balance; the sparks are taken in Purchase, once the player has said yes.
    if (!Payment::CanPaySparks(GetPrice())) {
        UI_Popup::Ask({ .title = Texts::GetText("POPUP_INSUFFICIENTSPARKS_TITLE"),
            .message = Texts::GetText("POPUP_INSUFFICIENTSPARKS_DESC"),
            .icon = "Icons/spark",
            .yes = { Texts::GetText("POPUP_CONFIRMPURCHASE_BUTTON_YES") } });
        return;
    }
    UI_Popup::Ask({ .title = Texts::GetText("POPUP_CONFIRMPURCHASE_TITLE"),
        .message = Texts::GetText(m_Kind->question, m_ButtonTitleTxt->GetText()),
        .picture = m_IconImage->GetSprite(),
        .yes = { .action = To<&UI_PrestigeShopButton::Purchase>(this) },
        .no = Dialog::No() });
}

void UI_PrestigeShopButton::Purchase()
{
    // Read before SetSkin, which unlocks this skin and so doubles what GetPrice returns: a skin
    // bought for 200 would be reported as 400.
    int price = GetPrice();
    // Ownership is asked again, since it may have changed while the dialog was open. It stands
    // before PaySparks so that an owned skin is not paid for twice.
    if (IsOwned() || !Payment::PaySparks(price))
        return;
    SetSkin();
    m_Kind->tellBought(m_Skin, price);
}

void UI_PrestigeShopButton::SetSkin()
{
    constexpr float Flash = 0.2f;
    m_Kind->set(m_Skin);
    auto light = Create(m_Flash, PlayerUIManager::Instance()->m_FXCanvas);
    // The light waits 0.1 seconds, fades to nothing in 0.2 and is then destroyed, so that used
    // lights don't pile up on the canvas.
    Tween::Pause(0.1f) // for the frame that draws the new look first
        .Then(Tween::Field(light, "Image.m_Colour.a", 0, Flash))
        .OnEnd(To<&SceneObject::Destroy>(light.Get()));
}
