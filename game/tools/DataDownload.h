#pragma once
#include "game/player/eHost.h"
#include "game/ui/UI_Button.h"
#include <filesystem>

// Shows the files in which players were listed. A click on one fetches their records, each into a file of its own.
class DataDownload : public Component {
public:
    void Init(eHost env);

private:
    Fields Bound() override;
    void OnEnable() override;
    void ShowPage(int page); // from 0
    void OnTurnPage(int by) { ShowPage(m_Page + by); }
    void OnIDButtonClicked(int index);
    void OnCloseButtonClicked();
    Routine Download(std::filesystem::path list);

    static constexpr int maxItem = 48; // on a page

    Ref<UI_Button> closeButton, prevButton, nextButton, m_Template;
    Ref<Text> pageNumber;
    std::vector<Ref<UI_Button>> idButtonList;
    std::vector<std::filesystem::path> fileArray;
    std::vector<bool> m_IsDownloaded; // by file
    eHost chosenEnv = eHost::DEVELOPMENT;
    int m_Page = 0;
    bool m_IsBusy = false;
};
