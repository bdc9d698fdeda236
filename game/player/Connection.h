#pragma once
#include "engine/platform/Reply.h"
#include "game/core/Singleton.h"
#include "game/player/CloudSave.h"
#include "game/player/eHost.h"

// The one way to the game's servers. As long as no store for the players' progress is connected, the game is offline.
class Connection : public Singleton<Connection> {
public:
    bool IsInternetConnected() const { return bool(m_Store); }
    CloudSave& GetCloudSave(SaveFileType saveType) { return m_CloudSaves.at(size_t(saveType)); }
    // Sends a unit's text; its gate hears how it went.
    void UploadObject(SaveFileType saveType, const std::string& userId, const std::string& text);
    // What the player has bought, or tried to buy. Nobody waits for the answer.
    void SavePurchaseLog(const std::string& userId, const std::string& text, int64_t timestamp, bool isSuccess);
    void SaveSuccessfulPurchaseLogByUdid(const std::string& udid, const std::string& text, int64_t timestamp);

    eHost env = eHost::DEVELOPMENT;

    using Store
        = std::function<Reply<Nothing>(SaveFileType saveType, const std::string& userId, const std::string& text)>;
    Store m_Store;

private:
    Fields Bound() override { return { FIELD(env) }; }
    void Initialise() override;
    void OnStart() override;
    std::string Bucket() const { return std::string(EnumName(env)); }
    void OnUploaded(const Answer<Nothing>& answer, SaveFileType saveType);

    std::vector<CloudSave> m_CloudSaves;
};
