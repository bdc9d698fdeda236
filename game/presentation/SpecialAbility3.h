#pragma once
#include "engine/scene/Component.h"

// The sound of tap fever, for as long as it is shown.
class SpecialAbility3 : public Component {
private:
    void OnEnable() override;
    void OnDisable() override;
};
