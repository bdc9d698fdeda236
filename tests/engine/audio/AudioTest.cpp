#include "engine/audio/AudioDevice.h"
#include "engine/audio/AudioMix.h"
#include "engine/audio/AudioSource.h"
#include "tests/engine/EngineTest.h"

namespace {

using testing::ElementsAre;

class AudioTest : public EngineTest {
protected:
    void SetUp() override
    {
        auto sounds = m_OldData / "Sounds";
        std::filesystem::create_directory(Assets::Folder() / "Sounds");
        for (auto name : { "UIClick.ogg", "UIZoom.ogg" }) // 0.18 and 1.05 seconds
            std::filesystem::copy_file(sounds / name, Assets::Folder() / "Sounds" / name);
        Write("Sounds/Levels.data", "AudioLevels { m_Levels: [ { m_Clips: [ Zoom ] m_Volume: 0.25 } ] }");
        Write("Mixes/Quiet.data", R"(AudioMix { m_Levels: [ { m_Group: "Sounds" m_Volume: 0 } ] })");
        Write("Mixes/Normal.data", "AudioMix { }");
        Scene& scene = LoadScene(R"(Test { Source { + AudioSource { m_Clip: "Sounds/UIZoom" } } })");
        m_Source = scene.Root().Find("Source")->Get<AudioSource>();
        m_Click = Assets::Load<AudioClip>("Sounds/UIClick");
        Step();
    }
    ~AudioTest() override { AudioDevice::Close(); }

    // The strongest sample of the next seconds, stepping the game meanwhile.
    float Loudest(double seconds)
    {
        float most = 0;
        for (double left = seconds; left > 1e-6; left -= 1 / 30.0) {
            Step();
            for (float sample : AudioDevice::Record(1 / 30.0))
                most = std::max(most, std::abs(sample));
        }
        return most;
    }

    Ref<AudioSource> m_Source;
    Ref<AudioClip> m_Click;
};

TEST_F(AudioTest, SoundsEndByTheClockWithoutADevice)
{
    m_Source->Play();
    Step(0.5);
    m_Source->PlayOnce(m_Click);
    EXPECT_THAT(m_Source->Playing(), ElementsAre(m_Source->m_Clip, m_Click));
    m_Source->Play(); // from the start; the click goes on
    EXPECT_THAT(m_Source->Playing(), ElementsAre(m_Click, m_Source->m_Clip));
    Step(0.3);
    EXPECT_THAT(m_Source->Playing(), ElementsAre(m_Source->m_Clip));
    m_Source->m_Pitch = 2; // acts on what plays already
    Step(0.5);
    EXPECT_FALSE(m_Source->IsPlaying());

    m_Source->m_Loop = true;
    m_Source->Play();
    Step(5);
    EXPECT_TRUE(m_Source->IsPlaying());
    m_Source->m_Loop = false; // it ends with this round
    Step(0.1);
    EXPECT_TRUE(m_Source->IsPlaying());
    Step(1.1);
    EXPECT_FALSE(m_Source->IsPlaying());
    m_Source->Play();
    m_Source->SetEnabled(false);
    EXPECT_FALSE(m_Source->IsPlaying());
    m_Source->PlayOnce(m_Click);
    EXPECT_FALSE(m_Source->IsPlaying());
}

TEST_F(AudioTest, WhatIsPlayedOnceKeepsItsPitch)
{
    m_Source->m_Pitch = 2;
    m_Source->PlayOnce(m_Source->m_Clip); // 1.05 seconds
    m_Source->m_Pitch = 0.5f;
    m_Source->PlayOnce(m_Click); // 0.18
    EXPECT_NEAR(m_Source->SecondsLeft(), 0.52f, 0.02f);
    Step(0.4);
    EXPECT_THAT(m_Source->Playing(), ElementsAre(m_Source->m_Clip));
    Step(0.2);
    EXPECT_FALSE(m_Source->IsPlaying());
}

TEST_F(AudioTest, SoundsGoOnOnADeviceThatIsOpenedLater)
{
    m_Source->m_Loop = true;
    m_Source->Play();
    for (int device = 0; device < 2; ++device) {
        ASSERT_TRUE(AudioDevice::OpenForRecording());
        EXPECT_GT(Loudest(1.1), 0.05f);
    }
    m_Source->Stop();
    Loudest(0.1);
    EXPECT_EQ(Loudest(0.5), 0);
}

TEST_F(AudioTest, VolumeMuteAndMixesAreHeard)
{
    ASSERT_TRUE(AudioDevice::OpenForRecording());
    m_Source->m_Loop = true;
    m_Source->Play();
    float full = Loudest(1);
    EXPECT_GT(full, 0.05f);
    EXPECT_LT(full, 0.3f); // its level is 0.25
    m_Source->m_Mute = true;
    Loudest(0.1);
    EXPECT_EQ(Loudest(1), 0);
    m_Source->m_Mute = false;

    Assets::Load<AudioMix>("Mixes/Quiet")->FadeIn(2);
    Loudest(1);
    EXPECT_NEAR(AudioMix::Of("Sounds").m_Volume, 0.5f, 0.05f);
    Assets::Load<AudioMix>("Mixes/Normal")->FadeIn(1); // from where the other one had led
    Loudest(0.5);
    EXPECT_NEAR(AudioMix::Of("Sounds").m_Volume, 0.75f, 0.05f);
    EXPECT_EQ(AudioMix::Of("Music").m_Volume, 1);
}

}
