#include "engine/platform/Cipher.h"
#include "engine/ui/Input.h"
#include "tests/GameTest.h"
#include <nlohmann/json.hpp>

namespace {

const std::string s_Key(24, 'k');

// Answers each question in another way, and notes when it was asked what.
struct ChatServer : Web {
    Reply<WebAnswer> Send(const WebRequest& request) override
    {
        std::string iv = FromBase64(request.form.at("iv")), error;
        auto text = DecryptStringFromBytes_Aes(FromBase64(request.form.at("data")), s_Key, iv, error);
        m_Asked.push_back({ request.address, Time::Real(), nlohmann::json::parse(text.value_or("{}")) });
        auto reply = Reply<WebAnswer>::Open(Services::The().requests, { .limit = 5 });
        std::string good = ToBase64(*EncryptStringToBytes_Aes("two are here", s_Key, iv, error));
        const std::optional<std::string> answers[] = { good, "error: no channel", "<html>", std::nullopt };
        if (auto answer = answers[(m_Asked.size() - 1) % std::size(answers)])
            reply.Give({ Outcome::Found, { .body = *answer, .status = 200 } });
        return reply;
    }
    struct Question {
        std::string address;
        double time;
        nlohmann::json message;
    };
    std::vector<Question> m_Asked;
};

class ChatTest : public GameTest {
protected:
    void SetUp() override {}
    void Start(const std::string& server, const std::string& key)
    {
        m_FirstScene = "DevGame";
        StartProgram();
        Services::The().m_Settings["chat-server"] = server;
        Services::The().m_Settings["chat-key"] = ToBase64(key);
        auto web = std::make_unique<ChatServer>();
        m_Server = web.get();
        Services::The().web = std::move(web);
        Step(0.2);
    }
    ChatServer* m_Server = nullptr;
};

TEST_F(ChatTest, AsksAgainTwoAndAHalfSecondsAfterEachAnswerWhateverThatIs)
{
    Start("http://chat/", s_Key);
    Step(18.5);
    const auto& asked = m_Server->m_Asked;
    ASSERT_GE(asked.size(), 5u);
    const double pauses[] = { 2.5, 2.5, 2.5, 7.5 }; // the last one waited for an answer
    for (size_t i = 0; i < std::size(pauses); ++i)
        EXPECT_NEAR(asked[i + 1].time - asked[i].time, pauses[i], 0.15) << i;
    EXPECT_EQ(asked[0].address, "http://chat/chatGet.php");
    EXPECT_EQ(asked[0].message, nlohmann::json({ { "userId", "1000036" }, { "currChannel", 1 } }));
    EXPECT_THAT(m_Log.TakeLines(), testing::Contains("two are here"));
    EXPECT_GE(m_Log.TakeErrors().size(), 3u);

    size_t before = asked.size();
    Input::PressKey(0x4000003A); // F1
    Frame();
    ASSERT_EQ(asked.size(), before + 1);
    EXPECT_EQ(asked.back().address, "http://chat/chatSendNGet.php");
    EXPECT_EQ(asked.back().message["chatType"], 1);
    EXPECT_THAT(asked.back().message["msg"].get<std::string>(), testing::StartsWith("hello at timestamp: 1558"));
}

TEST_F(ChatTest, SaysNothingWithoutAnAddressAndAGoodKey)
{
    const std::pair<std::string, std::string> settings[]
        = { { "", s_Key }, { "http://chat/", "" }, { "http://chat/", std::string(20, 'k') } };
    for (auto& [server, key] : settings) {
        Start(server, key);
        Input::PressKey(0x4000003A);
        Step(3);
        EXPECT_TRUE(m_Server->m_Asked.empty()) << server << key.size();
    }
}

}
