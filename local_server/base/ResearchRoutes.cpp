#include "social/Friends.h"
#include "world/Figures.h"
#include "world/PlayerRoutes.h"

#include "protocol/enumerations/Notifications.h"

#include <algorithm>

namespace LocalServer {
namespace {

using Research = ResearchTypeEnum;

constexpr double BonusOfCharm = 0.1;

struct Charm {
    Research Type;
    ParcelBuildingTypeEnum Building; // that makes more, or keeps what is found
    ItemTypeEnum Finds;              // of which treasure chests hold more
    u32 Tier;
    u32 LabLevel;
    std::vector<Research> Before; // one of them opens it
    std::vector<Research> After;
};

// From the top of the tree to its foot.
const std::vector<Charm>& Charms() {
    static const auto charms = ReadFigures<std::vector<Charm>>("Charms");
    return charms;
}

std::vector<u32> Numbers(const std::vector<Research>& researches) {
    std::vector<u32> numbers;
    for (const Research research : researches) numbers.push_back(u32(research));
    return numbers;
}

u32 LabLevel(const SavedPlayer& player, DateTime now) {
    for (const ParcelBuildingProto& building : player.Buildings)
        if (building.ParcelBuildingType == u32(ParcelBuildingTypeEnum::Lab)) return LevelAt(building, now);
    return 0;
}

bool IsOpen(const SavedPlayer& player, const ResearchStatProto& research, DateTime now) {
    return research.IsPreviousTierUnlocked && LabLevel(player, now) >= research.LabLevelRequired;
}

bool IsLearning(const SavedPlayer& player, DateTime now) {
    return std::ranges::any_of(player.Researches, [now](const auto& one) { return one.AvailableAt > now; });
}

std::vector<const Charm*> Learned(const SavedPlayer& player, DateTime now) {
    std::vector<const Charm*> learned;
    for (const Charm& charm : Charms()) {
        const auto research =
            std::ranges::find(player.Researches, u32(charm.Type), &ResearchStatProto::ResearchType);
        if (research != player.Researches.end() && research->AvailableAt && *research->AvailableAt <= now)
            learned.push_back(&charm);
    }
    return learned;
}

void StartResearch(Call& call, StartLabResearchProtoResponse& response) {
    if (IsLearning(call.Player, call.Now))
        throw Refusal(ErrorTypeEnum::StartingResearchWhileCurrentlyResearchingException);
    OpenResearches(call.Player, call.Now);
    const u32 wanted = u32(call.From.Number("research"));
    const auto research = std::ranges::find(call.Player.Researches, wanted, &ResearchStatProto::ResearchType);
    if (research == call.Player.Researches.end() || !IsOpen(call.Player, *research, call.Now))
        throw Refusal(ErrorTypeEnum::StartingInvalidResearchException);
    if (research->StartedAt) throw Refusal(ErrorTypeEnum::StartingResearchAlreadyStartedException);
    Spend(call.Player, research->ItemCost, ErrorTypeEnum::StartingResearchWithInsufficientFundsException);
    research->StartedAt = call.Now;
    research->AvailableAt = call.Now + research->BuildTime;
    AddBadge(call.Player, AlertTypeEnum::LabResearchComplete, *research->AvailableAt);
    response.UpdatedResearchStats = {*research};
}

} // namespace

std::vector<ResearchStatProto> AllResearches() {
    std::vector<ResearchStatProto> all;
    for (const Charm& charm : Charms()) {
        ResearchStatProto& research = all.emplace_back();
        research.ResearchType = u32(charm.Type);
        research.BuildTime = TimeSpan::FromSeconds(20 * charm.Tier * charm.Tier);
        research.ItemCost = {ItemsOf(ItemTypeEnum::TrainingScroll, charm.Tier)};
        research.ParentResearches = Numbers(charm.Before);
        research.ChildResearches = Numbers(charm.After);
        research.LabLevelRequired = charm.LabLevel;
        research.LabTier = charm.Tier;
        research.IsPreviousTierUnlocked = charm.Before.empty();
        // Tells the client what to fetch anew once it is learned.
        research.ResearchCategory =
            u32(charm.Finds == ItemTypeEnum::None ? ResearchCategoryEnum::ProductionRate
                                                  : ResearchCategoryEnum::ChestPayout);
        research.BonusValue = float(BonusOfCharm);
    }
    return all;
}

void OpenResearches(SavedPlayer& player, DateTime now) {
    for (ResearchStatProto& research : player.Researches)
        for (const ResearchStatProto& before : player.Researches)
            if (before.AvailableAt && *before.AvailableAt <= now &&
                std::ranges::count(research.ParentResearches, before.ResearchType))
                research.IsPreviousTierUnlocked = true;
}

void SettleResearches(SavedPlayer& player, DateTime now) {
    OpenResearches(player, now);
    const auto has = [&player](const InventoryItemProto& part) {
        const InventoryItemProto* owned = CardOf(player, part.ItemType);
        return owned && owned->Count >= part.Count;
    };
    const bool canLearn =
        !IsLearning(player, now) && std::ranges::any_of(player.Researches, [&](const auto& research) {
            return IsOpen(player, research, now) && !research.StartedAt &&
                   std::ranges::all_of(research.ItemCost, has);
        });
    if (canLearn && !player.CanLearn) AddBadge(player, AlertTypeEnum::LabResearchAvailable, now);
    if (!canLearn) RemoveBadges(player, {AlertTypeEnum::LabResearchAvailable});
    player.CanLearn = canLearn;
}

map<u32, i32> CharmsOn(const SavedPlayer& player, DateTime now) {
    map<u32, i32> counts;
    for (const Charm* charm : Learned(player, now)) ++counts[u32(charm->Building)];
    return counts;
}

double CharmFactor(const SavedPlayer& player, ParcelBuildingTypeEnum building, DateTime now) {
    return 1 + BonusOfCharm * CharmsOn(player, now)[u32(building)];
}

double ChestFactor(const SavedPlayer& player, ItemTypeEnum resource, DateTime now) {
    return 1 + BonusOfCharm * double(std::ranges::count(Learned(player, now), resource, &Charm::Finds));
}

void AddResearchRoutes(PlayerRoutes& routes) {
    routes.On("POST", "api/player/researches/{research}", StartResearch);
}

} // namespace LocalServer
