#pragma once

#include "core/Owner.h"
#include "core/Promise.h"
#include "ui/contracts/ISoundService.h"
#include "ui/contracts/SoundTables.h"

#include <QVector3D>

#include <array>
#include <chrono>
#include <map>
#include <optional>
#include <string>

namespace Palvo {

class ISoundProvider;

// The tables of troops and of buildings that defend.
enum class SoundBank {
    Axeman,
    Archer,
    Raider,
    WarElephant,
    BatteringRam,
    Catapult,
    Sorceress,
    Dragon,
    Eaglet,
    Wartlock,
    Glube,
    Rouge,
    Cannoon,
    BarrelRocket,
    Mortar,
    Turret,
    SniperCannon,
    Count
};

// The sounds of a battle. Without a place a sound is as loud everywhere. What the content lacks stays silent.
class BattleSounds final : private Owner {
public:
    using Place = std::optional<QVector3D>; // in the world
    static constexpr size_t Any = size_t(-1);

    BattleSounds(ISoundProvider& soundProvider, ISoundService& soundService)
        : _soundProvider(soundProvider), _soundService(soundService) {}

    // A clip of a list of the table; any of them unless one is meant. A hundred axes that fall together sound
    // like one.
    void Play(SoundBank bank, const std::string& list, const Place& place, float pitchRange,
              size_t clip = Any);
    void Play(Ref<AudioClip> SoundsEffects::*clip, float pitchRange);
    // One that sounds until it is faded out. None if there is no such clip.
    Promise<Sound> Loop(SoundBank bank, const std::string& list, const Place& place, float pitchRange,
                        bool repeats = true);
    // Time stands still: what repeats is silent.
    void SetPaused(bool isPaused) { _isPaused = isPaused; }
    bool IsPaused() const { return _isPaused; }
    ISoundService& Service() const { return _soundService; }

private:
    using Lists = std::map<std::string, SoundTable::Clips, std::less<>>;
    const Promise<Ref<Lists>>& ListsOf(SoundBank bank);
    template <class Table> Promise<Ref<Lists>> Read(const Promise<Ref<Table>>& table);

    ISoundProvider& _soundProvider;
    ISoundService& _soundService;
    bool _isPaused = false;
    std::array<std::optional<Promise<Ref<Lists>>>, size_t(SoundBank::Count)> _lists;
    std::map<std::pair<SoundBank, std::string>, std::chrono::steady_clock::time_point> _lastPlayed;
};

// A sound that goes on while something does: it starts when it is first heard, then falls silent and returns,
// and ends with its owner.
class LoopingSound final {
public:
    LoopingSound(BattleSounds& sounds, SoundBank bank, std::string list, float pitchRange, float fadeOut,
                 bool repeats = true)
        : _sounds(sounds), _bank(bank), _list(std::move(list)), _pitchRange(pitchRange), _fadeOut(fadeOut),
          _repeats(repeats) {}
    ~LoopingSound() { End(); }
    LoopingSound(const LoopingSound&) = delete;

    void SetAudible(bool isAudible, const BattleSounds::Place& place = {});
    void End();

private:
    BattleSounds& _sounds;
    const SoundBank _bank;
    const std::string _list;
    const float _pitchRange, _fadeOut;
    const bool _repeats;
    bool _isAudible = false;
    bool _isRequested = false;
    std::optional<Sound> _sound;
    // Shared with the answer to a request, which may come after the end.
    std::shared_ptr<bool> _isOver = std::make_shared<bool>(false);
};

} // namespace Palvo
