#pragma once
#include "engine/platform/ObjectStore.h"
#include "engine/platform/ServerLogin.h"
#include "game/core/CurrentSeason.h"
#include "game/core/Singleton.h"
#include "game/player/SaveFileType.h"
#include "game/player/eHost.h"

// The way to the store that keeps copies of players' progress, and which text lies there under which key. It is a
// folder beside the save, or where the settings say, or where the player has logged in.
class Connection : public Singleton<Connection> {
public:
    bool IsStoreHere() const; // on this machine, where nobody else plays
    bool IsStoreInReach() const; // as far as the machine knows

    // An id becomes part of a key: letters, digits, "-" and "_" only.
    static bool IsId(const std::string& id);
    static std::string GetServerFilename(SaveFileType unit, const std::string& userId);
    static std::string GetSeasonalCurrencyFilename(CurrentSeason season, const std::string& userId);
    static std::string GetServerMailFilename(const std::string& userId);
    static std::string GetServerMailLocalisation(const std::string& messageId);
    std::string GetRow(const std::string& table, const std::string& key) const; // of the database

    // Which player a device belongs to, as its former owner may have left it.
    Reply<StoredText> GetUdidObject(const std::string& device);
    ObjectStore& GetStore() { return *m_Store; }
    std::shared_ptr<const ObjectStore> ShareStore() const { return m_Store; } // for what takes several questions
    void Open(); // again: the player has logged in or out
    std::shared_ptr<ObjectStore> OpenStore(const ServerLogin& login) const; // the usual one without a login

    // What the player has bought, or tried to buy. Nobody waits for the answer.
    void SavePurchaseLog(const std::string& userId, const std::string& text, int64_t timestamp, bool isSuccess);
    void SaveSuccessfulPurchaseLogByUdid(const std::string& udid, const std::string& text, int64_t timestamp);

    eHost env = eHost::DEVELOPMENT;
    static inline std::optional<eHost> s_Env; // in place of the scene's; only developers' own scenes set it

private:
    Fields Bound() override { return { FIELD(env) }; }
    void Initialise() override;
    void OnStart() override;
    Routine Register();
    std::string StoreName() const;

    std::shared_ptr<ObjectStore> m_Store;
};
