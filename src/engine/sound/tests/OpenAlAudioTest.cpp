#include "engine/sound/OpenAlAudio.h"

#include "core/Errors.h"
#include "core/tests/FakeTime.h"
#include "engine/sound/tests/Tone.h"

#include <gtest/gtest.h>

namespace Palvo {
namespace {

struct AudioTest : testing::Test {
    FakeTime Time;
    OpenAlAudio Audio{Time, OpenAlAudio::Output::Silent};
    struct Level {
        double Left = 0, Right = 0;
    };
    static constexpr double FrontGain = 0.594; // each speaker's part in what comes from the front

    // How loud the next seconds are, against the tone at full volume.
    Level Listen(float seconds) {
        Level level;
        size_t frames = 0;
        for (float passed = 0; passed < seconds - 1e-3f; passed += 0.02f) {
            Time.Advance(0.02f);
            Audio.Tick();
            const std::vector<int16_t>& samples = Audio.Rendered();
            for (size_t i = 0; i < samples.size(); i += 2) {
                level.Left += double(samples[i]) * samples[i];
                level.Right += double(samples[i + 1]) * samples[i + 1];
            }
            frames += samples.size() / 2;
        }
        const double full = FrontGain * 32767 * 0.5 * std::sqrt(0.5) * std::sqrt(double(frames));
        return {std::sqrt(level.Left) / full, std::sqrt(level.Right) / full};
    }
    std::unique_ptr<IAudioSource> Start(const IAudioSource::Settings& settings,
                                        const Ref<AudioClip>& clip = MakeTone("Tone", 1)) {
        auto source = Audio.CreateSource(settings);
        source->SetClip(clip);
        source->Play();
        return source;
    }
};

TEST_F(AudioTest, PlaysAClipToItsEndByTheGamesClock) {
    const auto source = Start({});
    EXPECT_NEAR(Listen(0.5f).Left, 1, 0.05);
    EXPECT_NEAR(source->Time(), 0.5f, 0.03f);
    EXPECT_TRUE(source->IsPlaying());
    Listen(0.6f);
    EXPECT_FALSE(source->IsPlaying());
    EXPECT_LT(Listen(0.5f).Left, 0.01);
}

TEST_F(AudioTest, LoopsSeeksAndStops) {
    const auto source = Start({.Pitch = 2, .Loop = true}, MakeTone("Tone", 3.1f));
    source->SetTime(3);
    Listen(0.5f);
    EXPECT_NEAR(source->Time(), 0.9f, 0.05f);
    Listen(3.1f); // two rounds
    EXPECT_NEAR(source->Time(), 0.9f, 0.1f);
    source->StopAfter(0.2f);
    Listen(0.14f);
    EXPECT_TRUE(source->IsPlaying());
    Listen(0.1f);
    EXPECT_FALSE(source->IsPlaying());
}

TEST_F(AudioTest, MixesVolumeGroupAndDistance) {
    AudioMixer mixer{{std::make_shared<AudioMixer::Group>(AudioMixer::Group{"FX", "VolumeFX"})}};
    const auto group = mixer.FindGroup("FX");
    const auto flat = Start({.Output = group, .Loop = true});
    flat->SetVolume(0.5f);
    EXPECT_NEAR(Listen(0.4f).Left, 0.5, 0.05);
    mixer.SetFloat("VolumeFX", -6);
    EXPECT_NEAR(Listen(0.4f).Left, 0.25, 0.03);
    mixer.SetFloat("VolumeFX", -80);
    Listen(0.1f);
    EXPECT_LT(Listen(0.2f).Left, 0.001);

    // The listener looks north, the sound is in the east.
    const auto placed = Start(
        {.Loop = true, .SpatialBlend = 1, .Position = {30, 0, 0}, .MinDistance = 10, .MaxDistance = 50});
    Listen(0.1f);
    const Level east = Listen(0.2f);
    EXPECT_GT(east.Right, 3 * east.Left);
    Audio.SetListener({60, 0, 0}, {0, 0, 1}, {0, 1, 0});
    Listen(0.1f);
    const Level west = Listen(0.2f);
    EXPECT_NEAR(west.Left, east.Right, 0.05);
    Audio.SetListener({90, 0, 0}, {0, 0, 1}, {0, 1, 0});
    Listen(0.1f);
    EXPECT_LT(Listen(0.2f).Left, 0.001);
}

TEST_F(AudioTest, GoesOnWithoutVoicesAndClips) {
    std::vector<std::unique_ptr<IAudioSource>> many;
    const Ref<AudioClip> clip = MakeTone("Tone", 0.1f);
    for (int i = 0; i < 400; ++i) many.push_back(Start({}, clip));
    EXPECT_GT(Listen(0.1f).Left, 0.5);
    many[0]->SetClip(nullptr);
    many[0]->Play();
    EXPECT_FALSE(many[0]->IsPlaying());
    EXPECT_EQ(many[0]->Time(), 0);
}

TEST(VorbisStream, RefusesWhatIsNoSound) {
    const Ref<AudioClip> tone = MakeTone("Tone", 2, 2);
    EXPECT_NEAR(tone->Length, 2, 1e-3);
    EXPECT_THROW(ReadClip("Empty", std::make_shared<std::string>()), Error);
    EXPECT_THROW(ReadClip("Missing", nullptr), Error);
    EXPECT_THROW(ReadClip("Page", std::make_shared<std::string>("<html>OggS</html>")), Error);
}

} // namespace
} // namespace Palvo
