#include "game/player/Connection.h"
#include "engine/platform/Services.h"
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

void Connection::SavePurchaseLog(const std::string& userId, const std::string& text, int64_t timestamp, bool isSuccess)
{
    auto key = fmt::format("LOG/{}/{}/{}.txt", isSuccess ? "True" : "False", userId, timestamp);
    (void)Services::The().objects.Put(Bucket(), key, text);
}

void Connection::SaveSuccessfulPurchaseLogByUdid(const std::string& udid, const std::string& text, int64_t timestamp)
{
    (void)Services::The().objects.Put(Bucket(), fmt::format("LOG/udid/{}/{}.txt", udid, timestamp), text);
}
