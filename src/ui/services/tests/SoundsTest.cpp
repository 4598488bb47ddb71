#include "core/Errors.h"
#include "engine/sound/OpenAlAudio.h"
#include "engine/sound/tests/Tone.h"
#include "ui/services/AssetBundleSoundProvider.h"
#include "ui/services/SoundService.h"
#include "ui/services/tests/FakeBundles.h"
#include "ui/services/tests/FakeSettings.h"
#include "ui/services/tests/ServiceTest.h"

#include <algorithm>
#include <stdexcept>

namespace Palvo {
namespace {

// Sources that play by the test's clock, at once and unheard.
struct FakeAudio : IAudio {
    struct Source : IAudioSource {
        Source(FakeAudio& audio, const Settings& settings) : Audio(audio), With(settings) {
            Audio.Sources.push_back(this);
        }
        ~Source() override { std::erase(Audio.Sources, this); }
        void SetClip(const Ref<AudioClip>& clip) override { Clip = clip; }
        void Play() override { Start = Audio.Clock.Now; }
        bool IsPlaying() override { return Clip != nullptr; }
        float Volume() override { return Loudness; }
        void SetVolume(float volume) override { Loudness = volume; }
        float Time() override { return Audio.Clock.Now - Start; }
        void SetTime(float seconds) override { Start = Audio.Clock.Now - seconds; }
        void StopAfter(float seconds) override { End = seconds; }

        FakeAudio& Audio;
        const Settings With;
        Ref<AudioClip> Clip;
        float Loudness = 1, Start = 0, End = 0;
    };
    explicit FakeAudio(FakeTime& clock) : Clock(clock) {}
    std::unique_ptr<IAudioSource> CreateSource(const IAudioSource::Settings& settings) override {
        return std::make_unique<Source>(*this, settings);
    }
    void SetListener(Vector3, Vector3, Vector3) override {}

    FakeTime& Clock;
    std::vector<Source*> Sources;
};

Ref<AudioClip> MakeClip(const std::string& name, float seconds = 10) {
    return std::make_shared<AudioClip>(AudioClip{name, seconds});
}

struct SoundServiceTest : ServiceTest {
    FakeBundles Bundles;
    FakeSettings Settings;
    FakeAudio Audio{Time};
    AssetBundleSoundProvider Provider{Bundles};
    SoundService Sounds{Provider, Time, Settings, Audio, Bundles, Timers};

    void Load() {
        Bundles.Bundles["Sounds"].Follow(
            FakeBundles::Loaded("sounds", {{AssetType::Document, "PalvoAudioMixer", "json",
                                            R"({"Groups": [{"Name": "FX", "VolumeParameter": "VolumeFX"},
                                       {"Name": "Music", "VolumeParameter": "VolumeMusic"}]})"}}));
    }
    SoundServiceTest() {
        Provider.Initialize();
        Sounds.Initialize();
    }
    void Pass(float seconds) { // in frames of a tenth of a second
        for (int frame = 0; frame < int(std::lround(seconds * 10)); ++frame) {
            ServiceTest::Pass(0.1f);
            Sounds.Tick();
        }
    }
    // What is heard, with its volume in tenths.
    std::string Heard() {
        std::string heard;
        for (const FakeAudio::Source* source : Audio.Sources)
            if (source->Clip && source->Loudness > 0)
                heard += source->Clip->Name + std::to_string(std::lround(source->Loudness * 10)) + " ";
        return heard;
    }
};

TEST_F(SoundServiceTest, FadesFromTrackToTrack) {
    const auto early = Sounds.SetMusic(MakeClip("A"), 0, 0, false);
    const auto late = Sounds.SetMusic(MakeClip("B"), 4, 0.5f, false);
    Pass(0.2f);
    EXPECT_TRUE(Audio.Sources.empty());
    Load();
    Pass(0.1f);
    EXPECT_TRUE(early.IsRejected());
    early.Catch(nullptr, [](const Error&) {});
    EXPECT_EQ(Heard(), "");
    Pass(0.3f);
    EXPECT_EQ(Heard(), "B6 ");
    Pass(0.4f);
    EXPECT_TRUE(late.IsResolved());
    EXPECT_EQ(Heard(), "B10 ");

    // The next one takes its own time, and a third cuts in.
    Sounds.SetMusicVolume(0.5f);
    Pass(0.1f);
    Sounds.SetMusic(MakeClip("C"), 0, 1, false);
    Pass(0.6f);
    EXPECT_EQ(Heard(), "C5 B3 ");
    Sounds.SetMusic(MakeClip("D"), 0, 1, true);
    Pass(0.1f);
    EXPECT_EQ(Heard(), "C2 D6 ");
    Pass(0.6f);
    EXPECT_EQ(Heard(), "D10 ");

    const auto stopped = Sounds.StopMusic(); // two seconds after a fade has ended
    Pass(1.1f);
    EXPECT_EQ(Heard(), "D5 ");
    Pass(1.2f);
    EXPECT_TRUE(stopped.IsResolved());
    EXPECT_EQ(Heard(), "");

    // One that cuts in does not wait for the silence either.
    Sounds.StopMusic();
    Sounds.SetMusic(MakeClip("E"), 0, 1, true);
    Pass(0.6f);
    EXPECT_EQ(Heard(), "E5 ");
}

TEST_F(SoundServiceTest, FollowsAnIntroWithItsLoop) {
    Load();
    const auto both = Sounds.SetConsecutiveMusic(MakeClip("Intro", 3), MakeClip("Loop"));
    Pass(1);
    EXPECT_EQ(Heard(), "Intro10 ");
    Pass(2.8f);
    EXPECT_EQ(Heard(), "Loop10 ");
    EXPECT_TRUE(both.IsResolved());
    Sounds.SetConsecutiveMusic(nullptr, MakeClip("Other"));
    Pass(0.8f);
    EXPECT_EQ(Heard(), "Other10 ");
}

// The player comes to the dealer, and may go on at any time.
TEST_F(SoundServiceTest, PlaysWhatWasAskedForLast) {
    Load();
    const auto enter = [this] { Sounds.SetConsecutiveMusic(MakeClip("Intro", 3), MakeClip("Loop")); };
    const auto play = [this](bool atOnce) { Sounds.SetMusic(MakeClip("Map"), 0, 1.25f, atOnce); };
    const struct {
        const char* Name;
        std::function<void()> Next;
        const char* Heard;
    } cases[] = {
        {"nothing else", [] {}, "Loop10 "},
        {"the map", [&] { play(false); }, "Map10 "},
        {"the map at once", [&] { play(true); }, "Map10 "},
        {"silence", [&] { Sounds.StopMusic(); }, ""},
        {"silence, then the map", [&] { Sounds.StopMusic(), play(true); }, "Map10 "},
        {"the map, and back", [&] { play(true), enter(); }, "Loop10 "},
        {"another volume", [&] { Sounds.SetMusicVolume(0.5f), Sounds.SetMuted(true); }, "Loop10 "},
    };
    for (const float late : {0.f, 1.f, 2.9f})
        for (const auto& [name, next, heard] : cases) {
            enter();
            Pass(late);
            next();
            Pass(8);
            EXPECT_EQ(Heard(), heard) << name << " after " << late << " s";
        }
}

TEST_F(SoundServiceTest, PlaysEffectsAndFadesThemOut) {
    EXPECT_THROW(Sounds.PlayEffect(nullptr, 0, 0, 0, false), std::invalid_argument);
    const auto early = Sounds.PlayEffect(MakeClip("Pop", 1), 0.1f, 0.3f, 0.8f, false);
    Pass(0.2f);
    EXPECT_TRUE(early.IsPending());
    Load();
    Pass(0.1f);
    const Sound pop = early.Value();
    FakeAudio::Source& source = *Audio.Sources.back();
    EXPECT_NEAR(source.With.Pitch, 1, 0.1f);
    EXPECT_EQ(source.With.Output->Name, "FX");
    EXPECT_EQ(source.End, 0.8f);
    EXPECT_NEAR(source.Time(), 0.3f, 0.01f);
    Sounds.SetPlaybackTime(pop, 0.5f);
    Sounds.SetVolume(pop, 0.4f);
    const auto neverDue = Sounds.FadeOut(pop, 1, 60);
    EXPECT_EQ(Heard(), "Pop4 ");
    Pass(1.3f);
    EXPECT_EQ(Heard(), "");
    EXPECT_THROW(Sounds.SetVolume(pop, 1), std::out_of_range);
    EXPECT_TRUE(neverDue.IsResolved());
    const auto tooLate = Sounds.FadeOut(pop, 1, 0);
    tooLate.Catch(nullptr, [](const std::out_of_range&) {});
    EXPECT_TRUE(tooLate.IsRejected());

    const auto loop = Sounds.PlayEffect(MakeClip("Wind", 1), {1, 2, 3}, 0, 0, 0, 0.5f, 5, 50, true);
    Pass(5);
    EXPECT_EQ(Heard(), "Wind10 ");
    const auto faded = Sounds.FadeOut(loop.Value(), 1, 5.5f);
    Pass(0.6f);
    EXPECT_EQ(Heard(), "Wind10 ");
    Pass(0.5f);
    EXPECT_EQ(Heard(), "Wind5 ");
    Pass(0.7f);
    EXPECT_TRUE(faded.IsResolved());
    EXPECT_EQ(Audio.Sources.size(), 2u); // those of the music
}

TEST_F(SoundServiceTest, WhatSoundsAtOnceIsHeardOnce) {
    Load();
    const auto play = [this](const char* name) { Sounds.PlayEffect(MakeClip(name), 0, 0, 0, false); };
    for (const char* name : {"Knock", "Knock", "Pop", "Knock"}) play(name);
    Pass(0.1f);
    EXPECT_EQ(Heard(), "Knock10 Pop10 ");
    play("Knock");
    Pass(0.1f);
    EXPECT_EQ(Heard(), "Knock10 Pop10 Knock10 ");
}

TEST_F(SoundServiceTest, TurnsTheGroupsDown) {
    Settings.Music = false;
    Load();
    ASSERT_EQ(Audio.Sources.size(), 2u);
    const auto music = Audio.Sources[0]->With.Output;
    EXPECT_EQ(music->Decibels, -80);
    Sounds.SetMusicEnabled(true);
    EXPECT_TRUE(Settings.Music && Sounds.MusicEnabled());
    EXPECT_EQ(music->Decibels, 0);
    music->Decibels = -3; // a new output device forgets it
    Audio.OnConfigurationChanged.Raise(true);
    EXPECT_EQ(music->Decibels, 0);
}

TEST(AssetBundleSoundProvider, ServesTheTablesThatItFinds) {
    FakeBundles bundles;
    AssetBundleSoundProvider provider(bundles);
    const auto effects = provider.SoundsEffects();
    provider.Initialize();
    EXPECT_FALSE(provider.IsDone());
    bundles.Bundles["Sounds"].Follow(FakeBundles::Loaded(
        "sounds", {{AssetType::Sound, "Pop", "ogg", *MakeTone("Pop", 0.5f)->Data},
                   {AssetType::SoundTable, "SoundsRaider", "json", R"({"Type": "SoundsUnitRaider"})"},
                   {AssetType::SoundTable, "SoundsEffects", "json", R"({"Type": "SoundsEffects",
                       "AlertDialogPopSound": "Pop", "PrizeWheelClickSounds": ["Pop", "Missing"]})"}}));
    EXPECT_TRUE(provider.IsDone());
    const auto& table = *effects.Value();
    ASSERT_TRUE(table.AlertDialogPopSound);
    EXPECT_NEAR(table.AlertDialogPopSound->Length, 0.5f, 0.01f);
    EXPECT_EQ(table.PrizeWheelClickSounds, (std::vector{table.AlertDialogPopSound, Ref<AudioClip>()}));
    EXPECT_FALSE(table.StartupChime);
    EXPECT_TRUE(provider.RaiderUnit().IsPending());
    EXPECT_TRUE(provider.SoundsMusic().IsPending());
}

} // namespace
} // namespace Palvo
