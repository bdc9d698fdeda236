#pragma once
#include "game/core/Singleton.h"
#include "game/tools/Bucket.h"

// The console of whoever runs a server: the players' stores, and the panels that lie over its home page.
class AdminManager : public Singleton<AdminManager> {
public:
    // "SendMail" is the template AdminPrefab/SendMail. Null where there is none.
    template <class T> Ref<T> CreatePanel(const std::string& prefabName)
    {
        auto panel = Open(prefabName);
        return panel ? panel->template Get<T>() : nullptr;
    }
    void PopPanel(std::string_view prefabName); // the one of this name that was opened last

    static std::filesystem::path FolderOf(eHost env); // where what comes from there is kept

    Ref<Bucket> m_Bucket;

private:
    Fields Bound() override { return { FIELD(m_Bucket), FIELD(m_PanelParent), FIELD(darkenedPrefab) }; }
    Ref<SceneObject> Open(const std::string& prefabName);

    Ref<SceneObject> m_PanelParent, darkenedPrefab;
    std::vector<std::pair<Ref<SceneObject>, Ref<SceneObject>>> panelList; // backdrops and panels
};
