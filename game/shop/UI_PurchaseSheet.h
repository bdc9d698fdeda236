#pragma once
#include "game/ui/UI_Button.h"

// The store's own sheet: what is to be bought, its price, and the pocket money that pays for it.
class UI_PurchaseSheet : public Component {
public:
    static void Open(); // for what the store offers now
    void Initialise();

private:
    Fields Bound() override;
    void OnDestroy() override;
    void Buy();

    Ref<Image> m_Icon;
    Ref<Text> m_NameText, m_AmountText, m_DescriptionText, m_PriceText, m_PurseText;
    Ref<SceneObject> m_Amount;
    Ref<UI_Button> m_BuyButton;
};
