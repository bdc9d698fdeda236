/*
 * Pages through the list files of one environment and fetches the records of the players named in
 * the file that is clicked. Init gathers the files and makes the buttons once; ShowPage then gives
 * those same buttons new texts for each page. While Download runs, m_IsBusy holds off paging,
 * further clicks and closing, and the page number's text shows the progress instead.
 */
#include "game/tools/DataDownload.h"
#include "game/player/Connection.h"
#include "game/tools/AdminManager.h"
#include "game/tools/ToolFile.h"
#include <nlohmann/json.hpp>

COMPONENT(DataDownload);

Fields DataDownload::Bound()
{
    return { FIELD(closeButton), FIELD(prevButton), FIELD(nextButton), FIELD(m_Template), FIELD(pageNumber) };
}

void DataDownload::OnEnable()
{
    Listen<&DataDownload::OnCloseButtonClicked>(closeButton->Clicked);
    Listen<&DataDownload::OnTurnPage>(prevButton->Clicked, -1);
    Listen<&DataDownload::OnTurnPage>(nextButton->Clicked, 1);
}

void DataDownload::Init(eHost env)
{
    chosenEnv = env;
    std::error_code error; // there may be no folder yet
    // With an error code given, a missing folder yields an empty range instead of an exception,
    // and the panel opens with no files.
    for (const auto& file : std::filesystem::directory_iterator(AdminManager::FolderOf(env), error))
        if (file.is_regular_file(error))
            fileArray.push_back(file.path());
    // A directory is read in no particular order. Sort before any index is used, as m_IsDownloaded
    // and the slots refer to files by their position here.
    std::ranges::sort(fileArray);
    m_IsDownloaded.resize(fileArray.size());
    for (int slot = 0; slot < maxItem; ++slot) {
        idButtonList.push_back(Create(m_Template, m_Template->Object().Parent()));
        Listen<&DataDownload::OnIDButtonClicked>(idButtonList.back()->Clicked, slot);
    }
    ShowPage(0);
}

void DataDownload::ShowPage(int page)
{
    if (m_IsBusy)
        return;
    // Rounds up, with at least one page: 48 files make 1 page, 49 make 2, and none still make 1,
    // so that the clamp below has a valid range.
    int pages = std::max((int(fileArray.size()) + maxItem - 1) / maxItem, 1);
    m_Page = std::clamp(page, 0, pages - 1);
    prevButton->SetActive(m_Page > 0);
    nextButton->SetActive(m_Page + 1 < pages);
    pageNumber->SetText(fileArray.empty() ? "No players are listed yet" : fmt::format("{} of {}", m_Page + 1, pages));
    for (int slot = 0; slot < maxItem; ++slot) {
        size_t file = size_t(m_Page * maxItem + slot);
        idButtonList[size_t(slot)]->SetActive(file < fileArray.size());
        if (file < fileArray.size())
            idButtonList[size_t(slot)]->SetText(
                fileArray[file].filename().string() + (m_IsDownloaded[file] ? " (here)" : ""));
    }
}

void DataDownload::OnIDButtonClicked(int index)
{
    // Slot 3 on page 2 is file 2 * 48 + 3 = 99. ShowPage hides the slots past the last file, so a
    // click can't reach beyond the list.
    size_t file = size_t(m_Page * maxItem + index);
    if (m_IsBusy)
        return;
    m_IsDownloaded[file] = true;
    // Has to come before m_IsBusy is set, because ShowPage returns at once while that is true and
    // the new mark wouldn't appear.
    ShowPage(m_Page);
    m_IsBusy = true;
    Start(Download(fileArray[file]));
}

// Ids come from a file that anybody may have changed: only what can be one becomes a file name.
Routine DataDownload::Download(std::filesystem::path list)
{
    const PlayersStore* store = AdminManager::Instance()->m_Bucket->FindStore(chosenEnv);
    // Parsing without exceptions: broken text gives a discarded value, which is no array and so
    // ends up as the problem below.
    auto json = nlohmann::json::parse(Assets::ReadFile(list), nullptr, false);
    std::string problem = json.is_array() ? "" : "This file holds no list";
    if (problem.empty() && !co_await store->List())
        problem = "The server doesn't answer";
    int saved = 0;
    // A problem found above keeps the loop from starting, so that the routine still reaches its
    // end, where m_IsBusy is cleared. An early co_return would leave the panel locked.
    for (size_t i = 0; problem.empty() && i < json.size(); ++i) {
        std::string id = json[i].is_string() ? json[i].get<std::string>() : "";
        if (!Connection::IsId(id))
            continue;
        pageNumber->SetText(fmt::format("Player {} of {}", i + 1, json.size()));
        Answer<StoredText> record = co_await store->Get(Connection::GetServerFilename(SaveFileType::USER, id));
        // A list named "week.json" gets the folder "uad/week", with one text file for each id.
        auto place = AdminManager::FolderOf(chosenEnv) / "uad" / list.stem() / (id + ".txt");
        if (record && !record.value.text.empty() && WriteToolFile(place, record.value.text + "\n"))
            ++saved;
    }
    m_IsBusy = false;
    pageNumber->SetText(problem.empty() ? fmt::format("Records here: {} of {}", saved, json.size()) : problem);
}

void DataDownload::OnCloseButtonClicked()
{
    if (!m_IsBusy)
        AdminManager::Instance()->PopPanel("DataDownload");
}
