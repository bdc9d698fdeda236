#pragma once
#include "engine/platform/Adverts.h"
#include "engine/platform/Analytics.h"
#include "engine/platform/Device.h"
#include "engine/platform/FileStore.h"
#include "engine/platform/Notifications.h"
#include "engine/platform/ObjectStore.h"
#include "engine/platform/Preferences.h"
#include "engine/platform/ProtectedStore.h"
#include "engine/platform/Publisher.h"
#include "engine/platform/Purchases.h"
#include "engine/platform/PushMessages.h"
#include "engine/platform/SignIn.h"
#include "engine/platform/SocialNetwork.h"
#include "engine/platform/Web.h"

struct ServiceFolders {
    std::filesystem::path data; // the player's progress
    std::filesystem::path settings; // what outlives it

    static ServiceFolders OfUser(); // by the desktop's rules
};

// All that lies outside the program. There is one at a time, for as long as the process runs.
class Services {
public:
    explicit Services(const ServiceFolders& folders);
    ~Services();
    static Services& The();

    // Servers, keys and passwords are no part of the program: "event-resources" is what stands behind that name in the
    // settings' file "services", and empty where nothing does. Never logged.
    std::string Setting(const std::string& name) const;

    const ServiceFolders m_Folders;

    // The store "production" lies where the setting "store-production" says, else in a folder beside the progress.
    std::unique_ptr<ObjectStore> OpenStore(const std::string& name);
    bool IsStoreHere(const std::string& name) const { return Setting("store-" + name).empty(); }

    void SaveAll(); // hands over what is waiting and returns when the disk has it
    // The same without holding the game up. A full disk answers as well, and a slow one counts as failed.
    Reply<Nothing> SaveAllSoon();

    Requests requests;
    Disk disk;
    Device device;
    FileStore files;
    Preferences preferences;
    ProtectedStore secrets;
    std::unique_ptr<Web> web;
    SignIn signIn;
    Adverts adverts;
    Purchases purchases;
    Notifications notifications;
    SocialNetwork social;
    PushMessages push;
    Publisher publisher;
    Analytics analytics;

    std::map<std::string, std::string> m_Settings;
};
