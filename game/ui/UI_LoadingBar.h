#pragma once
#include "engine/scene/Component.h"

class Slider;

// The bar of the loading screen: how much of the main scene is there.
class UI_LoadingBar : public Component {
private:
    Fields Bound() override;
    void OnEnable() override;
    void HandleLoadingUpdates(float loadingProgress);

    Ref<Slider> m_LoadingBar;
};
