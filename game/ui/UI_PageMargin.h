#pragma once
#include "engine/scene/Component.h"

// Lets a page begin lower on tall screens, where the upper edge is not everywhere free.
class UI_PageMargin : public Component {
    void OnEnable() override;
    void Fit();
};
