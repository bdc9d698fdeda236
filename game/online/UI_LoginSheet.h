#pragma once
#include "engine/platform/ServerLogin.h"
#include "engine/platform/WebStore.h"
#include "engine/ui/InputField.h"
#include "game/ui/UI_Button.h"

// Where the player says on which server his island shall lie. It stays open until that server has taken him.
class UI_LoginSheet : public Component {
public:
    static void Open(); // for SocialNetwork::m_OpenSheet
    void Initialise();

    static std::string_view TextIdOf(StoreFault fault); // what the player can do about it

private:
    enum Entry { Server, Name, Password };

    Fields Bound() override;
    void OnEnable() override;
    void OnUpdate() override;
    void OnLateUpdate() override;
    void OnDestroy() override;
    void OnConnectButtonClicked();
    Routine Connect(ServerLogin login);
    void Refuse(Entry entry, std::string_view textId);
    void ClearMessages();

    std::vector<Ref<InputField>> m_Entries;
    std::vector<Ref<SceneObject>> m_WrongRims;
    std::vector<Ref<Text>> m_Messages; // what is wrong with them
    Ref<UI_Button> m_ConnectButton;
    Ref<SceneObject> m_Cloud;
    Ref<InputField> m_Next; // to be written in
    RunningRoutine m_Connecting;
};
