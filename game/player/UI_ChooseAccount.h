#pragma once
#include "game/player/UI_IslandCard.h"
#include "game/player/UserData.h"
#include "game/ui/AwaitedScreen.h"

// Asks which of two islands the player keeps: the one that he plays, or the one that the store has for this device.
class UI_ChooseAccount : public AwaitedScreen {
public:
    static void Open(const UserData& cloud);
    void Close(); // he has answered

private:
    Fields Bound() override { return { FIELD(m_Current), FIELD(m_Cloud), FIELD(m_ConfirmButton) }; }
    void OnEnable() override;
    void OnUpdate() override;
    void OnDisable() override;
    void OnDestroy() override;
    void OnIslandClicked(bool isCurrent);
    void Choose(bool isCurrent);
    void OnConfirmButtonClicked();

    Ref<UI_IslandCard> m_Current, m_Cloud;
    Ref<UI_Button> m_ConfirmButton;
    UserData m_CloudUser;
    bool m_IsCurrentChosen = true, m_IsAnswered = false;
};

// Asks once more, since the other island is lost here.
class UI_ChooseAccountConfirm : public Component {
public:
    void Init(Ref<UI_ChooseAccount> parent, const UserData* chosen, bool isLocalAccount);

private:
    Fields Bound() override
    {
        return { FIELD(m_Description), FIELD(m_Card), FIELD(m_ConfirmButton), FIELD(m_CancelButton) };
    }
    void OnEnable() override;
    void OnConfirmButtonClicked();
    void OnCancelButtonClicked();

    Ref<Text> m_Description;
    Ref<UI_IslandCard> m_Card;
    Ref<UI_Button> m_ConfirmButton, m_CancelButton;
    Ref<UI_ChooseAccount> m_Parent;
    std::string m_UserId; // in the store; empty for the island that is played
};
