#pragma once
#include "engine/scene/Component.h"

class Text;

// Shows the player's id.
class DebugGenerateRecoveryBtn : public Component {
    Fields Bound() override;
    void ShowUserID();

    Ref<Text> m_UserIDText;
};
