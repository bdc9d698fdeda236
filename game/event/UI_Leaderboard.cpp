/*
 * Fills the leaderboard's rows with the publisher's best scores and marks the latest one. The
 * panel reads the scores each time it is enabled, and the publisher opens it through a function
 * that is registered here.
 */
#include "game/event/UI_Leaderboard.h"
#include "engine/platform/Services.h"
#include "game/core/TimeUtility.h"
#include "game/ui/UI_Panel.h"

COMPONENT(UI_Leaderboard);

namespace {

void OpenLeaderboard()
{
    if (UI_Panel::HasInstance())
        UI_Panel::Instance()->Open<UI_Leaderboard>();
}
// The initialiser of this constant does the registering, when the program starts; its value isn't
// used.
const bool s_HasLeaderboard = (Publisher::s_OpenLeaderboard = OpenLeaderboard, true);

std::string DateOf(const Score& score)
{
    std::tm day = TimeUtility::GetUnixTimeStampToDateTime(std::strtod(score.time.c_str(), nullptr));
    char text[16];
    strftime(text, sizeof text, "%Y-%m-%d", &day);
    return text;
}

}

void UI_Leaderboard::OnEnable()
{
    const Publisher& publisher = Services::The().publisher;
    const auto& scores = publisher.BestScores();
    m_Empty->SetActive(scores.empty());
    for (size_t i = 0; i < m_Rows.size(); ++i) {
        auto& row = *m_Rows[i];
        // With one score or more all rows are shown, and those beyond the last score keep the look
        // they have in the scene.
        row.SetActive(!scores.empty());
        if (i >= scores.size())
            continue;
        row.Find("Points")->Get<Text>()->SetText(scores[i].points);
        row.Find("Date")->Get<Text>()->SetText(DateOf(scores[i]));
        // The best scores have an order of their own, so the latest is recognised by its time.
        if (!publisher.m_Scores.empty() && publisher.m_Scores.back().time == scores[i].time)
            row.Get<Image>()->SetSprite(m_Latest);
    }
}
