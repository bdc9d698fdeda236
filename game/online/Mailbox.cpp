/*
 * Changes a stored list of letters by reading it, applying a step and writing it back, and starts
 * over when the write neither failed nor went through.
 */
#include "game/online/Mailbox.h"
#include "engine/base/Log.h"
#include "game/player/Connection.h"

Mailbox::Mailbox(std::shared_ptr<const ObjectStore> store, const std::string& userId)
    : m_Store(std::move(store))
    , m_Key(Connection::GetServerMailFilename(userId))
{
}

Routine Mailbox::Change(Step step)
{
    constexpr int MostTries = 10; // others write a letter now and then
    m_IsDone = false;
    for (int i = 0; i < MostTries && !m_IsDone; ++i) {
        Answer<StoredText> found = co_await m_Store->Get(m_Key);
        if (found.outcome == Outcome::Failed)
            co_return;
        auto letters = ReadMailList(found.value.text);
        if (!letters)
            co_return Log::Warning("[Mailbox] The list of letters makes no sense and stays as it is");
        m_Letters = *letters;
        step(m_Letters);
        // An unchanged list needs no write, which is what Read relies on.
        m_IsDone = m_Letters == *letters;
        if (m_IsDone)
            co_return;
        std::string tag = found ? found.value.tag : "*";
        Answer<std::string> written = co_await m_Store->Put(m_Key, WriteMailList(m_Letters, found.value.text), tag);
        if (written.outcome == Outcome::Failed)
            co_return;
        // If this stays false, the next round reads afresh: a step can run up to ten times and
        // must work from the list it is given.
        m_IsDone = bool(written);
    }
}
