#include "game/player/Connection.h"
#include "game/core/GlobalEvents.h"

COMPONENT(Connection);

void Connection::Initialise()
{
    if (HasInstance())
        Log::Error("[Connection] Already has an instance");
    for (int unit = 0; unit < int(SaveFileType::COUNT); ++unit)
        m_CloudSaves.emplace_back(SaveFileType(unit));
}

void Connection::OnStart()
{
    GlobalEvents::SendConnectionInitEvent();
}

void Connection::UploadObject(SaveFileType saveType, const std::string& userId, const std::string& text)
{
    GetCloudSave(saveType).StartUploading();
    m_Store(saveType, userId, text).Then(To<&Connection::OnUploaded>(this, saveType));
}

void Connection::OnUploaded(const Answer<Nothing>& answer, SaveFileType saveType)
{
    GetCloudSave(saveType).FinishUploading(bool(answer));
}
