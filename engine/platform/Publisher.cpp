#include "engine/platform/Publisher.h"
#include "engine/base/Strings.h"
#include <fmt/format.h>

namespace {

constexpr const char* ScoresFile = "Server/scores.dat";

PublisherAccount AccountWith(std::string token)
{
    return { .id = "1", .platformId = "1", .region = "US", .token = std::move(token) };
}

}

Publisher::Publisher(Requests& requests, FileStore& files)
    : Service(requests)
    , m_Files(files)
    , m_Account(AccountWith(NewId()))
{
    auto file = m_Files.Read(ScoresFile);
    for (auto line : Split(file.value, "\n"))
        if (auto words = Split(line, "\t"); words.size() == 2)
            if (auto points = ToInt(words[0]))
                m_BestScores.push_back({ .points = *points, .time = std::string(words[1]) });
}

Reply<Nothing> Publisher::Open(bool)
{
    return *(m_Opening = Succeed());
}

Reply<PublisherAccount> Publisher::Login()
{
    if (m_Conduct == Conduct::Answer)
        m_Account = AccountWith(NewId());
    return Respond(m_Account);
}

Reply<PublisherEvent> Publisher::CurrentEvent(bool)
{
    return Respond(s_FindEvent ? s_FindEvent() : PublisherEvent());
}

void Publisher::SendScore(const Score& score)
{
    constexpr size_t Most = 5;
    m_Scores.push_back(score);
    if (score.points <= 0)
        return;
    auto place = std::ranges::lower_bound(m_BestScores, score.points, std::greater(), &Score::points);
    m_BestScores.insert(place, { .points = score.points, .time = score.time });
    if (m_BestScores.size() > Most)
        m_BestScores.pop_back();
    std::string text;
    for (const auto& best : m_BestScores)
        text += fmt::format("{}\t{}\n", best.points, best.time);
    m_Files.Replace(ScoresFile, std::move(text));
}

void Publisher::ShowLeaderboard()
{
    if (s_OpenLeaderboard)
        s_OpenLeaderboard();
}
