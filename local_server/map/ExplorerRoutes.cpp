#include "map/ExplorerRoutes.h"
#include "empire/EmpireEvents.h"
#include "empire/Empires.h"
#include "map/EventRoutes.h"
#include "map/Outposts.h"
#include "map/TileRoutes.h"
#include "player/Objectives.h"
#include "shop/Shop.h"
#include "social/Inbox.h"
#include "social/Leaderboards.h"
#include "world/Calendar.h"

#include "protocol/enumerations/Empires.h"
#include "protocol/messages/Empire.h"
#include "protocol/messages/Map.h"

#include <cmath>

namespace LocalServer {
namespace {

using Entity = TileEntityTypeEnum;

constexpr size_t mostInAMinute = 12; // things that a walking player picks up
constexpr char visitorsEvent[] = "event-visitor";
constexpr Rhythm Visits{-1, 3, 7};
const TimeSpan HoldOfVillage = TimeSpan::FromDays(3); // it sends a gift each day
const std::vector<ResourceProto> CostOfVillage = {{u32(ItemTypeEnum::Token), 10, 0}};

SavedExplorer& ExplorerOf(const Call& call) {
    if (!call.Player.Explorer) {
        call.Player.Explorer = SavedExplorer();
        call.Player.Explorer->VisitorLeavesAt = DatesOf(call.Game, Visits, call.Now).Ends;
    }
    return *call.Player.Explorer;
}

// Feathers that are found meanwhile count, also before the player has heard him out.
bool IsVisiting(const Call& call, const SavedExplorer& explorer) {
    return explorer.VisitorLeavesAt > call.Now &&
           explorer.VisitorLeavesAt - TimeSpan::FromDays(Visits.Days) <= call.Now;
}

bool IsSeasonal(Entity crate) {
    return crate == Entity::SeasonalCommonCrate || crate == Entity::SeasonalThanksgivingCrate ||
           crate == Entity::SeasonalChristmasCrate;
}

EventItemProto VisitorOf(const Call& call) {
    const SavedExplorer& explorer = ExplorerOf(call);
    EventItemProto event;
    event.EventId = visitorsEvent;
    event.EventType = u32(EventTypeEnum::DR_VEVIDE_SINGLE_PLAYER);
    event.EventCategory = u32(EventCategoryTypeEnum::SinglePlayerItemDonation);
    event.StartAt = explorer.VisitorLeavesAt - TimeSpan::FromDays(Visits.Days);
    event.EndAt = explorer.VisitorLeavesAt;
    event.ActivatedAt = explorer.JoinedAt;
    event.PlayerContributionAmount = explorer.Feathers;
    event.ContributionItemTypeRequired = u32(ItemTypeEnum::MagicalClock);
    u32 tier = 0;
    for (const int32_t feathers : {1, 3, 6}) {
        event.DonationChestTiers.Set(tier, feathers);
        map<u32, optional<PrizeCrateItemProto>> prizes;
        u32 prize = 1;
        for (const ItemTypeEnum type :
             {ItemTypeEnum::SpeedupTimerRare, ItemTypeEnum::TrainingScroll, ItemTypeEnum::CrystalHammer}) {
            PrizeCrateItemProto crate;
            crate.Items = {ItemsOf(type, 1 + 2 * tier)};
            prizes.Set(prize++, crate);
        }
        event.EventPrizes.Set(tier++, prizes);
    }
    return event;
}

// The first prize of the best tier that the feathers have reached.
std::vector<InventoryItemProto> EarnedFrom(const EventItemProto& event) {
    std::vector<InventoryItemProto> earned;
    for (const auto& [tier, feathers] : event.DonationChestTiers)
        if (event.PlayerContributionAmount >= feathers)
            earned = event.EventPrizes.Find(tier)->begin()->second->Items;
    return earned;
}

// The visitor comes again, a day after players hear of it. Who has not taken their prize by then finds it in
// the inbox.
void ExpectVisitor(const Call& call) {
    SavedExplorer& explorer = ExplorerOf(call);
    const TimeSpan notice = TimeSpan::FromDays(1 + Visits.Days);
    DateTime next = explorer.VisitorLeavesAt;
    while (next <= call.Now) next += TimeSpan::FromDays(Visits.Every);
    if (next == explorer.VisitorLeavesAt || next - notice > call.Now) return;
    GeneratedLootCrateItemProto crate;
    crate.Items = EarnedFrom(VisitorOf(call));
    if (!explorer.HasPrize && !crate.Items.empty()) SendCrate(call.Game, call.Player, "Ri. Raze", crate);
    explorer.VisitorLeavesAt = next;
    explorer.JoinedAt.reset();
    explorer.Feathers = 0;
    explorer.HasPrize = false;
}

struct Loot {
    Entity Crate;
    int32_t Gold, Wood, Stone, Runes;
    std::vector<std::pair<ItemTypeEnum, u32>> Cards;
};
const Loot CrateContents[] = {
    {Entity::CommonLootCrate, 250, 150, 0, 0, {{ItemTypeEnum::Axeman, 1}}},
    {Entity::RareLootCrate, 500, 300, 150, 0, {{ItemTypeEnum::Archer, 2}, {ItemTypeEnum::CrystalHammer, 1}}},
    {Entity::EpicLootCrate, 900, 600, 400, 3, {{ItemTypeEnum::Raider, 2}, {ItemTypeEnum::HealSpell, 1}}},
    {Entity::LegendaryLootCrate, 1500, 1000, 700, 10, {{ItemTypeEnum::Ram, 1}, {ItemTypeEnum::Raider, 3}}},
    {Entity::RuneLootCrate, 0, 0, 0, 25, {}},
    {Entity::SeasonalCommonCrate, 300, 300, 0, 2, {{ItemTypeEnum::FireWood, 2}, {ItemTypeEnum::Kibble, 3}}},
    {Entity::SeasonalThanksgivingCrate, 0, 500, 0, 2, {{ItemTypeEnum::MysticShroom, 2}}},
    {Entity::SeasonalChristmasCrate, 0, 0, 500, 2, {{ItemTypeEnum::FrostPowder, 2}}},
    {Entity::RareShopCrate, 600, 400, 0, 5, {{ItemTypeEnum::Archer, 3}}},
    {Entity::EpicShopCrate, 1000, 800, 0, 10, {{ItemTypeEnum::Raider, 3}}},
};

void PickUp(Call& call, CollectResourceProtoResponse& response) {
    SavedTile& tile = TileOf(call);
    const SavedThing* thing = FindThing(tile, call.From.Capture("item"));
    if (!thing || !CanBePickedUp(Entity(thing->Type)) || thing->ParcelId != u32(call.From.Number("parcel")))
        throw Refusal(ErrorTypeEnum::TileEntityHasMovedException);
    SavedExplorer& explorer = ExplorerOf(call);
    std::erase_if(explorer.CollectedAt,
                  [&](DateTime at) { return at + TimeSpan::FromMinutes(1) < call.Now; });
    if (explorer.CollectedAt.size() >= mostInAMinute)
        throw Refusal(ErrorTypeEnum::CollectingTileItemsAtHighRateException);
    explorer.CollectedAt.push_back(call.Now);

    response.OriginalPlayerInventory = ResourcesOf(call.Player);
    const auto give = [&](ItemTypeEnum type, int32_t amount) {
        if (amount == 0) return;
        Give(call.Player, type, amount);
        response.ResourcesFound.push_back({u32(type), amount, 0});
    };
    const auto giveItem = [&](ItemTypeEnum type, u32 count) {
        ItemOf(call.Player, type).Count += count;
        response.ItemsFound.push_back(ItemsOf(type, count));
    };
    const auto loot = std::ranges::find(CrateContents, Entity(thing->Type), &Loot::Crate);
    if (loot != std::end(CrateContents)) {
        for (const auto& [resource, amount] :
             {std::pair(ItemTypeEnum::Gold, loot->Gold), std::pair(ItemTypeEnum::Wood, loot->Wood),
              std::pair(ItemTypeEnum::Stone, loot->Stone), std::pair(ItemTypeEnum::Rune, loot->Runes)})
            give(resource, i32(std::lround(amount * ChestFactor(call.Player, resource, call.Now))));
        for (const auto& [card, count] : loot->Cards) giveItem(card, count);
        if (const auto card = TakeStackedCard(call.Player)) giveItem(*card, 1);
        CountObjective(call.Player, AchievementTypeEnum::TreasureFinder);
        if (IsSeasonal(Entity(thing->Type))) {
            ++explorer.HolidayGifts;
            response.UpdatedEvents = {ContestOf(call.Game, call.Player)};
        }
    } else {
        if (Entity(thing->Type) == Entity::MagicalClock && IsVisiting(call, explorer)) {
            ++explorer.Feathers;
            response.UpdatedEvents = {VisitorOf(call)};
        }
        CountObjective(call.Player, AchievementTypeEnum::OutAndAbout);
        giveItem(ItemTypeEnum(thing->Type), 1); // items and what they lie around as share their numbers
    }
    CountFind(call, response.UpdatedEvents);
    RemoveThing(tile, thing->Id);
}

// Villages

SavedThing& VillageOf(const Call& call, SavedTile& tile) {
    SavedThing* village = FindThing(tile, call.From.Capture("village"));
    if (!village || village->Type != u32(Entity::MapVillage))
        throw Refusal(ErrorTypeEnum::TileEntityHasMovedException);
    return *village;
}

void VisitVillage(Call& call, MapVillageRetrieveProtoResponse& response) {
    SavedTile& tile = TileOf(call);
    const SavedThing& village = VillageOf(call, tile);
    response.MapVillage = Shown(call, tile, village);
    response.IsCapturedByDeletedEmpire =
        !village.EmpireId.empty() && !FindEmpire(call.Game, village.EmpireId);
}

void CaptureVillage(Call& call, CaptureMapVillageProtoResponse& response) {
    SavedTile& tile = TileOf(call);
    SavedThing& village = VillageOf(call, tile);
    const SavedEmpire* empire = EmpireOf(call.Game, call.Player);
    if (!empire) throw Refusal(ErrorTypeEnum::CapturingVillageWhileNotInEmpireException);
    Pay(call.Player, CostOfVillage, ErrorTypeEnum::CapturingVillageWithInsufficientFunds);
    village.EmpireId = empire->Id;
    village.ResetAt = call.Now + HoldOfVillage;
    ++tile.Changes;
    response.MapVillage = Shown(call, tile, village);
}

// Events

void RetrieveEvents(Call& call, EventsRetrieveProtoResponse& response) {
    ExpectVisitor(call);
    if (!ExplorerOf(call).HasPrize) response.EventItems.push_back(VisitorOf(call));
    response.EventItems.push_back(ContestOf(call.Game, call.Player));
    SavedEmpire* empire = EmpireOf(call.Game, call.Player);
    const auto together = empire ? ActiveEventOf(call.Game, *empire, call.Player) : std::nullopt;
    if (together) {
        EventItemProto& event = response.EventItems.emplace_back();
        event.EventId = together->EventId;
        event.EventType = together->EventType;
        event.EventCategory = together->EventCategory;
        event.StartAt = together->StartAt;
        event.EndAt = together->EndAt;
    }
    AddEvents(call, response.EventItems);
    response.HasCardsActivated = !call.Player.PaymentCards.empty();
}

void JoinEvent(Call& call, ActivateEventProtoResponse& response) {
    if (call.From.Capture("event") != visitorsEvent) return AcceptEvent(call, response);
    SavedExplorer& explorer = ExplorerOf(call);
    if (explorer.VisitorLeavesAt <= call.Now) throw Refusal(ErrorTypeEnum::InvalidRequestException);
    if (!explorer.JoinedAt) explorer.JoinedAt = call.Now;
    response.ActivationExpiresAt = explorer.VisitorLeavesAt;
    response.UpdatedEvents = {VisitorOf(call)};
}

void TakePrize(Call& call, ClaimEventPrizeProtoResponse& response) {
    if (ClaimEmpirePrize(call, response)) return;
    SavedExplorer& explorer = ExplorerOf(call);
    const EventItemProto event = VisitorOf(call);
    const auto* prizes = event.EventPrizes.Find(u32(call.From.Number("tier")));
    const auto* prize = prizes ? prizes->Find(u32(call.From.Number("prize"))) : nullptr;
    const i32* feathers = event.DonationChestTiers.Find(u32(call.From.Number("tier")));
    if (call.From.Capture("event") != event.EventId || !prize || !feathers || explorer.Feathers < *feathers ||
        explorer.VisitorLeavesAt > call.Now || explorer.HasPrize)
        throw Refusal(ErrorTypeEnum::InvalidRequestException);
    for (const InventoryItemProto& item : (*prize)->Items)
        ItemOf(call.Player, ItemTypeEnum(item.ItemType)).Count += item.Count;
    explorer.HasPrize = true;
    response.PrizeRewardsCollected = GeneratedLootCrateItemProto();
    response.PrizeRewardsCollected->Items = (*prize)->Items;
}

} // namespace

BuildingProto Shown(const Call& call, const SavedTile& tile, const SavedThing& thing) {
    BuildingProto building;
    building.ItemId = thing.Id;
    building.BuildingType = thing.Type;
    building.Location = std::to_string(tile.X) + "," + std::to_string(tile.Y);
    building.ParcelId = thing.ParcelId;
    building.Rotation = thing.Rotation;
    building.BuildingLevel = thing.Level;
    building.PlayerBuilding = thing.OwnerId == call.Player.Id;
    building.CreatedAt = thing.CreatedAt;
    building.BuildingExpiresAt = thing.ExpiresAt;
    building.CityName = "Oldbridge";
    if (const SavedPlayer* owner = call.Game.FindPlayer(thing.OwnerId))
        building.UserNickName = owner->NickName;
    if (Entity(thing.Type) == Entity::Outpost) ShowOutpost(thing, building);
    if (Entity(thing.Type) != Entity::MapVillage) return building;
    building.ResetAt = thing.ResetAt;
    building.EmpireOwnerId = thing.EmpireId;
    if (const SavedEmpire* empire = FindEmpire(call.Game, thing.EmpireId)) {
        building.EmpireOwnerName = empire->Name;
        building.EmpireOwnerFlagId = empire->FlagId;
    }
    building.VillageCaptureCosts.push_back({0, 1000, CostOfVillage, {}});
    return building;
}

void AddExplorerRoutes(PlayerRoutes& routes) {
    routes.On("PUT", "api/tile/{x},{y}/parcel/{parcel}/item/{item}", PickUp);
    routes.On("GET", "api/tile/{x},{y}/parcel/{parcel}/village/{village}", VisitVillage);
    routes.On("PUT", "api/tile/{x},{y}/parcel/{parcel}/village/{village}", CaptureVillage);
    routes.On("GET", "api/player/events", RetrieveEvents);
    routes.On("PUT", "api/player/events/{event}", JoinEvent);
    routes.On("PUT", "api/player/events/{event}/prizeTiers/{tier}/prizes/{prize}", TakePrize);
}

} // namespace LocalServer
