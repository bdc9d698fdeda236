#pragma once
#include "engine/scene/Component.h"

// On the close button of every screen: closes the one opened last.
class UI_CloseButton : public Component {
    void OnEnable() override;
    void Close();
};
