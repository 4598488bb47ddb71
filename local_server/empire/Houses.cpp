#include "empire/Houses.h"
#include "army/TroopFigures.h"
#include "empire/EmpireRules.h"
#include "empire/Empires.h"
#include "empire/Strongholds.h"
#include "inventory/TradeBonus.h"
#include "social/Friends.h"
#include "world/Figures.h"

#include "protocol/messages/Empire.h"
#include "protocol/messages/Shop.h"

#include <random>

namespace LocalServer {
namespace {

struct Prize {
    ItemTypeEnum Item;
    u32 Count = 0;
    double Rate = 0;
};

struct Wheel {
    i32 Stars = 0; // that fill a ship
    i32 Spins = 0; // for each of its members, all but the first for an ad
    std::vector<Prize> Prizes;
};

const Wheel& Figures() {
    static const auto wheel = ReadFigures<Wheel>("PrizeWheel");
    return wheel;
}

// The port

SavedShipment& ShipmentOf(SavedEmpire& empire) {
    if (!empire.Shipment) empire.Shipment.emplace();
    SavedShipment& shipment = *empire.Shipment;
    for (const auto& [id, spins] : map<string, i32>(shipment.Spins)) // a world once kept the last ship only
        if (spins == 0) {
            shipment.Spins.Remove(id);
            ++shipment.ShipsToSpin[id];
        }
    return shipment;
}

bool MaySpin(const SavedShipment& shipment, const SavedPlayer& player) {
    const i32* ships = shipment.ShipsToSpin.Find(player.Id);
    return ships && *ships > 0;
}

BattleStarShipmentProto Shown(World& world, const SavedShipment& shipment) {
    BattleStarShipmentProto shown;
    shown.StarCapacity = Figures().Stars;
    for (const auto& [id, stars] : shipment.Stars) {
        const SavedPlayer* player = world.FindPlayer(id);
        if (!player) continue;
        shown.StarCount += stars;
        EventParticipentProto& contributor = shown.Contributors.emplace_back();
        contributor.Username = player->NickName;
        contributor.Avatar = player->Avatar;
        contributor.TotalDonationAmount = stars;
    }
    return shown;
}

void ShowShipment(Call& call, EmpireBattleStarShipmentRetrieveProtoResponse& response) {
    SavedEmpire& empire = OwnEmpire(call, ErrorTypeEnum::RetrievingEmpireShipmentWhileNotAMemberException);
    const SavedShipment& shipment = ShipmentOf(empire);
    response.CurrentShipment = Shown(call.Game, shipment);
    response.IsShipmentRewardClaimable = MaySpin(shipment, call.Player);
    for (const Prize& prize : Figures().Prizes) {
        PrizeWheelItemProto& item = response.PrizeWheel.emplace_back();
        item.PrizeId = i32(response.PrizeWheel.size());
        item.SelectionRate = prize.Rate;
        if (IsResource(prize.Item))
            item.ResourceRewards = {{u32(prize.Item), i32(prize.Count), 0}};
        else
            item.ItemRewards = {ItemsOf(prize.Item, prize.Count)};
    }
}

// Numbers of prizes count from 1.
i32 Draw() {
    static std::mt19937 random{std::random_device()()};
    std::vector<double> rates;
    for (const Prize& prize : Figures().Prizes) rates.push_back(prize.Rate);
    return i32(std::discrete_distribution(rates.begin(), rates.end())(random)) + 1;
}

void GivePrize(SavedPlayer& player, i32 number) {
    const Prize& prize = Figures().Prizes.at(size_t(number) - 1);
    GiveThing(player, prize.Item, prize.Count);
}

void Spin(Call& call, SpinBattleStarShipmentPrizeWheelProtoResponse& response) {
    SavedEmpire& empire = OwnEmpire(call, ErrorTypeEnum::ClaimingShipmentRewardWhileNotAMemberException);
    SavedShipment& shipment = ShipmentOf(empire);
    if (!MaySpin(shipment, call.Player))
        throw Refusal(ErrorTypeEnum::ClaimingShipmentRewardWhileNotClaimableException);
    const i32 left = --shipment.ShipsToSpin[call.Player.Id]; // with a badge each
    RemoveBadges(call.Player, {AlertTypeEnum::EmpireStarShipmentClaimable});
    for (i32 ship = 0; ship < left; ++ship)
        AddBadge(call.Player, AlertTypeEnum::EmpireStarShipmentClaimable, call.Now);
    response.CurrentSpinCount = shipment.Spins[call.Player.Id] = 1;
    response.MaxSpinAmount = Figures().Spins;
    response.TransactionId = "wheel-" + call.Player.Id;
    response.SelectedPrizeId = Draw();
    response.CurrentShipment = Shown(call.Game, shipment);
    GivePrize(call.Player, response.SelectedPrizeId);
}

// The tree

constexpr i32 RequestedSpace = 10;

i32 SpaceOf(const std::vector<SummonedTroopItemProto>& troops) {
    i32 space = 0;
    for (const SummonedTroopItemProto& troop : troops)
        space += TroopStatsOf(TroopTypeEnum(troop.TroopType), 1).ArmySpace;
    return space;
}

TroopSummonRequestProto RequestOf(Call& call, SavedEmpire& empire, const SavedPlayer& player) {
    TroopSummonRequestProto request;
    request.Id = "request-" + player.Id;
    request.Username = player.NickName;
    request.Avatar = u32(player.Avatar);
    request.IsPlayer = player.Id == call.Player.Id;
    request.TotalArmySpace = RequestedSpace;
    request.SummonedTroops = SummonedFor(empire, player);
    request.CurrentArmySpace = SpaceOf(request.SummonedTroops);
    request.ExpiresAt = call.Now + TimeSpan::FromDays(1);
    return request;
}

void ShowRequests(Call& call, SummoningTreeRetrieveProtoResponse& response) {
    SavedEmpire& empire = OwnEmpire(call, ErrorTypeEnum::InvalidRequestException);
    for (const SavedMember& member : empire.Members)
        if (const SavedPlayer* player = call.Game.FindPlayer(member.PlayerId);
            player && EmpireOf(call.Game, *player) == &empire)
            response.TroopSummonRequests.push_back(RequestOf(call, empire, *player));
    if (const SavedWar* war = FindWar(call.Game, empire.Id); war && war->EndsAt > call.Now)
        response.NextBattleEventStartAt = war->StartedAt;
}

void GiveTroops(Call& call, SummoningTreeDonationProtoResponse& response) {
    SavedEmpire& empire = OwnEmpire(call, ErrorTypeEnum::InvalidRequestException);
    const std::string id = call.From.Capture("request");
    const auto member = std::ranges::find(empire.Members, id,
                                          [](const SavedMember& each) { return "request-" + each.PlayerId; });
    if (member == empire.Members.end() || member->PlayerId == call.Player.Id)
        throw Refusal(ErrorTypeEnum::InvalidRequestException);
    const SavedPlayer& asking = *call.Game.FindPlayer(member->PlayerId);
    std::vector<SummonedTroopItemProto> troops = SummonedFor(empire, asking);
    for (const auto& [type, count] : call.Body<SummoningTreeDonationProtoRequest>().TroopsDonated)
        for (i32 i = 0; i < i32(count); ++i) {
            const auto troop =
                std::ranges::find(call.Player.AvailableTroops, u32(type), &BarrackUnitProto::UnitType);
            if (troop == call.Player.AvailableTroops.end())
                throw Refusal(ErrorTypeEnum::InvalidRequestException);
            troops.push_back({troop->Id, u32(type), std::max(LevelOf(call.Player, u32(type)), 1u)});
            call.Player.AvailableTroops.erase(troop);
        }
    if (SpaceOf(troops) > RequestedSpace) throw Refusal(ErrorTypeEnum::InvalidRequestException);
    for (SavedSummons& summons : empire.Summons)
        if (summons.PlayerId == asking.Id) summons.Troops = troops;
    response.UpdatedSummonRequest = RequestOf(call, empire, asking);
    response.AvailableTroopUnits = call.Player.AvailableTroops;
    response.TrainingTroopUnits = call.Player.TrainingTroops;
}

} // namespace

const std::vector<SummonedTroopItemProto>& SummonedFor(SavedEmpire& empire, const SavedPlayer& player) {
    const auto known = std::ranges::find(empire.Summons, player.Id, &SavedSummons::PlayerId);
    if (known != empire.Summons.end()) return known->Troops;
    SavedSummons& summons = empire.Summons.emplace_back();
    summons.PlayerId = player.Id;
    summons.Troops = {{"summoned-1", u32(TroopTypeEnum::Axeman), 1},
                      {"summoned-2", u32(TroopTypeEnum::Axeman), 1},
                      {"summoned-3", u32(TroopTypeEnum::Archer), 1},
                      {"summoned-4", u32(TroopTypeEnum::Archer), 1}};
    return summons.Troops;
}

void LoadStars(World& world, const SavedPlayer& player, i32 stars) {
    SavedEmpire* empire = EmpireOf(world, player);
    if (!empire || stars < 1) return;
    SavedShipment& shipment = ShipmentOf(*empire);
    for (const SavedMember& member : empire->Members) // the others see them come in
        if (IsActive(member) && member.PlayerId != player.Id)
            for (i32 star = 0; star < stars; ++star)
                AddBadge(*world.FindPlayer(member.PlayerId), AlertTypeEnum::EmpireStarShipmentContributions,
                         world.Now());
    for (i32 star = 0; star < stars; ++star) {
        ++shipment.Stars[player.Id];
        if (Shown(world, shipment).StarCount < Figures().Stars) continue;
        // The ship leaves. Each who has filled it may spin for it when they like, and the next one waits.
        for (const auto& [id, count] : shipment.Stars) {
            ++shipment.ShipsToSpin[id];
            SavedPlayer* helper = world.FindPlayer(id);
            if (helper && EmpireOf(world, *helper) == empire) // who has left cannot get there
                AddBadge(*helper, AlertTypeEnum::EmpireStarShipmentClaimable, world.Now());
        }
        shipment.Stars = {};
    }
}

i32 DrawForAd(Call& call, CreateAdInstanceProtoResponse& response) {
    SavedEmpire* empire = EmpireOf(call.Game, call.Player);
    i32* spins = empire ? ShipmentOf(*empire).Spins.Find(call.Player.Id) : nullptr;
    if (!spins || *spins < 1) throw Refusal(ErrorTypeEnum::ClaimingShipmentRewardWhileNotClaimableException);
    if (*spins >= Figures().Spins)
        throw Refusal(ErrorTypeEnum::ReSpinningShipmentRewardWhileExceedingAllowedSpinsException);
    response.TransactionId = "wheel-" + call.Player.Id;
    response.MaxSpinAmount = Figures().Spins;
    response.CurrentSpinCount = *spins + 1;
    return response.SelectedPrizeId = Draw();
}

void RewardSpin(World& world, SavedPlayer& player, i32 prize) {
    SavedEmpire* empire = EmpireOf(world, player);
    i32* spins = empire ? ShipmentOf(*empire).Spins.Find(player.Id) : nullptr;
    if (!spins || *spins >= Figures().Spins) return;
    ++*spins;
    GivePrize(player, prize);
}

void ControlHouses(World& world, SavedPlayer& player, const Arguments& wishes) {
    LoadStars(world, player, std::atoi(ValueOf(wishes, "stars").c_str()));
}

void AddHouseRoutes(PlayerRoutes& routes) {
    routes.On("GET", "api/empires/{empire}/battleStarShipments", ShowShipment);
    routes.On("PUT", "api/empires/{empire}/battleStarShipments", Spin);
    routes.On("GET", "api/empires/{empire}/imperialCity/summoningTree", ShowRequests);
    routes.On("PUT", "api/empires/{empire}/imperialCity/summoningTree/requests/{request}", GiveTroops);
}

} // namespace LocalServer
