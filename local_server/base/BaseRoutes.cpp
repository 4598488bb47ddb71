#include "army/Battles.h"
#include "army/Opponents.h"
#include "empire/Empires.h"
#include "map/Outposts.h"
#include "player/Objectives.h"
#include "social/Friends.h"

#include "protocol/messages/Base.h"
#include "protocol/messages/Map.h"

namespace LocalServer {
namespace {

using Type = ParcelBuildingTypeEnum;

void RetrieveBase(Call& call, ParcelRetrieveProtoResponse& response) {
    SavedPlayer* owner = call.Game.FindBase(call.From.Capture("base"));
    if (!owner) throw Refusal(ErrorTypeEnum::RetrieveLotBuildingsFromNonBaseTileBuildingException);
    for (const ParcelBuildingProto& building : owner->Buildings)
        response.ParcelBuildings.push_back(Shown(*owner, building, call.Now));
    response.GreatHallFanfares = Fanfares();
    response.DefendersNickName = owner->NickName;
    if (owner->Id != call.Player.Id) {
        SeeBase(call.Player, *owner);
        response.AvailableResources = LootOf(*owner, call.Now);
        response.CooldownElapsedAt = FightsOf(*owner).RestsUntil;
        response.TotalAvailableCrowns = MostCrowns();
        response.AppliedCharmCounts = CharmsOn(*owner, call.Now);
    }
    response.TokenAdBoostMultiplier = 2;
    for (const BuildingKind& kind : BuildingKinds()) {
        ParcelBuildingListItemProto item;
        item.ParcelBuildingType = u32(kind.Type);
        item.BuildingListEntry = u32(kind.Tab);
        item.CurrentBuildingCount =
            u32(std::count_if(owner->Buildings.begin(), owner->Buildings.end(),
                              [&](const auto& b) { return b.ParcelBuildingType == u32(kind.Type); }));
        for (u32 level = 1; level <= HighestLevel; ++level)
            item.MaxBuildingCount.Set(level, MostAllowed(kind, level));
        item.SampleBuilding = MakeBuilding(kind, "", 0, 1, call.Now);
        AddFigures(kind, *item.SampleBuilding);
        response.ParcelBuildingMenuItems.push_back(std::move(item));
    }
}

void RequireBuilder(const Call& call, const BuildingKind& kind) {
    if (kind.Seconds > 0 && FreeBuilders(call.Player, call.Now) == 0)
        throw Refusal(ErrorTypeEnum::InsufficientBuildersForLotBuildingConstructionException);
}

// Missing resources can be paid with runes, one for each hundred.
void PayForBuilding(Call& call, std::vector<ResourceProto> cost, bool withRunes) {
    int32_t missing = 0;
    for (ResourceProto& part : cost) {
        const int32_t owned = AmountOf(call.Player, ItemTypeEnum(part.ResourceType));
        if (!withRunes || owned >= part.ResourceValue) continue;
        missing += part.ResourceValue - owned;
        part.ResourceValue = owned;
    }
    if (missing > 0) cost.push_back({u32(ItemTypeEnum::Rune), (missing + 99) / 100, 0});
    Pay(call.Player, cost,
        withRunes ? ErrorTypeEnum::InsufficientRunesException
                  : ErrorTypeEnum::InsufficientResoucesForLotBuildingConstructionException);
}

// A new home changes when somebody comes.
void TellOfNextCitizen(Call& call, DateTime& startAt, DateTime& availableAt) {
    CatchUp(call.Player, call.Now);
    startAt = call.Player.NextCitizenStartAt;
    availableAt = call.Player.NextCitizenAvailableAt;
}

void CreateBuilding(Call& call, ParcelBuildingCreateProtoResponse& response) {
    const auto body = call.Body<ParcelBuildingCreateProtoRequest>();
    const BuildingKind* kind = FindKind(ParcelBuildingTypeEnum(body.ParcelBuildingType));
    if (!kind) throw Refusal(ErrorTypeEnum::CreateInvalidLotBuildingException);
    SavedPlayer& player = call.Player;
    const u32 hall = GreatHallLevel(player, call.Now);
    if (hall < kind->FirstGreatHall)
        throw Refusal(ErrorTypeEnum::GreatHallNotAtRequiredLevelForLotBuildingCreateException);
    const auto present = std::count_if(player.Buildings.begin(), player.Buildings.end(), [&](const auto& b) {
        return b.ParcelBuildingType == u32(kind->Type);
    });
    if (size_t(present) >= MostAllowed(*kind, hall))
        throw Refusal(ErrorTypeEnum::CreateLotBuildingWhileAtMaxBuildingCountException);
    const u32 lot = u32(call.From.Number("lot"));
    if (!IsFree(player, lot, kind->Size, ""))
        throw Refusal(ErrorTypeEnum::CreateLotBuildingOnUnavailableLotException);
    RequireBuilder(call, *kind);
    // Each further builder's home costs more.
    const u32 level = kind->Type == Type::BuilderHut ? u32(BuildersOf(player, call.Now)) + 1 : 1;
    PayForBuilding(call, CostOf(*kind, level), body.IsUsingRunesForMissingResources);

    ParcelBuildingProto building = MakeBuilding(*kind, call.Game.NewId("building"), lot, 1, call.Now);
    building.Rotation = body.Rotation.value_or(0);
    // Raiders are on their way to whoever builds their first turret. Newcomers see how the barracks are
    // built, and need their only builder for the rest.
    const bool isNewcomer = call.Player.TutorialCheckpoint != LastCheckpoint;
    const bool isUrgent =
        present == 0 && (kind->Type == Type::Turret || (isNewcomer && kind->Type != Type::Barrack));
    building.LevelAvailableAt = call.Now + (isUrgent ? TimeSpan::FromSeconds(3) : TimeOf(*kind, 1));
    player.Buildings.push_back(building);
    CountBuilt(player, kind->Type);
    response.UpdatedParcelBuildingProto = Shown(player, building, call.Now);
    TellOfNextCitizen(call, response.UpdatedNextCitizenStartAt, response.UpdatedNextCitizenAvailableAt);
}

void Move(Call& call, ParcelBuildingProto& building, u32 lot) {
    if (building.ActiveAt.value_or(DateTime::MaxValue()) > call.Now)
        throw Refusal(ErrorTypeEnum::AttemptingToMoveInActiveBuildingException);
    if (!IsFree(call.Player, lot, building.BuildingSize, building.BuildingId.value_or("")))
        throw Refusal(ErrorTypeEnum::MoveLotBuildingToUnavailableLotException);
    building.LotId = lot;
}

void Upgrade(Call& call, ParcelBuildingProto& building, bool withRunes) {
    const BuildingKind& kind = call.KindOf(building);
    const u32 next = building.BuildingLevel + 1;
    if (next > HighestLevel) throw Refusal(ErrorTypeEnum::UpgradingLotBuildingBeyondMaxLevelException);
    if (building.LevelAvailableAt > call.Now)
        throw Refusal(ErrorTypeEnum::InsufficientBuildersForLotBuildingConstructionException);
    if (kind.Type != Type::CenterTower && next > GreatHallLevel(call.Player, call.Now))
        throw Refusal(ErrorTypeEnum::GreatHallNotAtRequiredLevelForLotBuildingUpgradeException);
    RequireBuilder(call, kind);
    Spend(call.Player, MaterialsFor(kind, next), ErrorTypeEnum::InsufficientMaterialsForBuildingException);
    PayForBuilding(call, CostOf(kind, next), withRunes);
    if (building.ResourceReserve)
        SetReserve(call.Player, building, ReserveOf(call.Player, building, call.Now).ResourceValue, call.Now);
    building.BuildingLevel = next;
    building.LevelStartAt = call.Now;
    building.LevelAvailableAt = call.Now + TimeOf(kind, next);
    // Nobody builds in a fire.
    building.SpecialDefenseEndAt = std::min(building.SpecialDefenseEndAt, call.Now);
}

void Activate(Call& call, ParcelBuildingProto& building) {
    if (building.ActiveAt) throw Refusal(ErrorTypeEnum::AttemptingToActivateAlreadyActiveBuildingException);
    Pay(call.Player, ActivationCostOf(call.KindOf(building)),
        ErrorTypeEnum::InsufficientResourcesForBuildingActivationException);
    building.ActiveAt = call.Now;
}

// A fire that burns already burns on for longer.
void AddFuel(ParcelBuildingProto& bonfire, TimeSpan burning, DateTime now) {
    if (bonfire.SpecialDefenseEndAt <= now) bonfire.SpecialDefenseStartAt = bonfire.SpecialDefenseEndAt = now;
    bonfire.SpecialDefenseEndAt += burning;
}

void EnableDefense(Call& call, ParcelBuildingProto& building) {
    if (building.ParcelBuildingType != u32(Type::Bonfire) || building.LevelAvailableAt > call.Now)
        throw Refusal(ErrorTypeEnum::EnablingSpecialDefenseOnInvalidBuildingTypeException);
    const ParcelBuildingProto shown = Shown(call.Player, building, call.Now);
    Spend(call.Player, *shown.SpecialDefenseItemCost.Find(building.BuildingLevel),
          ErrorTypeEnum::EnablingSpecialDefenseWithInsufficientFundsException);
    AddFuel(building, *shown.SpecialDefenseDuration.Find(building.BuildingLevel), call.Now);
}

// What a new level of the great hall brings, and which one; 0 for each.
const map<AlertTypeEnum, u32>& BadgesOfGreatHall() {
    static const map<AlertTypeEnum, u32> badges = {
        {AlertTypeEnum::PlayableRadiusIncrease, 0},
        {AlertTypeEnum::BuildOutpostsMiniTutorial, GreatHallLevelForOutposts},
        {AlertTypeEnum::JoinEmpiresMiniTutorial, GreatHallLevelForEmpires()}};
    return badges;
}

void UpdateBuilding(Call& call, ParcelBuildingUpdateProtoResponse& response) {
    const auto body = call.Body<ParcelBuildingUpdateProtoRequest>();
    ParcelBuildingProto& building = call.Building(call.From.Capture("building"));
    if (body.Rotation) {
        if (*body.Rotation % 90) throw Refusal(ErrorTypeEnum::InvalidRotationRequestForLotBuildingException);
        building.Rotation = *body.Rotation;
    }
    if (body.LotId && *body.LotId != building.LotId) Move(call, building, *body.LotId);
    if (body.ActivateBuilding) Activate(call, building);
    if (body.EnablingSpecialDefense) EnableDefense(call, building);
    if (body.UpgradeLevel) {
        Upgrade(call, building, body.IsUsingRunesForMissingResources);
        if (building.ParcelBuildingType == u32(Type::CenterTower)) {
            for (const auto& [badge, level] : BadgesOfGreatHall())
                if (level == 0 || level == building.BuildingLevel)
                    AddBadge(call.Player, badge, building.LevelAvailableAt);
            response.PreviousPlayableRadius = RadiusOf(building.BuildingLevel - 1);
            response.PlayableRadius = RadiusOf(building.BuildingLevel);
        }
    }
    response.UpdatedParcelBuilding = Shown(call.Player, building, call.Now);
    TellOfNextCitizen(call, response.UpdatedNextCitizenStartAt, response.UpdatedNextCitizenAvailableAt);
}

void CompleteBuilding(Call& call, AppliedRunesParcelBulidingProtoResponse& response) {
    ParcelBuildingProto& building = call.Building(call.From.Capture("building"));
    const double left = (building.LevelAvailableAt - call.Now).TotalMinutes();
    if (left <= 0) throw Refusal(ErrorTypeEnum::RuneCompleteNonUpgradingLotBuildingException);
    Pay(call.Player, {{u32(ItemTypeEnum::Rune), i32(left) + 1, 0}},
        ErrorTypeEnum::InsufficientRunesException);
    building.LevelAvailableAt = call.Now;
    response.UpdatedParcelBuilding = Shown(call.Player, building, call.Now);
    TellOfNextCitizen(call, response.UpdatedNextCitizenStartAt, response.UpdatedCitizenAvailableAt);
}

// Moves or upgrades the walls of a row, which runs along one side of the grid.
void UpdateWalls(Call& call, BulkWallUpdateProtoResponse& response) {
    const auto body = call.Body<BulkWallUpdateProtoRequest>();
    constexpr u32 width = 32;
    const u32 first = std::min(body.StartingLotId, body.EndingLotId),
              last = std::max(body.StartingLotId, body.EndingLotId);
    const u32 step = first / width == last / width ? 1 : width;
    std::vector<ParcelBuildingProto*> row;
    for (ParcelBuildingProto& wall : call.Player.Buildings)
        if (wall.ParcelBuildingType == u32(ParcelBuildingTypeEnum::Wall) && wall.LotId >= first &&
            wall.LotId <= last && (wall.LotId - first) % step == 0)
            row.push_back(&wall);
    if (row.empty()) throw Refusal(ErrorTypeEnum::LotWallMetaEntryNotFoundException);
    if (body.NewStartingLotId) {
        const int64_t distance = int64_t(*body.NewStartingLotId) - int64_t(body.StartingLotId);
        for (ParcelBuildingProto* wall : row) wall->LotId = u32(int64_t(wall->LotId) + distance);
        for (const ParcelBuildingProto* wall : row)
            if (!IsFree(call.Player, wall->LotId, 1, wall->BuildingId.value_or("")))
                throw Refusal(ErrorTypeEnum::MoveWallsToUnavailableLotException);
    }
    if (body.UpgradeLevels) {
        // Those that are as high as the great hall allows stay as they are.
        std::erase_if(row, [hall = GreatHallLevel(call.Player, call.Now)](const ParcelBuildingProto* wall) {
            return wall->BuildingLevel >= hall;
        });
        if (row.empty())
            throw Refusal(ErrorTypeEnum::GreatHallNotAtRequiredLevelForLotBuildingUpgradeException);
        std::vector<ResourceProto> cost;
        for (const ParcelBuildingProto* wall : row)
            for (const ResourceProto& part : CostOf(call.KindOf(*wall), wall->BuildingLevel + 1))
                cost.push_back(part);
        ResourceProto sum = cost.front();
        sum.ResourceValue = 0;
        for (const ResourceProto& part : cost) sum.ResourceValue += part.ResourceValue;
        PayForBuilding(call, {sum}, false);
        for (ParcelBuildingProto* wall : row) ++wall->BuildingLevel;
    }
    for (const ParcelBuildingProto* wall : row)
        response.ParcelBuildings.push_back(Shown(call.Player, *wall, call.Now));
}

void CollectResources(Call& call, CollectResourcesProducedProtoResponse& response) {
    const u32 type = u32(call.From.Number("item"));
    const int32_t room = RoomFor(call.Player, ItemTypeEnum(type));
    ResourceProto collected{type, 0, 0};
    for (ParcelBuildingProto& building : call.Player.Buildings) {
        const ResourceProto reserve = ReserveOf(call.Player, building, call.Now);
        const int32_t taken = std::min(reserve.ResourceValue, room - collected.ResourceValue);
        if (reserve.ResourceType != type || taken <= 0) continue;
        collected.ResourceValue += taken;
        SetReserve(call.Player, building, reserve.ResourceValue - taken, call.Now);
        response.UpdatedBuildings.push_back(Shown(call.Player, building, call.Now));
    }
    Give(call.Player, ItemTypeEnum(type), collected.ResourceValue);
    response.CollectedResource = collected;
}

void ApplySkin(Call& call, ApplyBaseSkinProtoResponse&) {
    call.Player.BaseSkin = u32(call.From.Number("skin"));
}

} // namespace

ParcelBuildingProto Shown(const SavedPlayer& owner, ParcelBuildingProto building, DateTime now) {
    const BuildingKind& kind = *FindKind(Type(building.ParcelBuildingType));
    AddFigures(kind, building);
    building.BuildingSkin = owner.BaseSkin;
    if (!building.ResourceReserve) return building;
    building.ResourceReserve = ReserveOf(owner, building, now);
    building.ReservesLastCalculatedAt =
        kind.Type == Type::CenterTower ? now : std::max(now, building.LevelAvailableAt);
    for (auto& [level, production] : building.ResourceProduction)
        production = ProductionOf(owner, kind, level, now);
    if (kind.Type != Type::CenterTower)
        building.MaxResourceProduction = ProductionOf(owner, kind, HighestLevel, now);
    return building;
}

void SettleReach(SavedPlayer& player, DateTime now) {
    const ParcelBuildingProto* hall = GreatHallOf(player);
    for (AlertIconProto& badge : player.Badges)
        if (BadgesOfGreatHall().Contains(AlertTypeEnum(badge.AlertType)) && hall)
            for (DateTime& from : badge.ActiveAt)
                if (from > now) from = hall->LevelAvailableAt;
}

ParcelBuildingProto DefendByAd(Call& call, const std::string& buildingId) {
    ParcelBuildingProto& building = call.Building(buildingId);
    if (building.ParcelBuildingType != u32(Type::Bonfire))
        throw Refusal(ErrorTypeEnum::AttemptingToWatchEnableBonfireAdForNonBonfireBuildingException);
    if (building.LevelAvailableAt > call.Now)
        throw Refusal(ErrorTypeEnum::AttemptingToWatchEnableBonfireAdWhileBonfireIsUpgradingException);
    AddFuel(building, FuelOfAnAd, call.Now);
    return Shown(call.Player, building, call.Now);
}

void AddBaseRoutes(PlayerRoutes& routes) {
    routes.On("GET", "api/tile/{x},{y}/parcel/{parcel}/tileBase/{base}", RetrieveBase);
    routes.On("POST", "api/player/base/lot/{lot}", CreateBuilding);
    routes.On("PUT", "api/player/base/building/{building}", UpdateBuilding);
    routes.On("PUT", "api/player/base/building/{building}/autoComplete", CompleteBuilding);
    routes.On("PUT", "api/player/base/walls", UpdateWalls);
    routes.On("PUT", "api/player/base/resources/{item}", CollectResources);
    routes.On("PUT", "api/player/base/skins/{skin}", ApplySkin);
}

} // namespace LocalServer
