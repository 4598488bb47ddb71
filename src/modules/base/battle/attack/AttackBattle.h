#pragma once

#include "api/records/army/Battle.h"
#include "core/Container.h"
#include "core/Owner.h"
#include "foundation/contracts/IApplicationFocusHandler.h"
#include "modules/base/battle/IBattleKind.h"

namespace Palvo {

class BaseViewCamera;
class BattleStarsViewModel;
class BattleViewModel;
class Deployment;
class IArmyProvider;
class IBaseProvider;
class IBaseViewer;
class IBattleHandler;
class IDialogService;
class IEmpireEventBattleService;
class IPlayerInventory;
class IPlayerProfile;
class IResponseHandler;
class IScoutInfoProvider;
class ISpellService;
class IStrongholdWarAttackResults;
class ISummoningTreeService;
class PromiseTimerRunner;
class Travel;
struct IApiClientTile;
struct UpdateNextAvailableInteractionDateSignal;

// An attack of the player's. The server says what fights, and it decides in the end what the battle has
// brought: this one only shows it beforehand.
class AttackBattle final : public IBattleKind, public IApplicationFocusHandler, private Owner {
public:
    struct Needs {
        IApiClientTile& TileApi;
        IEmpireEventBattleService& EmpireEventBattles;
        IArmyProvider& Army;
        ISpellService& Spells;
        ISummoningTreeService& SummoningTree;
        IPlayerInventory& Inventory;
        IPlayerProfile& Profile;
        IResponseHandler& Responses;
        IBaseProvider& BaseProvider;
        IBaseViewer& BaseViewer;
        IScoutInfoProvider& ScoutInfo;
        Palvo::Deployment& Deployment;
        BattleViewModel& Hud;
        BattleStarsViewModel& Stars;
        IStrongholdWarAttackResults& WarResults;
        Lazy<IBattleHandler> Handler;
        IDialogService& Dialogs;
        PromiseTimerRunner& Timers;
        Palvo::Travel& Travel;
        UpdateNextAvailableInteractionDateSignal& NextInteraction;
        Lazy<BaseViewCamera> Camera;
    };
    explicit AttackBattle(const Needs& needs) : _needs(needs) {}

    bool IsFor(EntryIntentEnum entryIntent) override;
    Promise<Battle::BattleInput> CreateBattleInput() override;
    BattleHudViewModel* Hud() override;
    bool IsAtStake() override { return true; }
    bool HasStars() override { return !IsStrongholdWar(); }
    int BuildingsLostBefore() override;
    void BeforeStep(Battle::IBattle& battle) override;
    Promise<std::optional<BattleResult>> FinishBattle(Battle::IBattle& battle) override;
    void EndBattle() override;

    void OnGainedFocus() override;
    void OnLostFocus() override {}

private:
    bool IsStrongholdWar() const;
    Promise<> ReadArmy();
    Promise<> StartBattle();
    Promise<> StartStrongholdWarBattle();
    void AlignBase();
    void LookAtFreeGround();
    Battle::BattleInput MakeInput();
    Promise<Ref<BattleValidation>> ValidateBattle(const Battle::IBattle& battle);
    BattleResult TakeVerdict(const BattleValidation& verdict, BattleOutcome ownOutcome);
    BattleResult GoWithoutVerdict(const BattleResult& own);
    void AskForTheTruth(); // about army and loot

    Needs _needs;
    Scope _battle;
    BattleCreation _creation;
    Battle::BattleInput _input;
    OrderedMap<TroopTypeEnum, uint32_t> _troopLevels;
    DateTime _startedAt;
    std::optional<float> _secondsLeft; // of the fight, while there is one
    std::shared_ptr<const void> _hold; // nothing else leads out of it
};

} // namespace Palvo
