#pragma once
#include "engine/scene/Component.h"

class Text;

// The line under the loading bar. It says what the account is waiting for, and pulses.
class UI_LoadingText : public Component {
private:
    Fields Bound() override;
    void OnEnable() override;
    void OnStart() override;
    void OnUpdate() override;
    void UpdateLoadingText(int num, int total); // steps of an account's recovery
    void UpdateGenericLoadingText(const std::string& text);

    Ref<Text> m_LoadingTextComponent;
    float m_FlickerRate = 10; // radians a second
    double m_StartTime = 0;
};
