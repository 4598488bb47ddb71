#include "modules/base/battle/views/BattleSounds.h"

#include "core/Errors.h"
#include "ui/contracts/ISoundProvider.h"

#include <QRandomGenerator>

namespace Palvo {
namespace {

constexpr std::chrono::milliseconds together(70);
constexpr float EarHeight = 90;
constexpr float NearestDistance = 5;
constexpr float FarthestDistance = 100;

Ref<AudioClip> Pick(const SoundTable::Clips& clips, size_t clip) {
    if (clips.empty()) return nullptr;
    if (clip == BattleSounds::Any) clip = QRandomGenerator::global()->bounded(quint32(clips.size()));
    return clip < clips.size() ? clips[clip] : nullptr;
}

Promise<Sound> PlayClip(ISoundService& service, const Ref<AudioClip>& clip, const BattleSounds::Place& place,
                        float pitchRange, bool isLooping) {
    if (!place) return service.PlayEffect(clip, pitchRange, 0, 0, isLooping);
    return service.PlayEffect(clip, Vector3(place->x(), EarHeight, place->z()), pitchRange, 0, 0, 1,
                              NearestDistance, FarthestDistance, isLooping);
}

} // namespace

template <class Table>
Promise<Ref<BattleSounds::Lists>> BattleSounds::Read(const Promise<Ref<Table>>& table) {
    return table.Then(this, [](const Ref<Table>& read) {
        const auto lists = std::make_shared<Lists>();
        read->VisitLists(
            [&](std::string_view name, SoundTable::Clips& clips) { lists->emplace(name, clips); });
        return lists;
    });
}

const Promise<Ref<BattleSounds::Lists>>& BattleSounds::ListsOf(SoundBank bank) {
    auto& lists = _lists.at(size_t(bank));
    if (lists && !lists->IsRejected()) return *lists;
    const auto ask = [&] {
        switch (bank) {
        case SoundBank::Archer:
            return Read(_soundProvider.ArcherUnit());
        case SoundBank::Raider:
            return Read(_soundProvider.RaiderUnit());
        case SoundBank::WarElephant:
            return Read(_soundProvider.WarElephantUnit());
        case SoundBank::BatteringRam:
            return Read(_soundProvider.BatteringRamUnit());
        case SoundBank::Catapult:
            return Read(_soundProvider.CatapultUnit());
        case SoundBank::Sorceress:
            return Read(_soundProvider.SorceressUnit());
        case SoundBank::Dragon:
            return Read(_soundProvider.DragonUnit());
        case SoundBank::Eaglet:
            return Read(_soundProvider.EagletUnit());
        case SoundBank::Wartlock:
            return Read(_soundProvider.WartlockUnit());
        case SoundBank::Glube:
            return Read(_soundProvider.GlubeUnit());
        case SoundBank::Rouge:
            return Read(_soundProvider.RougeUnit());
        case SoundBank::Cannoon:
            return Read(_soundProvider.CannoonUnit());
        case SoundBank::BarrelRocket:
            return Read(_soundProvider.BarrelRocketBuilding());
        case SoundBank::Mortar:
            return Read(_soundProvider.MortarBuilding());
        case SoundBank::Turret:
            return Read(_soundProvider.TurretBuilding());
        case SoundBank::SniperCannon:
            return Read(_soundProvider.SniperCannonBuilding());
        default:
            return Read(_soundProvider.AxemanUnit());
        }
    };
    return lists.emplace(ask());
}

void BattleSounds::Play(SoundBank bank, const std::string& list, const Place& place, float pitchRange,
                        size_t clip) {
    const auto now = std::chrono::steady_clock::now();
    auto& last = _lastPlayed[{bank, list}];
    if (now - last < together) return;
    last = now;
    ListsOf(bank).Then(this, [=, this](const Ref<Lists>& lists) {
        const auto clips = lists->find(list);
        const Ref<AudioClip> chosen = clips == lists->end() ? nullptr : Pick(clips->second, clip);
        if (chosen) PlayClip(_soundService, chosen, place, pitchRange, false);
    });
}

void BattleSounds::Play(Ref<AudioClip> SoundsEffects::*clip, float pitchRange) {
    _soundProvider.SoundsEffects().Then(this, [=, this](const Ref<SoundsEffects>& sounds) {
        if (const Ref<AudioClip>& chosen = sounds.get()->*clip) _soundService.PlayEffect(chosen, pitchRange);
    });
}

Promise<Sound> BattleSounds::Loop(SoundBank bank, const std::string& list, const Place& place,
                                  float pitchRange, bool repeats) {
    return ListsOf(bank).Then(this, [=, this](const Ref<Lists>& lists) {
        const auto clips = lists->find(list);
        const Ref<AudioClip> chosen = clips == lists->end() ? nullptr : Pick(clips->second, Any);
        return chosen ? PlayClip(_soundService, chosen, place, pitchRange, repeats) : Promise<Sound>();
    });
}

void LoopingSound::SetAudible(bool isAudible, const BattleSounds::Place& place) {
    if (_repeats && _sounds.IsPaused()) isAudible = false;
    if (*_isOver || std::exchange(_isAudible, isAudible) == isAudible) return;
    if (_sound) TrySetVolume(_sounds.Service(), *_sound, isAudible ? 1 : 0);
    if (!isAudible || std::exchange(_isRequested, true)) return;
    ISoundService& service = _sounds.Service();
    _sounds.Loop(_bank, _list, place, _pitchRange, _repeats)
        .Then(nullptr, [this, &service, isOver = _isOver](const Sound& sound) {
            if (*isOver) {
                service.FadeOut(sound, 0);
                return;
            }
            _sound = sound;
            if (!_isAudible) TrySetVolume(service, sound, 0);
        });
}

void LoopingSound::End() {
    if (std::exchange(*_isOver, true)) return;
    if (_sound) _sounds.Service().FadeOut(*_sound, _fadeOut).Catch(nullptr, [](const std::exception&) {});
}

} // namespace Palvo
