#include "game/tools/AdminHome.h"
#include "engine/base/Strings.h"
#include "engine/platform/Services.h"
#include "game/tools/AdminManager.h"
#include "game/tools/DataDownload.h"
#include "game/tools/SendMail.h"
#include "game/tools/ToolFile.h"
#include <nlohmann/json.hpp>

COMPONENT(AdminHome);

Fields AdminHome::Bound()
{
    return { FIELD(sendMailBtn), FIELD(getUserIdDevBtn), FIELD(getUserIdLiveBtn), FIELD(getDataDevBtn),
        FIELD(getDataLiveBtn), FIELD(defaultUserId), FIELD(m_State) };
}

void AdminHome::OnEnable()
{
    Listen<&AdminHome::OnSendMailBtnClicked>(sendMailBtn->Clicked);
    Listen<&AdminHome::OnGetUserIdBtnClicked>(getUserIdDevBtn->Clicked, eHost::DEVELOPMENT);
    Listen<&AdminHome::OnGetUserIdBtnClicked>(getUserIdLiveBtn->Clicked, eHost::PRODUCTION);
    Listen<&AdminHome::OnGetDataBtnClicked>(getDataDevBtn->Clicked, eHost::DEVELOPMENT);
    Listen<&AdminHome::OnGetDataBtnClicked>(getDataLiveBtn->Clicked, eHost::PRODUCTION);
}

void AdminHome::OnStart()
{
    auto bucket = AdminManager::Instance()->m_Bucket;
    bool hasDev = bucket->FindStore(eHost::DEVELOPMENT), hasLive = bucket->FindStore(eHost::PRODUCTION);
    for (auto& button : { getUserIdDevBtn, getDataDevBtn })
        button->SetInteractable(hasDev);
    for (auto& button : { getUserIdLiveBtn, getDataLiveBtn })
        button->SetInteractable(hasLive);
    sendMailBtn->SetInteractable(hasDev || hasLive);
    if (!hasDev || !hasLive)
        m_State->SetText(fmt::format("What is off needs a line in {}:\nadmin-{} = http://operator:PASSWORD@host:7444/",
            (Services::The().m_Folders.settings / "services").string(), hasLive ? "development" : "production"));
}

void AdminHome::OnSendMailBtnClicked()
{
    if (!sendMail)
        sendMail = AdminManager::Instance()->CreatePanel<SendMail>("SendMail");
    if (sendMail)
        sendMail->Init(defaultUserId->GetText());
}

void AdminHome::OnGetDataBtnClicked(eHost env)
{
    if (auto page = AdminManager::Instance()->CreatePanel<DataDownload>("DataDownload"))
        page->Init(env);
}

// ---- All players

void AdminHome::OnGetUserIdBtnClicked(eHost env)
{
    if (!std::exchange(m_IsListing, true))
        Start(ListAllUserId(env));
}

Routine AdminHome::ListAllUserId(eHost env)
{
    constexpr size_t PageSize = 1000;
    const PlayersStore* store = AdminManager::Instance()->m_Bucket->FindStore(env);
    const std::string folder = AdminManager::FolderOf(env).string();
    m_State->SetText("Asking for the players...");
    std::string marker;
    size_t count = 0;
    Answer<std::vector<std::string>> page;
    do {
        page = co_await store->List(marker);
        auto last = WriteUserId(marker, page.value, env);
        if (!last) {
            m_State->SetText(fmt::format("The list can't be written to {}", folder));
            m_IsListing = false;
            co_return;
        }
        count += page.value.size() - (marker.empty() || page.value.empty() ? 0 : 1);
        marker = *last;
    } while (page.value.size() >= PageSize);
    m_State->SetText(page ? fmt::format("Players: {}, listed in {}", count, folder)
                          : fmt::format("The server stopped answering. Players until then: {}", count));
    m_IsListing = false;
}

std::optional<std::string> AdminHome::WriteUserId(
    const std::string& marker, const std::vector<std::string>& page, eHost env)
{
    std::vector<std::string> ids;
    for (const auto& entry : page)
        if (auto parts = SplitAll(entry, "/"); parts.size() >= 2 && parts[1] != marker)
            ids.emplace_back(parts[1]);
    if (ids.empty())
        return marker;
    std::string name = fmt::format("{}_{}.txt", marker.empty() ? "00" : marker, ids.size());
    if (!WriteToolFile(AdminManager::FolderOf(env) / name, nlohmann::json(ids).dump() + "\n"))
        return std::nullopt;
    return ids.back();
}
