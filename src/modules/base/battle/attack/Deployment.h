#pragma once

#include "battle/BattleInput.h"
#include "core/Container.h"
#include "core/Lifecycle.h"
#include "core/Owner.h"
#include "foundation/contracts/IApplicationFocusHandler.h"

#include <deque>

namespace Palvo::inline Api::inline Poco {
struct InventoryItem;
}
namespace Palvo::Battle {
class IBattle;
} // namespace Palvo::Battle

namespace Palvo {

class BaseViewCamera;
class BattleViewModel;
class ErrorNotices;
class IBaseViewer;
class IBattleViews;
class IInput;
class IScoutInfoProvider;
class ISummoningTreeService;
class ITextProvider;
class ITime;
struct OnBaseNodePointerDownSignal;
struct OnBaseNodePointerUpSignal;
struct OnClickedOutsideOfGridSignal;
struct OnHoverOverNodeSignal;

// The levels of the player's troops.
OrderedMap<TroopTypeEnum, uint32_t> TroopLevelsIn(const std::vector<InventoryItem>& inventory);

// Turns touches of the enemy's ground into troops, spells and the summoning tree. A short tap places one, a
// finger that stays places troop after troop, and one that moves at once moves the camera.
class Deployment final : public ITickable, public IApplicationFocusHandler, private Owner {
public:
    struct Needs {
        IBaseViewer& BaseViewer;
        IBattleViews& Views;
        BattleViewModel& Hud;
        Lazy<BaseViewCamera> Camera;
        IInput& Input;
        ITime& Time;
        ErrorNotices& Notices;
        ITextProvider& Texts;
        ISummoningTreeService& SummoningTree;
        OnBaseNodePointerDownSignal& PointerDown;
        OnHoverOverNodeSignal& HoverOver;
        OnBaseNodePointerUpSignal& PointerUp;
        OnClickedOutsideOfGridSignal& ClickedOutside;
    };
    explicit Deployment(const Needs& needs) : _needs(needs) {}

    // What can be placed is told by the scout. Troops fight at the levels that the player has reached, and
    // take so many seconds to come, if only a step.
    void Begin(IScoutInfoProvider& scoutInfo, const Battle::BattleInput& input,
               OrderedMap<TroopTypeEnum, uint32_t> troopLevels, float delay = 0);
    void End();

    // What was placed since the last step enters the battle, and the record of it.
    void HandOver(Battle::IBattle& battle);
    void AddTo(Battle::BattleInput& record) const;

    void Tick() override;
    void OnGainedFocus() override { LetGo(); }
    void OnLostFocus() override { LetGo(); }

private:
    // What the finger on the ground does.
    enum class Press { None, Waits, Holds };

    void OnPointerDown(GridPosition cell);
    void OnPointerEnter(GridPosition cell);
    void OnPointerUp();
    bool FingerRests() const;
    void LetGo();

    bool CanPlaceNow() const;
    bool IsFree(GridPosition cell) const;
    GridPosition RandomCellIn(GridPosition cell) const;
    void PlaceTroop();
    void PlaceSpell();
    void PlaceSummoningTree();
    template <class Key> void RefuseMore(Key itemType);
    bool CheckPlace(const char* refusal);

    Needs _needs;
    Scope _battle;
    bool _isActive = false;
    bool _isOutlined = false; // the buildings, until the player knows where to place
    IScoutInfoProvider* _scoutInfo = nullptr;
    Battle::BattleInput _input;
    Battle::AttackerSpells _spellFigures;
    OrderedMap<TroopTypeEnum, uint32_t> _troopLevels;
    float _delay = 0;
    float _now = 0; // the battle's time, and its cooldowns, after the last step
    OrderedMap<SpellTypeEnum, Battle::SpellCooldown> _cooldowns;
    OrderedMap<SpellTypeEnum, float> _lastCasts;

    Press _press = Press::None;
    float _timer = 0;
    GridPosition _cell;
    enum { TreeIsThere, TreeIsAsked, TreeIsGone } _tree{};

    // Those from the first of each that has not been handed over on wait for the next step.
    std::vector<Battle::BattleUnitEntry> _units;
    std::vector<Battle::BattleSpellEntry> _spells;
    std::vector<Battle::BattleSummoningTreeEntry> _trees;
    size_t _unitsInBattle = 0, _spellsInBattle = 0, _treesInBattle = 0;
};

} // namespace Palvo
