#include "game/online/LetterWriter.h"
#include "game/online/MailManager.h"
#include "game/player/PlayerPreference.h"
#include "game/player/UserAccountManager.h"

COMPONENT(LetterWriter);
DATA_ASSET(IslandLetters);

Fields IslandLetter::Bound()
{
    return { FIELD(m_HQLevel), FIELD(m_Present), FIELD(m_Item), FIELD(m_Amount), FIELD(m_TextId) };
}

// Both stand in the save. An island after a prestige begins at level 1 again, but has seen all of them.
bool IslandLetter::IsReached() const
{
    auto account = UserAccountManager::Instance();
    return m_HQLevel == 0 ? PlayerPreference::IsTutorialOver()
                          : account->GetHQLevel() >= m_HQLevel || account->GetLifetimePrestigeCurrency() > 0;
}

void LetterWriter::OnStart()
{
    Start(Write());
}

Routine LetterWriter::Write()
{
    constexpr double Pause = 10;
    co_await Until([] { return UserAccountManager::IsUserDataReady(); });
    const auto& letters = m_Table->m_Letters;
    int written = PlayerPreference::GetLettersWritten();
    if (written < 0) // an island from another machine: what it has reached was written there
        written = int(std::ranges::count_if(letters, &IslandLetter::IsReached));
    for (; written < int(letters.size()); ++written) {
        PlayerPreference::SetLettersWritten(written);
        const IslandLetter& letter = letters[size_t(written)];
        co_await Until([&letter] { return letter.IsReached(); });
        while (!co_await MailManager::Instance()->SendLocalMail(
            letter.m_Present, letter.m_Amount, letter.m_TextId, letter.m_Item, "L-" + letter.m_TextId))
            co_await Seconds(Pause);
    }
    PlayerPreference::SetLettersWritten(written);
}
