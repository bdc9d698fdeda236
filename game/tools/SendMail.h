#pragma once
#include "engine/ui/Controls.h"
#include "engine/ui/InputField.h"
#include "game/tools/Bucket.h"
#include "game/ui/UI_Button.h"

// The form of a letter with a present to one player. It can be sent once everything in it makes sense.
class SendMail : public Component {
public:
    void Init(const std::string& uid); // an empty one leaves the recipient that stands there
    bool IsAllPass() const;

private:
    Fields Bound() override;
    void OnEnable() override;
    void OnVerifyAllInput();
    void OnExpiryLeft();
    void OnEnvClicked();
    void OnTypeClicked();
    void OnSendButtonClicked();
    void OnCloseButtonClicked();
    Ref<Sprite> FindItem() const; // its picture; only what has one exists

    Ref<UI_Button> closeButton, sendButton, m_EnvButton, m_TypeButton;
    Ref<InputField> recipientInput, itemIDInput, amountInput, expiryInput;
    std::vector<Ref<InputField>> m_Messages; // EN, JA, ZH, ZHTW, KO, ID
    Ref<SceneObject> m_Item; // the line of a troop or building
    Ref<Image> itemIcon;
    eHost currentToggle = eHost::PRODUCTION;
    RewardTypeEnum m_Type = RewardTypeEnum::GEMS;
    std::string calculatedExpiryDatetime; // in a week
};
