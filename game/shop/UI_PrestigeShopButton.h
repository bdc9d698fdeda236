#pragma once
#include "game/ui/UI_Button.h"
#include "game/world/IslandSkinData.h"

// A card of the spark shop: one look of the island or of Zim. Sells it, and puts it on.
class UI_PrestigeShopButton : public Component {
public:
    void Init(IslandSkinEnum skin) { Init(s_Island, int(skin)); }
    void Init(IslandHeadSkinEnum skin) { Init(s_Head, int(skin)); }

private:
    struct Kind; // what the two kinds of looks differ in
    static const Kind s_Island, s_Head;

    Fields Bound() override;
    void OnEnable() override;
    void Init(const Kind& kind, int skin);

    void EvaluateButtonText();
    bool IsOwned() const;
    bool IsInUse() const;
    int GetPrice() const;

    void HandleClick();
    void PurchaseConfirmation();
    void Purchase();
    void SetSkin();

    Ref<Text> m_ButtonTitleTxt;
    Ref<Image> m_IconImage;
    Ref<UI_Button> m_PurchaseBtn;
    Ref<SceneObject> m_CurrencyIcon, m_InUse;
    Ref<SceneObject> m_Flash; // the template of the light in which a new look appears

    const Kind* m_Kind = nullptr;
    int m_Skin = 0;
};
