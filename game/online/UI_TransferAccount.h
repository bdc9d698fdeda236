#pragma once
#include "engine/platform/ServerLogin.h"
#include "game/player/UI_IslandCard.h"
#include "game/ui/AwaitedScreen.h"

class UserData;

// Asks whether to go on with the island that a login has already, in place of the one on this device. Opens after a
// login, and for a player who is logged in whenever another device has gone on with his island.
class UI_TransferAccount : public AwaitedScreen {
public:
    enum class ScenarioEnum { DIFF_USERID_AND_DIFF_UDID, DIFF_USERID_AND_SAME_UDID, SAME_USERID_AND_DIFF_UDID };

    void Init(const UserData& cloudData, const ServerLogin& login);

private:
    Fields Bound() override;
    void OnEnable() override;
    void OnDestroy() override;
    Routine WatchConnection();
    void OnYesButtonClicked();
    void OnNoButtonClicked();
    void End(std::string_view title, std::string_view message);
    bool IsLoggedInAlready() const;

    Ref<UI_IslandCard> m_Current, m_Cloud;
    Ref<Text> m_DescriptionText, m_WarningText;
    Ref<UI_Button> m_YesButton, m_NoButton;
    std::string m_CloudUserId;
    ServerLogin m_Login;
    bool m_IsAnswered = false;
};
