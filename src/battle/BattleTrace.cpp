/*
 * Runs a battle step by step and writes its state as text. TraceWriter owns the loop: Fight calls
 * the tick it was given, counts the steps and adds the lines. TraceBattle ticks on the calling
 * thread with the whole input known from the start. TraceLiveBattle takes the placements out of
 * the input, lets a Player for each list hand them in shortly before they are due, and then runs
 * the step on the pool while the calling thread reads snapshots. Placing and ticking take turns,
 * because the tables that receive the placements have no lock.
 */
#include "battle/BattleTrace.h"

#include "battle/BattleFactory.h"

#include <algorithm>
#include <atomic>
#include <charconv>
#include <map>
#include <stdexcept>
#include <unordered_map>

namespace Palvo::Battle {
namespace {

constexpr int StepsPerBlock = 60;
// At 60 steps a second this is 150 seconds; a battle that has not finished by then is cut off
// there.
constexpr int MostSteps = 9000;
// Times 60 this rounds to exactly 1 in float, so one Tick runs one step and leaves no fraction
// behind.
constexpr float OneStep = 1 / 60.0f;

// Numbers in their shortest form that reads back as the same value.
template <class T> void AppendField(std::string& text, const T& field) {
    if constexpr (std::is_convertible_v<T, std::string>) {
        text += field;
    } else if constexpr (std::is_enum_v<T>) {
        AppendField(text, int32_t(field));
    } else {
        char digits[64];
        text.append(digits, std::to_chars(digits, digits + sizeof digits, field).ptr);
    }
}

class TraceWriter {
public:
    TraceWriter(SimpleBattle& battle, TraceLength length) : _battle(battle), _length(length) {
        for (const auto& building : battle.BattleBuildings())
            _lastHealth[building.get()] = building->CurHealth;
    }

    // Calls `tick` for each step until the battle is over.
    template <class Tick> std::string Fight(Tick tick) {
        int step = 0;
        bool isOver = false;
        while (!isOver) {
            tick();
            ++step;
            isOver = _battle.BattleState() == BattleState::Finished || step == MostSteps;
            // A battle that ends at step 130 gets blocks after 60, 120 and 130; one that ends at
            // 120 gets a single block there.
            if (_length == TraceLength::Full && (isOver || step % StepsPerBlock == 0)) AddBlock(step);
        }
        // The flag is cast because to_chars accepts no bool.
        AddLine("end", step, _battle.BattleOutcome(), _battle.StarCount(), int(_battle.HasSurrendered()));
        return std::move(_text);
    }

private:
    void AddBlock(int step) {
        AddLine("t", step, _battle.CurBattleTime(), _battle.BattleState(), _battle.BattleOutcome(),
                _battle.DestructionPercentage());
        AddUnits("u", _battle.AttackingUnits());
        AddUnits("d", _battle.DefendingUnits());
        for (const auto& building : _battle.BattleBuildings()) {
            float& last = _lastHealth[building.get()];
            // Compares with what was last written, or with the health at the start, so a change
            // that is undone between two blocks leaves no line.
            if (last == building->CurHealth) continue;
            last = building->CurHealth;
            AddLine("b", building->BuildingId.value_or(""), last);
        }
        const auto& plundered = _battle.ResourcesPlundered();
        // The copy into a std::map sorts by type, so the order in which the resources were added
        // does not show.
        for (const auto& [type, amount] : std::map(plundered.begin(), plundered.end()))
            AddLine("r", type, amount);
    }
    void AddUnits(const char* name, const IBattle::Units& units) {
        for (size_t i = 0; i < units.size(); ++i)
            AddLine(name, i, units[i]->TroopType.value_or(TroopTypeEnum::None), units[i]->GridPosition.X,
                    units[i]->GridPosition.Y, units[i]->CurHealth, units[i]->State);
    }
    template <class... Fields> void AddLine(const char* name, const Fields&... fields) {
        _text += name;
        ((_text += ' ', AppendField(_text, fields)), ...);
        _text += '\n';
    }

    SimpleBattle& _battle;
    const TraceLength _length;
    std::unordered_map<const IBattleBuilding*, float> _lastHealth;
    std::string _text;
};

// Hands the entries of a record to the battle, each in the last moment.
template <class Entry> class Player {
public:
    explicit Player(const std::vector<Entry>& entries) : _entries(entries), _isPlaced(entries.size()) {}

    template <class Place> void PlaceDue(const IBattle& battle, Place place) {
        // Two steps ahead is early enough: at time 1.0 an entry for 1.03 is handed over, and it
        // enters two steps later, at about 1.033. The entries need not be sorted by time, since
        // each is tested until it is placed.
        for (size_t i = 0; i < _entries.size(); ++i)
            if (!_isPlaced[i] && _entries[i].DeployAtTime <= battle.CurBattleTime() + 2 * OneStep) {
                _isPlaced[i] = true;
                place(_entries[i], i);
            }
    }

private:
    const std::vector<Entry>& _entries;
    std::vector<bool> _isPlaced;
};

// Runs a step on the pool, while this thread looks at the battle as the views do.
void TickOnPool(SimpleBattle& battle, WorkerPool& pool) {
    std::atomic<bool> isDone = false;
    std::exception_ptr error;
    pool.Run([&] {
        try {
            battle.Tick(OneStep);
        } catch (...) {
            error = std::current_exception();
        }
        // Comes after the write to error, so that the waiting thread, once it reads true, also
        // sees the exception.
        isDone = true;
    });
    while (!isDone)
        if (battle.Snapshot()->Buildings.size() != battle.BattleBuildings().size())
            throw std::logic_error("A snapshot is not whole");
    if (error) std::rethrow_exception(error);
}

} // namespace

std::string TraceBattle(const BattleInput& input, DateTime now, TraceLength length) {
    const auto battle = BattleFactory::CreateBattle(input, now);
    return TraceWriter(*battle, length).Fight([&battle] { battle->Tick(OneStep); });
}

std::string TraceLiveBattle(const BattleInput& input, DateTime now, TraceLength length, WorkerPool& pool) {
    BattleInput start = input;
    // The copy starts without placements; the Players read them from input, which must therefore
    // outlive the fight.
    start.UnitsAddedDuringBattle.clear();
    start.SpellsAddedDuringBattle.clear();
    start.SummoningTreesAddedDuringBattle.clear();
    const auto battle = BattleFactory::CreateBattle(start, now, &pool);

    const AttackerSpells spellStats = input.GetSpellStats();
    Player units(input.UnitsAddedDuringBattle);
    Player spells(input.SpellsAddedDuringBattle);
    Player trees(input.SummoningTreesAddedDuringBattle);
    return TraceWriter(*battle, length).Fight([&] {
        units.PlaceDue(*battle, [&](const BattleUnitEntry& entry, size_t index) {
            battle->AddAttackingUnitAtTime(BattleFactory::CreateBattleUnit(*battle, entry, input.TroopStats),
                                           entry.DeployAtTime, index);
        });
        spells.PlaceDue(*battle, [&](const BattleSpellEntry& entry, size_t index) {
            // An entry that yields no spell is passed over, and the later ones still keep their
            // own index.
            if (auto spell = BattleFactory::CreateSpell(*battle, entry, spellStats))
                battle->AddSpellAtTime(std::move(spell), entry.DeployAtTime, index);
        });
        trees.PlaceDue(*battle, [&](const BattleSummoningTreeEntry& entry, size_t index) {
            battle->AddSummoningTreeAtTime(
                BattleFactory::CreateSummoningTree(*battle, entry, input.TroopStats), entry.DeployAtTime,
                index);
        });
        TickOnPool(*battle, pool);
    });
}

} // namespace Palvo::Battle
