#include "modules/base/battle/attack/AttackBattle.h"

#include "api/contracts/IApiClientTile.h"
#include "api/contracts/IResponseHandler.h"
#include "api/records/Convert.h"
#include "api/records/army/Army.h"
#include "api/records/base/ParcelBuilding.h"
#include "api/records/empire/EmpireEvents.h"
#include "battle/BaseInBattle.h"
#include "battle/BattleFactory.h"
#include "battle/BattleInputConversions.h"
#include "battle/IBattle.h"
#include "core/Errors.h"
#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/ApiExceptions.h"
#include "foundation/contracts/GameState.h"
#include "foundation/contracts/IDialogService.h"
#include "modules/base/battle/IBattleHandler.h"
#include "modules/base/battle/Loot.h"
#include "modules/base/battle/attack/BattleViewModel.h"
#include "modules/base/battle/attack/Deployment.h"
#include "modules/base/battle/attack/IScoutInfoProvider.h"
#include "modules/base/battle/hud/BattleStarsViewModel.h"
#include "modules/base/contracts/IBaseBuildingController.h"
#include "modules/base/contracts/IBaseViewer.h"
#include "modules/base/view/BaseViewCamera.h"
#include "protocol/messages/Army.h"
#include "protocol/messages/Empire.h"
#include "screens/Travel.h"
#include "screens/army/ArmySignals.h"
#include "screens/army/IStrongholdWarAttackResults.h"
#include "stores/army/IArmyProvider.h"
#include "stores/army/ISpellService.h"
#include "stores/base/IBaseProvider.h"
#include "stores/empire/IEmpireEventBattleService.h"
#include "stores/empire/ISummoningTreeService.h"
#include "stores/inventory/IPlayerInventory.h"
#include "stores/map/MapSignals.h"
#include "stores/player/IPlayerProfile.h"
#include "world/IModels.h"

#include <algorithm>
#include <cmath>

namespace Palvo {

using namespace Battle;

namespace {

BattleOrginTypeEnum OriginOf(const BaseInfo& info) {
    switch (info.EntryIntent) {
    case EntryIntentEnum::Retaliation:
        return BattleOrginTypeEnum::Retaliation;
    case EntryIntentEnum::Matchmaking:
        return BattleOrginTypeEnum::Matchmaking;
    default:
        return BattleOrginTypeEnum::Map;
    }
}

bool IsNoMember(const std::exception_ptr& error) {
    const ApiResponseException* refusal = RefusalIn(error);
    return refusal &&
           refusal->ApiErrorType == ErrorTypeEnum::StartingEmpireEventBattleWhileNotAnActiveMemberException;
}

// What the client sends of a battle, whoever judges it.
template <class Request> Request RequestOf(const BattleInput& input, const IBattle& battle) {
    Request request;
    BattleInputProto& sent = request.ClientBattleInput.emplace(To<BattleInputProto>(input));
    sent.BattleVersion = BattleEngine::Version().ToString();
    request.ClientBattleResult = To<BattleResultProto>(battle);
    return request;
}

} // namespace

bool AttackBattle::IsFor(EntryIntentEnum entryIntent) {
    return entryIntent != EntryIntentEnum::BattleReplay &&
           entryIntent != EntryIntentEnum::StrongHoldWarsBattleReplay;
}

bool AttackBattle::IsStrongholdWar() const {
    return _needs.BaseProvider.LoadedBaseInfo()->EntryIntent == EntryIntentEnum::ScoutEmpireEventBattleBase;
}

BattleHudViewModel* AttackBattle::Hud() { return &_needs.Hud; }

int AttackBattle::BuildingsLostBefore() {
    return int(std::ranges::count_if(_creation.ParcelBuildings, [](const Ref<ParcelBuilding>& building) {
        return building->CurrentHealth.value_or(1) <= 0 &&
               building->ParcelBuildingType != ParcelBuildingTypeEnum::Wall;
    }));
}

Promise<BattleInput> AttackBattle::CreateBattleInput() {
    _hold = _needs.Travel.Hold();
    _startedAt = PalvoTime::UtcNow();
    _creation = {};
    _input = {};
    return ReadArmy()
        .Then(&_battle, [this] { return IsStrongholdWar() ? StartStrongholdWarBattle() : StartBattle(); })
        .Then(&_battle,
              [this] {
                  // It would be won before it began.
                  if (_creation.ParcelBuildings.empty()) throw Error("The battle has no base");
                  _needs.Army.ReSetupAvailableBarrackUnits(_creation.BarrackUnits);
                  return _needs.ScoutInfo.SetupBattle(_creation);
              })
        .Then(&_battle, [this] {
            AlignBase();
            LookAtFreeGround();
            return MakeInput();
        });
}

Promise<> AttackBattle::ReadArmy() {
    const Promise<> levels = _needs.Inventory.GetInventoryItems().Then(
        &_battle, [this](const std::vector<InventoryItem>& items) { _troopLevels = TroopLevelsIn(items); });
    // Without them, the battle goes on.
    const Promise<> spells =
        _needs.Spells.GetEquippedSpells()
            .Then(&_battle,
                  [this](const std::vector<InventoryItem>& equipped) {
                      for (const InventoryItem& spell : equipped)
                          _input.SpellCurrentLevels.Set(SpellTypeEnum(spell.ItemType), spell.CurrentLevel);
                  })
            .Catch(&_battle, [](const std::exception_ptr&) {});
    return All({levels, spells});
}

Promise<> AttackBattle::StartBattle() {
    const Promise<> figures =
        All({_needs.Army.GetTroopStats().Then(
                 &_battle, [this](const Ref<const TroopStatsTable>& stats) { _input.TroopStats = *stats; }),
             _needs.Spells.GetSpellStats().Then(&_battle, [this](const Ref<const SpellStatsTable>& stats) {
                 _input.SpellLevelStats = *stats;
             })});
    return figures
        .Then(&_battle,
              [this] {
                  const Ref<BaseInfo> info = _needs.BaseProvider.LoadedBaseInfo();
                  std::optional<std::string> notification;
                  if (info->EntryIntent == EntryIntentEnum::Retaliation &&
                      !info->RetaliationEntryOptions.InboxId.empty())
                      notification = info->RetaliationEntryOptions.InboxId;
                  return _needs.TileApi.Parcel.Base.Battle.Post(info->TileX, info->TileY, info->ParcelID,
                                                                info->BaseID, OriginOf(*info), notification);
              })
        .Then(&_battle, [this](const Ref<BattleCreation>& creation) { _creation = *creation; });
}

Promise<> AttackBattle::StartStrongholdWarBattle() {
    return _needs.EmpireEventBattles
        .StartBattle(_needs.BaseProvider.LoadedBaseInfo()->StrongholdWarsOptions.Tier)
        .Then(&_battle,
              [this](const Ref<CreateEmpireEventBattleRetrieve>& started) {
                  _input.TroopStats = started->TroopStats;
                  _input.SpellLevelStats = started->SpellStats;
                  _creation.BattleId = started->BattleId;
                  _creation.ParcelBuildings = started->Buildings;
                  _creation.BarrackUnits = started->AvailableTroopUnits;
                  _creation.BattleCards = started->BattleCards;
                  _creation.BuildingBuffs = started->BuildingBuffs;
                  _creation.ExpirationTime = started->ExpirationTimer;
                  return RetrievePlayerRequest(_needs.SummoningTree);
              })
        .Then(&_battle,
              [this](const Ref<TroopSummonRequest>& request) {
                  _input.TotalAvailableSummoningTreeCount = request->SummonedTroops.empty() ? 0 : 1;
              })
        .Catch(&_battle, [this](const std::exception_ptr& error) {
            if (_creation.ParcelBuildings.empty())
                std::rethrow_exception(error); // a battle without a tree goes on, not one without a base
        });
}

// The base may have changed since it was scouted: the fight is about what is there now.
void AttackBattle::AlignBase() {
    for (IBaseBuildingController* shown : _needs.BaseViewer.BaseBuildingControllers()) {
        const Ref<ParcelBuilding> old = shown->ParcelBuilding();
        const auto now = std::ranges::find(_creation.ParcelBuildings, old->BuildingId,
                                           [](const auto& building) { return building->BuildingId; });
        if (now == _creation.ParcelBuildings.end() || (*now)->CurrentHealth.value_or(1) <= 0) {
            shown->RemoveBuilding();
            continue;
        }
        old->ResourceReserve = (*now)->ResourceReserve;
        old->CurrentHealth = (*now)->CurrentHealth;
        if (old->LotId != (*now)->LotId) shown->MoveBuilding((*now)->GridPos(), true);
        if (old->BuildingLevel == (*now)->BuildingLevel) continue;
        old->BuildingLevel = (*now)->BuildingLevel;
        old->BuildingAvailableAt = (*now)->BuildingAvailableAt;
        shown->UpdateModel();
    }
    const auto shown = _needs.BaseViewer.BaseBuildingControllers();
    for (const Ref<ParcelBuilding>& building : _creation.ParcelBuildings)
        if (building->CurrentHealth.value_or(1) > 0 &&
            std::ranges::none_of(shown, [&building](IBaseBuildingController* one) {
                return one->ParcelBuilding()->BuildingId == building->BuildingId;
            }))
            _needs.BaseViewer.AddBuilding(building);
}

// Troops begin before the building that stands lowest in the picture, and fight as far as to the highest one.
void AttackBattle::LookAtFreeGround() {
    constexpr float roomForTroops = 2.6f * CellSize, height = 2.2f * CellSize;
    const QVector3D up = _needs.Camera->MainCamera().Object().Rotation().rotatedVector({0, 1, 0});
    std::optional<QVector3D> nearest, hall;
    float top = -INFINITY;
    for (const Ref<ParcelBuilding>& building : _creation.ParcelBuildings) {
        const Vector3 cell = _needs.BaseViewer.WorldPosFromGridPos(building->GridPos());
        const QVector3D place(cell.X, cell.Y, cell.Z);
        if (!nearest || QVector3D::dotProduct(place - *nearest, up) < 0) nearest = place;
        if (building->ParcelBuildingType == ParcelBuildingTypeEnum::Wall) continue;
        if (building->ParcelBuildingType == ParcelBuildingTypeEnum::CenterTower) hall = place;
        top = std::max(top, QVector3D::dotProduct(place + QVector3D(0, height, 0), up));
    }
    if (!nearest || top == -INFINITY) return;
    const QVector3D ahead = QVector3D(up.x(), 0, up.z()).normalized(), middle = hall.value_or(*nearest);
    _needs.Camera->Frame(*nearest - ahead * roomForTroops,
                         middle + up * (top - QVector3D::dotProduct(middle, up)), 1);
}

BattleInput AttackBattle::MakeInput() {
    _input.BattleBuildingStats = GetBuildingStats(_creation.ParcelBuildings, _creation.BuildingBuffs);
    _input.BattleBuildingEntries = GetBattleBuildingEntries(_creation.ParcelBuildings, PalvoTime::UtcNow());
    _input.AvailableResources = _creation.AvailableResources;
    _input.TotalAvailableTroopCount = _needs.ScoutInfo.TotalTroopCount();
    EnemyResourcesSubViewModel& enemy = *_needs.Hud.GetEnemyResources();
    enemy.Initialize(enemy.GetEnemyUsername(), _creation.TotalAvailableLoot);
    _needs.Hud.SetAvailableCrowns(_creation.TotalAvailableCrowns);
    _needs.Deployment.Begin(_needs.ScoutInfo, _input, _troopLevels);
    return _input;
}

void AttackBattle::BeforeStep(IBattle& battle) {
    _needs.Deployment.HandOver(battle);
    _secondsLeft = battle.MaxBattleTime() - battle.CurBattleTime();
}

void AttackBattle::EndBattle() {
    _battle.Renew();
    _hold.reset();
    _secondsLeft.reset();
    _needs.Deployment.End(); // the view waits on until the result covers it
}

Promise<std::optional<BattleResult>> AttackBattle::FinishBattle(IBattle& battle) {
    _secondsLeft.reset();
    _needs.Deployment.End();
    _needs.Deployment.AddTo(_input);
    _input.TimeToSurrender = battle.TimeToSurrender();

    BattleResult own;
    own.Outcome = own.Status = battle.BattleOutcome();
    own.ResourcesGained = TakenLoot(battle);
    if (IsStrongholdWar()) own.Destruction = battle.DestructionPercentage();
    const Promise<Ref<BattleValidation>> verdict;
    const Promise<Ref<BattleValidation>> answer = ValidateBattle(battle);
    verdict.Follow(answer);
    _needs.Timers.Until(&_battle, [this] { return _needs.Stars.StarsToFinishMoving() == 0; })
        .Then(&_battle, [this, answer] {
            if (answer.IsPending()) _needs.Hud.SetIsWaiting(true);
        });
    _needs.Hud.StoppedWaiting.Subscribe(&_battle, [this, verdict, answer] {
        // When it comes after all.
        answer.Then(this, [this] { AskForTheTruth(); }).Catch(this, [](const std::exception&) {});
        verdict.Reject(Error("The player has waited long enough"));
    });
    return verdict
        .Then(&_battle,
              [this, outcome = own.Outcome](const Ref<BattleValidation>& verdict) {
                  return std::optional(TakeVerdict(*verdict, outcome));
              })
        .Catch(&_battle,
               [this, own](const std::exception_ptr& error) {
                   Log::Exception(error, "AttackBattle.FinishBattle() - The server has not confirmed it");
                   BattleResult shown = GoWithoutVerdict(own);
                   shown.IsRefused = RefusalIn(error) != nullptr;
                   if (!IsNoMember(error)) return std::optional(shown);
                   _hold.reset();
                   _needs.Travel.ToCity(); // which tells that the empire has sent the player away
                   return std::optional<BattleResult>();
               })
        .Then(&_battle, [this](const std::optional<BattleResult>& result) {
            if (!result) return result;
            if (!IsStrongholdWar() || result->IsUnconfirmed) {
                BattleResult shown = *result;
                if (IsStrongholdWar())
                    shown.WayBack = [this] { _needs.Travel.ToStrongholdWar(StrongholdWarEntryIntent::None); };
                if (_needs.BaseProvider.LoadedBaseInfo()->EntryIntent == EntryIntentEnum::Retaliation)
                    shown.WayBack = [this] { _needs.Travel.ToMap(MapEntryIntentEnum::GoToInbox); };
                return std::optional(shown);
            }
            _hold.reset();
            _needs.Travel.ToStrongholdWar(StrongholdWarEntryIntent::AttackResults);
            return std::optional<BattleResult>();
        });
}

Promise<Ref<BattleValidation>> AttackBattle::ValidateBattle(const IBattle& battle) {
    const Ref<BaseInfo> info = _needs.BaseProvider.LoadedBaseInfo();
    if (!IsStrongholdWar()) {
        auto request = RequestOf<BattleValidateProtoRequest>(_input, battle);
        if (battle.HasSurrendered()) request.SurrenderAt = battle.TimeToSurrender();
        return _needs.TileApi.Parcel.Base.Battle.Put(info->TileX, info->TileY, info->ParcelID, info->BaseID,
                                                     _creation.BattleId, std::move(request));
    }
    auto request = RequestOf<ValidateEmpireEventBattleProtoRequest>(_input, battle);
    request.ClientBattleVersion = request.ClientBattleInput->BattleVersion;
    return _needs.EmpireEventBattles.ValidateBattle(_creation.BattleId, request)
        .Then(this, [this](const Ref<ValidateEmpireEventBattleRetrieve>& answer) {
            _needs.WarResults.SetResults({answer->ContributedDestructionPercentage,
                                          answer->TotalDestructionPercentage, answer->TroopsLost});
            const auto verdict = std::make_shared<BattleValidation>();
            verdict->BattleOutcome = answer->BattleOutcome;
            verdict->AvailableBarrackUnits = answer->AvailableTroopUnits;
            verdict->TrainingBarrackUnits = answer->TrainingTroopUnits;
            verdict->BattleCooldownElapsedAt = PalvoTime::UtcNow();
            verdict->TroopsLost = answer->TroopsLost;
            return verdict;
        });
}

BattleResult AttackBattle::TakeVerdict(const BattleValidation& verdict, BattleOutcome ownOutcome) {
    if (verdict.BattleOutcome != ownOutcome)
        Log::Exception(_creation.BattleId, "BattleInconsistenciesReport");
    _needs.NextInteraction.Fire(_needs.BaseProvider.LoadedBaseInfo(), verdict.BattleCooldownElapsedAt);
    _needs.Army.ReSetupAvailableBarrackUnits(verdict.AvailableBarrackUnits);
    _needs.Army.ReSetupRecruitingBarrackUnits(verdict.TrainingBarrackUnits);
    if (!IsStrongholdWar()) _needs.Profile.SetTotalCrowns(verdict.UpdatedTotalCrowns);
    BattleResult result;
    result.Outcome = result.Status = verdict.BattleOutcome;
    for (const Resource& gained : verdict.ResourcesGained)
        result.ResourcesGained[ItemTypeEnum(gained.ResourceType)] += gained.ResourceValue;
    result.Crowns = verdict.CrownsEarned;
    result.TroopsLost = verdict.TroopsLost;
    return result;
}

// The player sees what happened here.
BattleResult AttackBattle::GoWithoutVerdict(const BattleResult& own) {
    _needs.NextInteraction.Fire(_needs.BaseProvider.LoadedBaseInfo(),
                                PalvoTime::UtcNow() + TimeSpan::FromHours(1));
    AskForTheTruth();
    BattleResult result = own;
    result.IsUnconfirmed = true;
    return result;
}

void AttackBattle::AskForTheTruth() {
    _needs.Responses.HandleLostAnswer(); // with what the player owns comes the army
    _needs.Profile.UpdateTotalCrowns().Catch(nullptr, [](const std::exception&) {});
}

// The server waits for a battle for a while only.
void AttackBattle::OnGainedFocus() {
    if (!_secondsLeft) return;
    const double away = (PalvoTime::UtcNow() - _startedAt).TotalSeconds();
    const double end = _creation.ExpirationTime.TotalSeconds() - 60;
    if (away > end) {
        _needs.Dialogs.DisplayAlert(
            "Lost Connection!", "This battle has experienced an error.  All your troops have been refunded.",
            "Ok", false);
        _needs.Handler->DeinitializeBattle();
        _needs.Army.Setup().Catch(nullptr, [](const std::exception_ptr&) {});
        _needs.Travel.ToMap();
    } else if (away < end && double(*_secondsLeft) + away >= end) {
        _needs.Dialogs.DisplayAlert("Retreated!",
                                    "You've been away from the battle too long and your remaining troops "
                                    "were forced to retreat!",
                                    "Ok", false);
        _needs.Handler->SurrenderBattle();
    }
}

} // namespace Palvo
