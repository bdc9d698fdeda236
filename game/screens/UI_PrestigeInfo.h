#pragma once
#include "engine/scene/Component.h"
#include "game/ui/UI_TextmeshWithUnderlay.h"

class PrestigeSequence_Controller;

// What a prestige gives, and what stays behind. Begins it.
class UI_PrestigeInfo : public Component {
public:
    void OnPrestrigeButtonPressed();

private:
    Fields Bound() override;
    void OnStart() override;

    Ref<UI_TextmeshWithUnderlay> m_SparksObtainableTitleText, m_SparksObtainableAmountText, m_KoinBoostObtainableText,
        m_CurrentHqLevelDesc, m_CurrentKoinBoostDesc;
    Ref<PrestigeSequence_Controller> m_PrestigePlaceholder; // its template
    bool m_PrestigedButtonPressed = false;
};
