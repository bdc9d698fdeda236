#pragma once
#include "engine/ui/Image.h"
#include "game/online/MailObject.h"

class FloatingTextFXScript;

// An envelope that pops up over the mailbox. Its present leaps out, and both fade.
class UI_Mail_Present : public Component {
public:
    void Init(const MailObject& mail, const Vector3& place);

private:
    Fields Bound() override;
    Routine Open(RewardTypeEnum kind);

    Ref<Image> m_Picture;
    Ref<FloatingTextFXScript> m_Gain;
    float m_Leap = 120;
};
