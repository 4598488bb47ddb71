#pragma once

#include "engine/contracts/IAudio.h"
#include "ui/contracts/ISoundProvider.h"
#include "ui/contracts/ISoundService.h"

#include <string>
#include <vector>

namespace Palvo {

// Notes the names of the clips that it should play.
struct FakeSoundService : ISoundService {
    std::vector<std::string> Played;

    bool MusicEnabled() override { return true; }
    void SetMusicEnabled(bool) override {}
    bool EffectsEnabled() override { return true; }
    void SetEffectsEnabled(bool) override {}
    void SetMuted(bool) override {}
    Promise<> SetMusic(const Ref<AudioClip>& clip, float, float, bool) override {
        Played.push_back(clip->Name);
        return Promise<>::Resolved();
    }
    Promise<> SetConsecutiveMusic(const Ref<AudioClip>& intro, const Ref<AudioClip>& followup) override {
        Played.insert(Played.end(), {intro->Name, followup->Name});
        return Promise<>::Resolved();
    }
    Promise<> SetMusicVolume(float) override { return Promise<>::Resolved(); }
    Promise<> StopMusic() override { return Promise<>::Resolved(); }
    Promise<Sound> PlayEffect(const Ref<AudioClip>& clip, float, float, float, bool) override {
        Played.push_back(clip->Name);
        return Promise<Sound>::Resolved(Sound(clip->Name, AudioMixerGroup::FX, clip->Length));
    }
    Promise<Sound> PlayEffect(const Ref<AudioClip>& clip, Vector3, float, float, float, float, float, float,
                              bool) override {
        return PlayEffect(clip, 0, 0, 0, false);
    }
    void SetVolume(const Sound&, float) override {}
    void SetPlaybackTime(const Sound&, float) override {}
    Promise<> FadeOut(const Sound&, float, float) override { return Promise<>::Resolved(); }
};

// Has a clip for every name, so that tests can tell them apart.
struct FakeSoundProvider : ISoundProvider {
    template <class Table> static Promise<Ref<Table>> Make() {
        const auto clip = [](std::string_view name) {
            return std::make_shared<AudioClip>(AudioClip{std::string(name), 1});
        };
        const auto table = std::make_shared<Table>();
        table->VisitClips([&](std::string_view name, Ref<AudioClip>& one) { one = clip(name); });
        table->VisitLists(
            [&](std::string_view name, std::vector<Ref<AudioClip>>& all) { all = {clip(name)}; });
        return Promise<Ref<Table>>::Resolved(table);
    }

    bool IsDone() override { return true; }
    Promise<Ref<Palvo::SoundsMusic>> SoundsMusic() override { return Make<Palvo::SoundsMusic>(); }
    Promise<Ref<SoundsUnitAxeman>> AxemanUnit() override { return Make<SoundsUnitAxeman>(); }
    Promise<Ref<SoundsUnit>> ArcherUnit() override { return Make<SoundsUnit>(); }
    Promise<Ref<SoundsUnit>> BatteringRamUnit() override { return Make<SoundsUnit>(); }
    Promise<Ref<SoundsUnit>> CatapultUnit() override { return Make<SoundsUnit>(); }
    Promise<Ref<SoundsUnitDragon>> DragonUnit() override { return Make<SoundsUnitDragon>(); }
    Promise<Ref<SoundsUnit>> RaiderUnit() override { return Make<SoundsUnit>(); }
    Promise<Ref<SoundsUnitSorceress>> SorceressUnit() override { return Make<SoundsUnitSorceress>(); }
    Promise<Ref<SoundsUnit>> WarElephantUnit() override { return Make<SoundsUnit>(); }
    Promise<Ref<SoundsUnitEaglet>> EagletUnit() override { return Make<SoundsUnitEaglet>(); }
    Promise<Ref<SoundsUnit>> WartlockUnit() override { return Make<SoundsUnit>(); }
    Promise<Ref<SoundsUnitGlube>> GlubeUnit() override { return Make<SoundsUnitGlube>(); }
    Promise<Ref<SoundsUnit>> RougeUnit() override { return Make<SoundsUnit>(); }
    Promise<Ref<SoundsUnit>> CannoonUnit() override { return Make<SoundsUnit>(); }
    Promise<Ref<SoundsBuilding>> BarrelRocketBuilding() override { return Make<SoundsBuilding>(); }
    Promise<Ref<SoundsBuilding>> MortarBuilding() override { return Make<SoundsBuilding>(); }
    Promise<Ref<SoundsBuilding>> TurretBuilding() override { return Make<SoundsBuilding>(); }
    Promise<Ref<SoundsBuilding>> SniperCannonBuilding() override { return Make<SoundsBuilding>(); }
    Promise<Ref<Palvo::SoundsEffects>> SoundsEffects() override { return Make<Palvo::SoundsEffects>(); }
};

} // namespace Palvo
