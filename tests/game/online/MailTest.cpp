#include "game/online/LetterWriter.h"
#include "game/online/MailManager.h"
#include "game/online/UI_Mail_ItemBar.h"
#include "game/player/Connection.h"
#include "game/player/PlayerPreferenceInterface.h"
#include "game/player/UserAccountManager.h"
#include "game/player/UserData.h"
#include "tests/GameTest.h"
#include <fstream>
#include <random>

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using enum RewardTypeEnum;

class MailTest : public GameTest {
protected:
    void SetUp() override
    {
        StartGame();
        Wait(6); // a new player gets his id
        m_Id = Player().GetUID();
        m_List = m_Folder / "data/Server/production" / ObjectStore::FileNameOf(Connection::GetServerMailFilename(m_Id));
    }
    static UserAccountManager& Player() { return *UserAccountManager::Instance(); }

    MailObject Letter(const char* id, RewardTypeEnum type, int amount, const char* item = "", int64_t left = 1000) const
    {
        return { .mailId = id,
            .senderId = "-1",
            .recipientId = m_Id,
            .rewardType = type,
            .rewardTechnicalName = item,
            .rewardAmount = amount,
            .expiryTimestamp = int64_t(Time::Unix()) + left,
            .messageId = std::string("MSGID-") + id,
            .message = "Hello" };
    }
    // As an operator writes it.
    void Post(const MailList& letters) const { std::ofstream(m_List) << WriteMailList(letters); }
    std::string Stored()
    {
        Services::The().disk.Wait();
        std::ifstream file(m_List);
        return { std::istreambuf_iterator<char>(file), {} };
    }
    std::vector<std::string> StoredIds()
    {
        std::vector<std::string> ids;
        auto letters = ReadMailList(Stored());
        for (const auto& mail : letters.value())
            ids.push_back(mail.mailId);
        return ids;
    }
    void CountWrites()
    {
        Services::The().disk.m_BeforeStep = [writes = m_Writes](const std::string& step) {
            *writes += step.starts_with("copy mails~");
            return true;
        };
    }

    void OpenMailbox()
    {
        Tap("TopBar/Bar/Menu/Mail");
        Wait(0.5);
    }
    void CloseMailbox()
    {
        Tap("UI_Mail/Close");
        Wait(7); // letters leave once the island's copy has their presents
    }
    int Rows() const
    {
        return IsShown("UI_Mail/Letters") ? Find("UI_Mail/Letters/List/Window/Content")->ChildCount() : 0;
    }
    void CollectFirst() { Tap("UI_Mail_ItemBar/Plate/Collect"); }
    void CollectOnFullDisk()
    {
        Post({ Letter("snail", TROOPS, 1, "TROOP_PLEM_03_1STAR") });
        OpenMailbox();
        std::filesystem::create_directories(m_InTheWay / "something");
        CollectFirst();
        Wait(1.2);
        Tap("UI_Popup/Centre/Button"); // he is told that nothing is saved
        CloseMailbox();
        EXPECT_THAT(m_Log.TakeErrors(), ElementsAre(HasSubstr("Nothing is saved now")));
    }
    void FreeDisk()
    {
        std::filesystem::remove_all(m_InTheWay);
        Player().IncrementGems(1); // anything that is saved
        Wait(7);
    }

    std::string m_Id;
    std::filesystem::path m_List;
    std::filesystem::path m_InTheWay = m_Folder / "data/Data/troop.dat.new";
    std::shared_ptr<std::atomic<int>> m_Writes = std::make_shared<std::atomic<int>>(0); // the disk may end last
};

TEST_F(MailTest, OneLetterThenAllArePaidOnceAndTheListIsWrittenOnce)
{
    const std::string snail = "TROOP_PLEM_03_1STAR", house = "BUILD_PLEM_BARRACKS_ALL_01_1STAR";
    Post({ Letter("gems", GEMS, 20), Letter("snail", TROOPS, 1, snail.c_str()),
        Letter("house", BUILDINGS, 1, house.c_str()), Letter("old", GEMS, 500, "", 0), Letter("a:b", GEMS, 500),
        Letter("", GEMS, 500), Letter("theft", GEMS, -500) });
    Quit();
    StartGame();
    Wait(0.5);
    EXPECT_TRUE(IsShown("Menu/Mail/Badge"));
    CountWrites();
    OpenMailbox();
    EXPECT_FALSE(IsShown("Menu/Mail/Badge"));
    EXPECT_EQ(Rows(), 3);
    int gems = Player().GetGems();
    CollectFirst();
    CollectFirst(); // it is still seen
    EXPECT_EQ(Player().GetGems(), gems + 20);
    EXPECT_EQ(*m_Writes, 0);
    Tap("UI_Mail/Foot/Collect");
    Wait(1);
    CloseMailbox();
    EXPECT_EQ(Player().GetGems(), gems + 20);
    EXPECT_EQ(Player().m_UserData.GetSpecificTroopOwnedCount(snail), 1);
    EXPECT_EQ(Player().m_UserData.GetSpecificBuildingOwnedCount(house), 1);
    EXPECT_EQ(*m_Writes, 1);
    EXPECT_THAT(StoredIds(), ElementsAre("a:b", "", "theft"));
    PressBackKey(); // from the new snail, which the camera shows him
    Wait(2);
    OpenMailbox();
    EXPECT_EQ(TextOf("UI_Mail/Picture"), "No mail today. The snail is on its way.");
}

TEST_F(MailTest, AFloodOfLettersComesAHundredAtATime)
{
    MailList flood(3000, Letter("", GEMS, 1));
    for (size_t i = 0; i < flood.size(); ++i)
        flood[i].mailId = fmt::format("letter{}", i);
    flood[0].messageId = std::string(100'000, 'M'); // whose texts are asked for
    flood[0].language = LanguageEnum::JA;
    Post(flood);
    OpenMailbox();
    EXPECT_EQ(Rows(), 100);
    int gems = Player().GetGems();
    Tap("UI_Mail/Foot/Collect");
    Wait(5);
    EXPECT_EQ(Player().GetGems(), gems + 100);
    EXPECT_EQ(Rows(), 100);
    CloseMailbox();
    EXPECT_EQ(StoredIds().size(), 2900u);
}

TEST_F(MailTest, ALetterThatCannotBePaidStays)
{
    Post({ Letter("nothing", NONE, 1), Letter("nobody", TROOPS, 1, "TROOP_NOBODY"), Letter("gems", GEMS, 1) });
    OpenMailbox();
    CollectFirst();
    Tap("UI_Mail/Foot/Collect");
    Wait(1);
    EXPECT_EQ(m_Log.TakeErrors().size(), 3u);
    EXPECT_EQ(Rows(), 2);
    CloseMailbox();
    EXPECT_THAT(StoredIds(), ElementsAre("nothing", "nobody"));
}

TEST_F(MailTest, ALetterThatComesWhileTheListIsWrittenIsNotLost)
{
    Post({ Letter("first", GEMS, 1) });
    OpenMailbox();
    CollectFirst();
    Wait(7); // the copy has gone
    int answers = 0;
    Services::The().requests.m_BeforeAnswer = [&] {
        if (++answers == 1) // the game has read its list and not yet written it
            Post({ Letter("second", GEMS, 1), Letter("first", GEMS, 1) });
        return true;
    };
    CloseMailbox();
    Services::The().requests.m_BeforeAnswer = nullptr;
    EXPECT_GE(answers, 4);
    EXPECT_THAT(StoredIds(), ElementsAre("second"));
}

TEST_F(MailTest, AListThatCannotBeReadIsLeftAsItIs)
{
    for (std::string text : { "rubbish", "{}" }) {
        std::ofstream(m_List) << text;
        OpenMailbox();
        EXPECT_EQ(TextOf("UI_Mail/Picture"), "No mail today. The snail is on its way.") << text;
        CloseMailbox();
        auto sent = MailManager::Instance()->SendLocalMail(GEMS, 1, "LETTER_SOFA");
        Wait(0.5);
        EXPECT_TRUE(sent.IsDone() && !sent.Value());
        EXPECT_EQ(Stored(), text);
    }
    Post({ Letter("later", GEMS, 1) });
    Services::The().requests.m_BeforeAnswer = [] { return false; }; // a store that can't be reached
    OpenMailbox();
    EXPECT_EQ(Rows(), 0);
    Services::The().requests.m_BeforeAnswer = nullptr;
    CloseMailbox();
    OpenMailbox();
    EXPECT_EQ(Rows(), 1);
}

TEST_F(MailTest, ALetterThatCannotBeReadHidesNoOtherAndStays)
{
    const std::string unreadable = R"(1,{"mailId":"a","rewardType":"STARS"},{"mailId":"a","rewardAmount":99999999999},)"
                                   R"({"mailId":"a","expiryTimestamp":"soon"}])";
    std::string good = WriteMailList({ Letter("good", GEMS, 1) });
    std::ofstream(m_List) << good.substr(0, good.size() - 1) + "," + unreadable;
    OpenMailbox();
    EXPECT_EQ(Rows(), 1);
    CollectFirst();
    CloseMailbox();
    EXPECT_EQ(Stored(), "[" + unreadable);
}

TEST_F(MailTest, KilledAnywhereTheGameHasThePresentOrStillTheLetter)
{
    auto owned = [&](RewardTypeEnum type) {
        const UserData& player = Player().m_UserData;
        return type == TROOPS ? player.GetNumberOfTroopsOwned() : player.GetNumberOfBuildingsOwned();
    };
    const std::pair<RewardTypeEnum, const char*> presents[]
        = { { TROOPS, "TROOP_PLEM_03_1STAR" }, { BUILDINGS, "BUILD_PLEM_BARRACKS_ALL_01_1STAR" } };
    for (auto [type, item] : presents) {
        bool wasPaid = false;
        for (int stop = 0; !wasPaid; ++stop) {
            SCOPED_TRACE(fmt::format("{} {}", item, stop));
            ASSERT_LT(stop, 20);
            std::string id = fmt::format("{}{}", item, stop);
            Post({ Letter(id.c_str(), type, 1, item) });
            OpenMailbox();
            ASSERT_EQ(Rows(), 1);
            int before = owned(type), left = stop;
            Services::The().disk.m_BeforeStep = [&](const std::string&) { return left-- > 0; };
            CollectFirst();
            Services::The().disk.Wait();
            Kill();
            StartGame();
            Wait(7);
            OpenMailbox();
            wasPaid = owned(type) > before;
            EXPECT_EQ(Rows(), !wasPaid);
            CloseMailbox();
            EXPECT_EQ(StoredIds().size(), wasPaid ? 0u : 1u); // nobody else sees it either
        }
    }
}

TEST_F(MailTest, ALetterStaysUntilTheDiskHasItsPresent)
{
    CollectOnFullDisk();
    EXPECT_EQ(OpenScreens(), "");
    EXPECT_THAT(StoredIds(), ElementsAre("snail"));
    FreeDisk();
    EXPECT_THAT(StoredIds(), testing::IsEmpty());
}

TEST_F(MailTest, ALetterWaitsForTheDiskAlsoWhenTheGameStartsAnew)
{
    CollectOnFullDisk();
    Leave();
    Return(200);
    Wait(5);
    for (; !OpenScreens().empty(); Wait(0.5))
        PressBackKey();
    OpenMailbox();
    EXPECT_EQ(Rows(), 0);
    EXPECT_THAT(StoredIds(), ElementsAre("snail"));
    CloseMailbox();
    FreeDisk();
    OpenMailbox();
    EXPECT_THAT(StoredIds(), testing::IsEmpty());
}

TEST_F(MailTest, LettersAreReadInThePlayersLanguageAndWrittenOnce)
{
    MailLocalisationObject texts { .messageId = "MSGID-a", .EN = "Good day", .JA = "こんにちは" };
    (void)Connection::Instance()->GetStore().Put(Connection::GetServerMailLocalisation("MSGID-a"), texts.Write());
    CountWrites();
    auto local = Letter("b", GEMS, 1);
    local.messageId = "LOC-LETTER_SOFA";
    Post({ Letter("a", GEMS, 1), local });
    const std::tuple<LanguageEnum, const char*, std::string> readers[]
        = { { LanguageEnum::JA, "こんにちは", "ソファ" }, { LanguageEnum::TH, "Good day", "sofa" } };
    for (const auto& [language, message, local] : readers) {
        PlayerPreferenceInterface::Instance()->SetLanguagePref(language);
        *m_Writes = 0;
        for (int look = 0; look < 2; ++look) {
            OpenMailbox();
            EXPECT_EQ(TextOf("UI_Mail_ItemBar/Plate/Message"), message);
            auto own = Find("UI_Mail/Letters/List/Window/Content")->Child(1)->Find("Plate/Message")->Get<Text>();
            EXPECT_THAT(own->GetText(), HasSubstr(local));
            CloseMailbox();
        }
        EXPECT_EQ(*m_Writes, 1) << message;
    }
    EXPECT_THAT(Stored(), HasSubstr(R"("status":"PENDING","message":"Good day","language":"TH")"));
}

TEST_F(MailTest, NumbersStandForNamesAndDatesGoBeyond2038)
{
    auto letters = ReadMailList(
        R"([{"mailId":"S1","senderName":null,"rewardType":2,"rewardAmount":5,"expiryTimestamp":4000000000,"status":1,"language":1}])");
    ASSERT_TRUE(letters);
    EXPECT_EQ(WriteMailList(*letters),
        R"([{"mailId":"S1","senderId":"","senderName":"","recipientId":"","rewardType":"GEMS","rewardTechnicalName":"",)"
        R"("rewardAmount":5,"expiryTimestamp":4000000000,"messageId":"","status":"EXPIRED","message":"","language":"JA"}])");
    SetClock("01/01/2040 00:00:00");
    EXPECT_TRUE(letters->front().IsLive());

    const std::pair<int, const char*> times[] = { { 2 * 86400, "2 days left" }, { 2 * 86400 - 1, "1 day left" },
        { 86399, "23 hours left" }, { 3599, "59 minutes left" }, { 59, "59 seconds left" } };
    for (auto [seconds, text] : times)
        EXPECT_EQ(UI_Mail_ItemBar::GetTimeLeft(seconds), text);
}

TEST_F(MailTest, TheIslandsOwnLettersComeOnceAndCanAllBePaid)
{
    const auto& letters = Assets::Load<IslandLetters>("Progression/letters")->m_Letters;
    EXPECT_EQ(Stored(), ""); // the first one came with the tutorial, on whatever machine that was
    Player().SetHQLevel(letters[1].m_HQLevel);
    Wait(1);
    EXPECT_TRUE(IsShown("Menu/Mail/Badge"));
    // One answer in three is lost, in no rhythm that the repeated questions could fall into.
    Services::The().requests.m_BeforeAnswer = [chance = std::minstd_rand()]() mutable { return chance() % 3 > 0; };
    Player().SetHQLevel(399);
    Wait(200);
    Services::The().requests.m_BeforeAnswer = nullptr;
    auto ids = StoredIds();
    EXPECT_EQ(ids.size(), letters.size() - 1);
    EXPECT_EQ(std::set(ids.begin(), ids.end()).size(), ids.size());
    OpenMailbox();
    Tap("UI_Mail/Foot/Collect");
    Wait(2);
    EXPECT_EQ(Stored(), "[]");

    Quit();
    StartGame();
    Player().SetHQLevel(1); // a new island after a prestige
    Player().SetHQLevel(399);
    Wait(10);
    EXPECT_EQ(Stored(), "[]");
}

}
