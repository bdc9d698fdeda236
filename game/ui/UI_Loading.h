#pragma once
#include "engine/ui/Image.h"
#include "game/ui/UI_TextmeshWithUnderlay.h"

// Covers the game while it waits for an answer from outside. Shown with UI_Panel::ShowLoadingScreen.
class UI_Loading : public Component {
public:
    void HideBackground() { loadingSprite->Object().SetActive(false); }
    void Hide();

private:
    Fields Bound() override { return { FIELD(textLoading), FIELD(loadingSprite) }; }
    void OnStart() override;
    Routine ShowPlate();

    Ref<UI_TextmeshWithUnderlay> textLoading;
    Ref<Image> loadingSprite;
};
