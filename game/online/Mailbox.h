#pragma once
#include "engine/platform/ObjectStore.h"
#include "engine/scene/Routine.h"
#include "game/online/MailObject.h"

// A player's letters in a store. Whoever changes them does it here, so that no letter is lost that somebody else writes
// in the same moment:
//
//     Mailbox box(store, userId);
//     co_await box.Change([=](MailList& letters) { letters.push_back(mail); });
//     if (box.m_IsDone) ...
class Mailbox {
public:
    using Step = std::function<void(MailList&)>;

    Mailbox(std::shared_ptr<const ObjectStore> store, const std::string& userId);

    Routine Read()
    {
        return Change([](MailList&) {});
    }
    // Writes only what is another list after the step, and takes the step again where somebody has written meanwhile.
    // Nothing is written over a list that can't be read.
    Routine Change(Step step);

    MailList m_Letters; // as they were found or made last
    bool m_IsDone = false; // so they lie in the store

private:
    std::shared_ptr<const ObjectStore> m_Store; // the one in which it began, also where the player moves on
    std::string m_Key;
};
