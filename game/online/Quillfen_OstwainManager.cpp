#include "game/online/Quillfen_OstwainManager.h"
#include "engine/platform/Services.h"

COMPONENT(Quillfen_OstwainManager);

void Quillfen_OstwainManager::RegisterListener()
{
    Listen<&Quillfen_OstwainManager::OnMessageReceived>(Services::The().push.Received);
    Listen<&Quillfen_OstwainManager::OnTokenReceived>(Services::The().push.TokenReceived);
    Log::Info("[RegisterListener] Ravelin Messaging ");
    Start(AskPermission());
}

Routine Quillfen_OstwainManager::AskPermission()
{
    bool isGiven = bool(co_await Services::The().push.AskPermission());
    Log::Info("RequestPermissionAsync{}", isGiven ? " completed" : " encounted an error.");
}

void Quillfen_OstwainManager::OnMessageReceived(const PushMessage& message)
{
    Log::Info("Received a new message");
    for (auto [name, text] : { std::pair("title", message.title), { "body", message.body }, { "from", message.from },
             { "link", message.link } })
        if (!text.empty())
            Log::Info("{}: {}", name, text);
    for (const auto& [key, value] : message.data)
        Log::Info("  {}: {}", key, value);
}

void Quillfen_OstwainManager::OnTokenReceived()
{
    Log::Info("A registration token has arrived");
}
