#pragma once
#include "engine/platform/Reply.h"
#include "game/core/Singleton.h"
#include "game/online/Mailbox.h"

// The island's post: looks now and then whether a letter waits, brings the letters to the mail screen in the player's
// language, and takes those out of the store whose presents he has.
class MailManager : public Singleton<MailManager> {
public:
    using ProcessMailList = Callback<const MailList&>;

    static bool HasMailbox(); // a new player has none until he has an id
    // Together with the present's own record: a game that is killed anywhere has saved both or none.
    void SetClaimed(const MailObject& mail);
    bool AreClaimsSafe() const; // the disk has all presents, and so has the island's copy
    static constexpr size_t MostShown = 100; // the others wait until these are gone
    static MailList WaitingIn(const MailList& letters, size_t most = -1); // those that the player can collect now

    void GetMailList(ProcessMailList action); // an empty one where it can't be fetched
    void UpdateMailList(bool hasExpiredMail); // after the player has claimed letters, or seen that some are too old
    void CheckMailUpdate(); // once a frame: lights the mail button

    // Writes a letter to the player himself, in his language. One with an id of its own comes only once: whoever has
    // not heard the answer can ask again.
    Reply<Nothing> SendLocalMail(RewardTypeEnum type, int amount, const std::string& localisationId,
        const std::string& technicalName = {}, const std::string& mailId = {});

    // Letters are no part of the save. Called before another store takes its place, so that those that wait in this one
    // follow the player: as soon as both can be read, at this start or a later one.
    static void LeaveStore();
    void LeaveId(const std::string& formerId); // the island has another one by now

private:
    void OnEnable() override;
    static Mailbox Open();
    std::string GetMailId();
    Routine Look();
    Routine Fetch(ProcessMailList action);
    Routine Clear(bool hasExpiredMail);
    Routine Send(MailObject mail, Reply<Nothing> answer);
    void FollowPlayer();
    Routine Follow();

    RunningRoutine m_Following;
    float m_Timer = 0; // until the next look
    int64_t m_LastMailId = 0;
    int m_LastClaim = 0; // the number of its commit
};
