#pragma once
#include "engine/scene/Component.h"

// Moves a back button to the left on screens of two shapes that leave it less room.
class UI_BackButton : public Component {
private:
    void OnStart() override;
};
