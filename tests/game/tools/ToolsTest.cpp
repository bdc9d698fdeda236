#include "engine/motion/Animator.h"
#include "engine/platform/Cipher.h"
#include "engine/render/Camera.h"
#include "engine/render/Window.h"
#include "engine/ui/Input.h"
#include "game/core/GlobalEvents/Camera.h"
#include "game/tools/AdminHome.h"
#include "game/tools/AdminManager.h"
#include "game/tools/CameraManager.h"
#include "game/tools/Tool_HexDataGenerator.h"
#include "game/tools/UniqueFontParser.h"
#include "game/tools/UnitAnimTester.h"
#include "game/unused/BezierCurveCameraData.h"
#include "game/unused/RotatingCameraData.h"
#include "tests/GameTest.h"
#include <fstream>

namespace {

class ToolsTest : public GameTest {
protected:
    void SetUp() override // tools write where the game was started
    {
        std::filesystem::create_directories(m_Folder);
        std::filesystem::current_path(m_Folder);
    }
    void TearDown() override { std::filesystem::current_path(m_Project); }
    void StartScene(const std::string& scene)
    {
        m_FirstScene = scene;
        StartProgram();
    }
    void PressKey(int key)
    {
        Input::PressKey(key);
        Frame();
        Input::ReleaseKey(key);
        Frame();
    }

private:
    const std::filesystem::path m_Project = std::filesystem::current_path();
};

// ---- DevUnits

TEST_F(ToolsTest, TheBenchShowsEachUnitInEachOfItsMovementsAndBringsTheDeadBack)
{
    StartScene("DevUnits");
    Step(0.2);
    auto bench = m_Engine->m_World.FindAll<UnitAnimTester>().at(0);
    auto shown = [&] {
        std::vector<Ref<SceneObject>> seen = bench->TestObjects();
        std::erase_if(seen, [](auto& model) { return !model->IsShown(); });
        return seen;
    };
    const auto first = shown();
    ASSERT_EQ(first.size(), 1u);
    for (size_t i = 0; i < bench->TestObjects().size(); ++i) {
        PressKey(Input::DownKey);
        ASSERT_EQ(shown().size(), 1u);
        std::set<std::string_view> played;
        Callback<std::string_view> note([&](std::string_view state) { played.insert(state); });
        auto animator = shown()[0]->Get<Animator>();
        animator->StateEntered.Add(note);
        const auto& states = animator->m_Animations->m_States;
        for (size_t state = 0; state < std::min<size_t>(states.size(), 9); ++state) {
            PressKey('1' + int(state));
            EXPECT_TRUE(played.contains(states[state].m_Name)) << shown()[0]->Name() << " " << states[state].m_Name;
        }
        animator->StateEntered.Remove(note);
    }
    EXPECT_EQ(shown(), first);
    PressKey(Input::UpKey);
    EXPECT_EQ(shown()[0], bench->TestObjects().back());
    PressKey(Input::DownKey);

    PressKey('l');
    Step(6);
    EXPECT_FALSE(first[0]) << "it has died";
    ASSERT_EQ(shown().size(), 1u);
    EXPECT_EQ(shown()[0], bench->TestObjects()[0]);
    Tap("Acts/Mode");
    EXPECT_EQ(shown().size(), bench->TestObjects().size());
}

TEST_F(ToolsTest, TheirCameraLooksWhereItIsToldAndBack)
{
    StartScene("DevUnits");
    Step(0.1);
    auto camera = CameraManager::Instance();
    GlobalEvents::SendSetCameraTargetEvent(Vector3(3, 0, 0));
    Step(0.1);
    EXPECT_TRUE(camera->IsCameraLookingAt({ 3, 5, 0 }, 0.1f));
    camera->ZoomingOut();
    Step(0.6);
    EXPECT_TRUE(camera->IsCameraLookingAt({ 0, 0, 0 }, 0.1f));

    PressKey('r');
    EXPECT_TRUE(camera->IsCameraRotating());
    Step(3);
    EXPECT_FALSE(camera->IsCameraMoving());
    PressKey(Input::DebugKey);
    EXPECT_TRUE(IsShown("CameraInput/Lines"));
}

// ---- DevModels

TEST_F(ToolsTest, AllModelsAreSeenInAWindowOfAnyShape)
{
    StartScene("DevModels");
    for (Vector2 window : { Vector2(540, 960), Vector2(1600, 900), Vector2(2560, 1080) }) {
        SetWindow(int(window.x), int(window.y));
        Area seen { window, Vector2(0) };
        for (const auto& model : Find("Models")->Children()) {
            Vector2 at(Camera::Main()->WorldToScreen(model->Position()));
            seen = { glm::min(seen.min, at), glm::max(seen.max, at) };
        }
        EXPECT_GT(seen.min.x, 0);
        EXPECT_GT(seen.min.y, 0);
        EXPECT_LT(seen.max.x, window.x);
        EXPECT_LT(seen.max.y, window.y);
        EXPECT_GT(seen.Size().x, window.x * 0.8f) << "the room is used";
    }
}

// ---- DevGrid

TEST_F(ToolsTest, AGridOfAnySizeIsWrittenOnceInAFixedForm)
{
    PrebakedHexData::Grid ten(10);
    EXPECT_EQ(ten.positions.size(), 331u);
    EXPECT_EQ(ten.linkStarts.size(), 1860u);
    PrebakedHexData::Grid none(0), one(1);
    EXPECT_EQ(Tool_HexDataGenerator::WritePositions(none),
        "Vector3[] m_TilePositions = { new Vector3(0.0000000f, 0f, 0.0000000f )};\r\n");
    EXPECT_EQ(Tool_HexDataGenerator::WriteLinks(none),
        "int[] m_LinkStartTileIndex = {  };\r\nint[] m_LinkEndTileIndex = {  };\r\n");
    EXPECT_THAT(Tool_HexDataGenerator::WritePositions(one),
        testing::HasSubstr(", \r\nnew Vector3(0.4254518f, 0f, -0.7369040f ), \r\n"));
    EXPECT_THAT(Tool_HexDataGenerator::WriteLinks(one), testing::HasSubstr("TileIndex = { 0 , 0 , 0 , "));
    EXPECT_THAT(Tool_HexDataGenerator::WriteLinks(one), testing::EndsWith(" , 1 , 5  };\r\n"));

    StartScene("DevGrid");
    Step(0.2);
    EXPECT_EQ(Assets::ReadFile("ToolGenerated/HexDataFile.txt"), Tool_HexDataGenerator::WritePositions(ten));
    std::filesystem::remove("ToolGenerated/HexLinkFile.txt");
    StartScene("DevGrid");
    Step(0.2);
    EXPECT_FALSE(std::filesystem::exists("ToolGenerated/HexLinkFile.txt"));
    EXPECT_EQ(m_Log.TakeErrors().size(), 1u); // says why
}

// ---- The developers' camera

TEST_F(ToolsTest, WhoeverLooksRoundKeepsTheGroundUnderHisFinger)
{
    StartScene("DevGrid");
    Step(0.2);
    m_Log.TakeErrors(); // the tables may be there already
    auto camera = Camera::Main();
    auto ground = [&](Vector2 at) {
        Vector3 point;
        EXPECT_TRUE(camera->ScreenToRay(at).FindGround(point));
        return point;
    };
    const Vector2 from { 500, 900 }, to { 700, 800 };
    Vector3 grabbed = ground(from);
    Input::Press(from);
    Step(0.1);
    Input::Move(to);
    Step(0.2);
    EXPECT_LT(glm::distance(ground(to), grabbed), 0.01f);
    Input::Release();
    Step(0.1);

    float height = camera->Object().Position().y;
    m_Engine->Take({ .kind = WindowEvent::Kind::Wheel, .wheel = 3 });
    Frame();
    EXPECT_LT(camera->Object().Position().y, height);
    m_Engine->Take({ .kind = WindowEvent::Kind::Wheel, .wheel = 1000 }); // as far as it goes, and no farther
    Frame();
    EXPECT_GT(camera->Object().Position().y, 0.5f);

    Vector3 ahead = camera->Object().Forward();
    auto dragWithRightButton = [&] {
        using Kind = WindowEvent::Kind;
        for (auto [kind, at] :
            { std::pair(Kind::Move, from), { Kind::Press, from }, { Kind::Move, to }, { Kind::Release, to } }) {
            m_Engine->Take({ .kind = kind, .button = kind == Kind::Move ? 0 : 1, .position = at });
            Frame();
        }
    };
    GlobalEvents::SendLockCameraInputEvent(); // a screen is open
    dragWithRightButton();
    EXPECT_EQ(camera->Object().Forward(), ahead);
    GlobalEvents::SendReleaseCameraInputEvent();
    dragWithRightButton();
    EXPECT_GT(Math::Angle(camera->Object().Forward(), ahead), 5);
}

// ---- DevTexts

class TextToolsTest : public ToolsTest {
protected:
    void Convert(const std::string& sheet)
    {
        StartScene("DevTexts");
        Assets::Load<TextAsset>("Tools/Texts")->m_Text = sheet;
        Step(0.1);
    }
    std::string Written(const char* file) const { return Assets::ReadFile(m_Folder / "data" / file); }
    void Write(const char* file, std::string_view text) const
    {
        std::filesystem::create_directories(m_Folder / "data");
        WriteFile(m_Folder / "data" / file, text);
    }
};

TEST_F(TextToolsTest, ASheetBecomesSourceText)
{
    Write("template.txt", "cases:\r\n<INSERT_CASE>texts:\r\n<INSERT_TEXT>end");
    Write("Global_Localisation.cpp", std::string(5000, 'x'));
    Convert("1\tA B\tsay \"hi\"\r\n0\tA B\tunused\r\n1\t\tno id\r\n\n1\tC\t1\t2\t3\t4\t5\t6\t7\t8\t9\n1");
    EXPECT_EQ(m_Log.TakeErrors(), std::vector<std::string> { "Row 4 has no textID" });
    const std::string cases = "case \"AB\": return 0;\ncase \"C\": return 1;\n";
    const std::string texts
        = "new LocalizationTextData(\"A B\",\"say "
          "\\\"hi\\\"\",\"\",string.Empty,string.Empty,string.Empty,string.Empty,"
          "string.Empty,string.Empty,string.Empty),\n"
          "new LocalizationTextData(\"C\",\"1\",\"2\",\"3\",\"4\",\"5\",\"6\",\"7\",\"8\",\"9\"),\n";
    EXPECT_EQ(Written("Global_Localisation.cpp"), "cases:\n" + cases + "texts:\n" + texts + "end\n\n");
    EXPECT_EQ(Written("localizationtest.txt"),
        cases + "public static LocalizationTextData[] m_LocalizationData = {\n" + texts + "}\n");
}

TEST_F(TextToolsTest, NothingIsWrittenOverWhereASheetOrTheTemplateIsNoGood)
{
    Write("Global_Localisation.cpp", "old");
    Convert("1\tA\tgood");
    EXPECT_EQ(m_Log.TakeErrors().size(), 1u); // no template
    Write("template.txt", "<INSERT_CASE>");
    Convert("1\tA B\tgood\n1\tAB\ttwice");
    EXPECT_THAT(m_Log.TakeErrors(), testing::Contains("Duplicate textID found for: AB at row: 1"));
    EXPECT_EQ(Written("localizationtest.txt"), "case \"AB\": return 0;\n");
    EXPECT_EQ(Written("Global_Localisation.cpp"), "old");
}

TEST(UniqueFontParserTest, EachCharacterIsListedOnceAndWhole)
{
    EXPECT_EQ(
        UniqueFontParser::FindCharacters("añ😀a\t\r\n施ñ😀"), (std::vector<std::string_view> { "a", "ñ", "😀", "施" }));
    EXPECT_TRUE(UniqueFontParser::FindCharacters("\r\n\t").empty());
}

// ---- DevCipher

TEST(CipherTest, SpeaksTheAesThatServersSpeak)
{
    auto bytes = [](std::string_view digits) {
        std::string text;
        for (size_t i = 0; i < digits.size(); i += 2)
            text += char(std::stoi(std::string(digits.substr(i, 2)), nullptr, 16));
        return text;
    };
    const std::string key = bytes("2b7e151628aed2a6abf7158809cf4f3c"), iv = bytes("000102030405060708090a0b0c0d0e0f");
    const std::string text = bytes("6bc1bee22e409f96e93d7e117393172a");
    std::string error;
    auto encrypted = EncryptStringToBytes_Aes(text, key, iv, error);
    ASSERT_TRUE(encrypted) << error;
    EXPECT_EQ(encrypted->size(), 32u);
    EXPECT_EQ(encrypted->substr(0, 16), bytes("7649abac8119b246cee98e9b12e9197d"));
    EXPECT_EQ(DecryptStringFromBytes_Aes(*encrypted, key, iv, error), text);

    struct {
        std::string text, key, iv, error;
    } bad[] = {
        { "", "", "", "cipherText is empty" },
        { *encrypted, "", iv, "Key is empty" },
        { *encrypted, key, "", "IV is empty" },
        { *encrypted, key + "x", iv, "Key has a wrong length" },
        { *encrypted, key, iv + "x", "IV has a wrong length" },
        { encrypted->substr(1), key, iv, "cipherText doesn't fit the key" },
        { *encrypted, std::string(32, 'k'), iv, "cipherText doesn't fit the key" },
    };
    for (auto& given : bad) {
        EXPECT_FALSE(DecryptStringFromBytes_Aes(given.text, given.key, given.iv, error));
        EXPECT_EQ(error, given.error);
    }
}

struct TestServer : Web {
    Reply<WebAnswer> Send(const WebRequest& request) override
    {
        EXPECT_EQ(request.address, "https://test/Server/test.php");
        EXPECT_EQ(request.form.at("str").size(), 32u);
        EXPECT_THAT(request.form.at("key"), testing::SizeIs(32));
        auto reply = Reply<WebAnswer>::Open(Services::The().requests, {});
        reply.Give(m_Answer);
        return reply;
    }
    Answer<WebAnswer> m_Answer;
};

TEST_F(ToolsTest, TheCipherIsTriedHereAndOnAServerWhereOneIsNamed)
{
    std::tuple<const char*, Answer<WebAnswer>, const char*> cases[] = {
        { "", {}, "No server is asked" },
        { "https://test/", { Outcome::Found, { .body = "fine" } }, "============ Result from server: fine" },
        { "https://test/", { Outcome::Failed, { .status = 500 } }, "======= EEEEHH!!! It answers 500" },
        { "https://test/", {}, "======= EEEEHH!!! It doesn't answer" },
    };
    for (auto& [server, answer, line] : cases) {
        StartScene("DevCipher");
        Services::The().m_Settings["test-server"] = server;
        auto web = std::make_unique<TestServer>();
        web->m_Answer = answer;
        Services::The().web = std::move(web);
        Step(0.2);
        auto lines = m_Log.TakeLines(), errors = m_Log.TakeErrors();
        lines.insert(lines.end(), errors.begin(), errors.end());
        EXPECT_THAT(lines, testing::Contains(testing::HasSubstr(line)));
        EXPECT_THAT(lines, testing::Contains("============== Round Trip: Here is some data to encrypt!"));
    }
}

// ---- Camera paths

TEST(CameraPathTest, TheFlightEndsHalfWayAndTheCircleNever)
{
    SceneObject camera("Camera");
    int ends = 0;
    Callback<> count([&] { ++ends; });
    GlobalEvents::OnVictorySequenceComplete.Add(count);
    auto steps = [&](CameraData& path, int most) {
        int moved = 0;
        for (int i = 0; i < most; ++i) {
            Vector3 before = camera.Position();
            path.UpdateCamera(camera, 0.1f);
            moved += camera.Position() != before;
        }
        return moved;
    };
    CameraTargetingData target { .m_CameraTargetPosition = { 0, 2, 10 }, .m_CameraFocusPosition = { 5, 0, 5 } };
    BezierCurveCameraData flight;
    flight.m_SendVictorySequenceEventOnComplete = true;
    for (int round = 1; round <= 2; ++round) { // the second begins anew
        flight.ActivateCamera(target);
        EXPECT_EQ(steps(flight, 7), 7);
        EXPECT_EQ(ends, round - 1);
        EXPECT_EQ(steps(flight, 5), 0);
        EXPECT_EQ(ends, round);
        EXPECT_LT(Math::Angle(camera.Forward(), target.m_CameraFocusPosition - camera.Position()), 5);
    }

    RotatingCameraData circle;
    circle.m_SendVictorySequenceEventOnComplete = true;
    circle.ActivateCamera(target);
    EXPECT_EQ(steps(circle, 19), 19);
    EXPECT_EQ(ends, 2);
    EXPECT_EQ(steps(circle, 40), 40);
    EXPECT_EQ(ends, 3);
    EXPECT_NEAR(glm::distance(camera.Position(), target.m_CameraFocusPosition), std::hypot(3.0f, 7.0f), 1e-3f);
    GlobalEvents::OnVictorySequenceComplete.Remove(count);
}

// ---- AdminConsole

TEST_F(ToolsTest, EachPlayerIsListedOnceAlsoWhereAPageBeginsWithTheLastOneOfThePageBefore)
{
    StartScene("AdminConsole");
    std::vector<std::string> players;
    for (int i = 0; i < 2500; ++i)
        players.push_back(fmt::format("users/P{:04}/", i));
    std::string marker;
    for (size_t first = 0; first < players.size(); first += 999) {
        size_t last = std::min(first + 1000, players.size());
        marker = *AdminHome::WriteUserId(
            marker, { players.begin() + long(first), players.begin() + long(last) }, eHost::PRODUCTION);
    }
    EXPECT_EQ(AdminHome::WriteUserId(marker, { players.back() }, eHost::PRODUCTION), "P2499"); // nobody new
    std::set<std::string> files;
    for (const auto& file : std::filesystem::directory_iterator(AdminManager::FolderOf(eHost::PRODUCTION)))
        files.insert(file.path().filename());
    EXPECT_THAT(files, testing::ElementsAre("00_1000.txt", "P0999_999.txt", "P1998_501.txt"));

    std::ofstream(AdminManager::FolderOf(eHost::DEVELOPMENT)) << "in the way";
    EXPECT_FALSE(AdminHome::WriteUserId("", players, eHost::DEVELOPMENT));
    EXPECT_EQ(m_Log.TakeErrors().size(), 1u);
}

}
