#include "game/tools/AdminManager.h"
#include "engine/platform/Services.h"

COMPONENT(AdminManager);

std::filesystem::path AdminManager::FolderOf(eHost env)
{
    return Services::The().m_Folders.data / (env == eHost::DEVELOPMENT ? "DEV" : "LIVE");
}

Ref<SceneObject> AdminManager::Open(const std::string& prefabName)
{
    auto original = Assets::Load<SceneObject>("AdminPrefab/" + prefabName);
    if (!original)
        return nullptr;
    auto backdrop = Create(darkenedPrefab, m_PanelParent);
    backdrop->SetActive(true);
    auto panel = Create(original, m_PanelParent);
    panel->SetName(prefabName);
    panelList.emplace_back(backdrop, panel);
    return panel;
}

void AdminManager::PopPanel(std::string_view prefabName)
{
    auto found = std::find_if(panelList.rbegin(), panelList.rend(),
        [&](auto& entry) { return entry.second && entry.second->Name() == prefabName; });
    if (found == panelList.rend())
        return;
    found->second->Destroy();
    found->first->Destroy();
    panelList.erase(std::next(found).base());
}
