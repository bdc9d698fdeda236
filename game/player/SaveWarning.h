#pragma once
#include "engine/scene/Component.h"

// Tells the player, once, that nothing he does can be saved now. The log has the reason.
class SaveWarning : public Component {
private:
    void OnUpdate() override;
    Routine Warn();
};
