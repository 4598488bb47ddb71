#include "army/Army.h"
#include "player/Objectives.h"
#include "social/Friends.h"
#include "world/PlayerRoutes.h"

#include "protocol/messages/Army.h"
#include "protocol/messages/Player.h"

namespace LocalServer {
namespace {

// Gold that one troop costs the player; a Refusal without its card.
i32 PriceOf(const SavedPlayer& player, u32 type) {
    const TroopUnitProto stats = TroopStatsOf(TroopTypeEnum(type), LevelOf(player, type));
    if (stats.InventoryCost.empty()) throw Refusal(ErrorTypeEnum::TrainingTroopWithoutTroopCardException);
    return stats.InventoryCost[0].ResourceValue;
}

// Room that the army has; below 0 if it is too large.
i32 RoomLeft(const SavedPlayer& player) {
    for (const TransactionProto& resource : player.Resources)
        if (resource.ResourceType == u32(ItemTypeEnum::Troop))
            return resource.MaxCapacityValue - resource.ResourceValue;
    return 0;
}

// Of one that has fallen before.
i32 PriceOfReturn(const SavedPlayer& player, u32 type) { return PriceOf(player, type) * 8 / 10; }

// Level that the training ground lets troops reach.
u32 LevelCap(const SavedPlayer& player, DateTime now) {
    for (const ParcelBuildingProto& building : player.Buildings)
        if (building.ParcelBuildingType == u32(ParcelBuildingTypeEnum::TrainingGround))
            return building.LevelAvailableAt <= now ? TroopLevelCap(building.BuildingLevel) : 0;
    return 0;
}

bool CanUpgrade(const SavedPlayer& player, const InventoryItemProto& card, DateTime now) {
    const TroopUnitProto next = TroopStatsOf(TroopTypeEnum(card.ItemType), card.CurrentLevel + 1);
    const auto has = [&](const InventoryItemProto& part) {
        const InventoryItemProto* owned = CardOf(player, part.ItemType);
        return owned && owned->Count >= part.Count;
    };
    return next.TroopType != 0 && card.CurrentLevel < LevelCap(player, now) &&
           card.Count >= u32(next.CardsRequired) && std::ranges::all_of(next.UpgradeRequiredItems, has);
}

// The troops share the barracks, which finish them one after another.
void Train(Call& call, const std::vector<u32>& types, i32 (*price)(const SavedPlayer&, u32)) {
    SavedPlayer& player = call.Player;
    const auto barracks = std::ranges::count_if(player.Buildings, [&](const auto& building) {
        return building.ParcelBuildingType == u32(ParcelBuildingTypeEnum::Barrack) &&
               building.LevelAvailableAt <= call.Now;
    });
    if (barracks == 0) throw Refusal(ErrorTypeEnum::TrainingTroopWhileNoActiveBarracksException);
    DateTime ready = call.Now;
    for (const BarrackUnitProto& unit : player.TrainingTroops) ready = std::max(ready, unit.AvailableAfter);
    i32 cost = 0;
    for (const u32 type : types) {
        const i32 paid = price(player, type);
        const DateTime start = ready;
        ready += *TroopStatsOf(TroopTypeEnum(type), 1).WaitTime.Find(std::min(u32(barracks), MostBarracks));
        player.TrainingTroops.push_back({type, ready, start, call.Game.NewId("troop")});
        ArmyOf(player).Paid.Set(*player.TrainingTroops.back().Id, paid);
        cost += paid;
    }
    Pay(player, {{u32(ItemTypeEnum::Gold), cost, 0}},
        ErrorTypeEnum::InsufficientResoucesForTroopTrainingException);
    SettleArmy(player, call.Now);
    if (RoomLeft(player) < 0) throw Refusal(ErrorTypeEnum::InsufficientArmySpaceException);
    CountObjective(player, AchievementTypeEnum::QuarterMaster, i32(types.size()));
}

void Recruit(Call& call, PlayerRetrieveProtoResponse&) {
    const auto body = call.Body<AddTroopsProtoRequest>();
    if (body.FormationTypeUsed != u32(ArmyFormationEnum::LastFallenArmy))
        return Train(call, body.TroopTypes, PriceOf);
    SavedArmy& army = ArmyOf(call.Player);
    map<u32, i32> wanted;
    for (const u32 type : body.TroopTypes) ++wanted[type];
    const auto isThere = [&](const auto& part) {
        const i32* count = army.Fallen.Find(part.first);
        return count && *count == part.second;
    };
    if (!army.CanRecallFallen || wanted.Count() != army.Fallen.Count() ||
        !std::ranges::all_of(wanted, isThere))
        throw Refusal(ErrorTypeEnum::ArmyFormationNotRecruitableException);
    army.CanRecallFallen = false;
    Train(call, body.TroopTypes, PriceOfReturn);
}

void ShowFormations(Call& call, ArmyFormationsRetrieveProtoResponse& response) {
    const SavedArmy& army = ArmyOf(call.Player);
    if (army.Fallen.IsEmpty()) return;
    ArmyFormationItemProto fallen;
    fallen.FormationType = u32(ArmyFormationEnum::LastFallenArmy);
    fallen.Troops = army.Fallen;
    fallen.IsRecruitable = army.CanRecallFallen;
    i32 cost = 0;
    for (const auto& [type, count] : army.Fallen) cost += count * PriceOfReturn(call.Player, type);
    fallen.ResourceCost = {{u32(ItemTypeEnum::Gold), cost, 0}};
    response.ArmyFormations = {fallen};
}

// One that is in training is paid back, and those behind it move up.
void DismissTroop(Call& call, PlayerRetrieveProtoResponse&) {
    const std::string id = call.From.Capture("troop");
    auto& training = call.Player.TrainingTroops;
    const auto recruit = std::ranges::find(training, id, &BarrackUnitProto::Id);
    if (recruit == training.end()) {
        if (std::erase_if(call.Player.AvailableTroops, [&](const auto& unit) { return unit.Id == id; }) == 0)
            throw Refusal(ErrorTypeEnum::AvailableTroopToRemoveNotFoundException);
        return;
    }
    const TimeSpan left = recruit->AvailableAfter - std::max(call.Now, recruit->CreatedAt);
    for (auto next = recruit + 1; next != training.end(); ++next) {
        next->AvailableAfter -= left;
        next->CreatedAt -= left;
    }
    training.erase(recruit);
    if (const i32* paid = ArmyOf(call.Player).Paid.Find(id))
        GiveAll(call.Player, ItemTypeEnum::Gold, *paid); // even into a store that is full by now
    ArmyOf(call.Player).Paid.Remove(id);
    CountObjective(call.Player, AchievementTypeEnum::QuarterMaster, -1);
}

void FinishRecruits(Call& call, AppliedRunesTroopUnitProtoResponse&) {
    const i32 runes = i32(call.Player.TrainingTroops.size());
    Pay(call.Player, {{u32(ItemTypeEnum::Rune), runes, 0}}, ErrorTypeEnum::InsufficientRunesException);
    FinishTraining(call.Player, DateTime::MaxValue());
}

void EquipSpell(Call& call, SpellEquipProtoResponse&) {
    InventoryItemProto& spell = ItemOf(call.Player, call.ItemInPath());
    if (spell.Count == 0 || SpellStatsOf(SpellTypeEnum(spell.ItemType), 1).ArmySpace == 0)
        throw Refusal(ErrorTypeEnum::InvalidSpellTypeForArmyException);
    const auto wanted = call.From.Query.find("isEquipping");
    spell.IsEquipped = wanted != call.From.Query.end() && wanted->second == "True";
    SettleArmy(call.Player, call.Now);
    if (spell.IsEquipped && RoomLeft(call.Player) < 0)
        throw Refusal(ErrorTypeEnum::InsufficientArmySpaceException);
}

void RevealCard(Call& call, PlayerRetrieveProtoResponse&) {
    const u32 type = u32(call.ItemInPath());
    std::vector<u32>& revealed = ArmyOf(call.Player).Revealed;
    if (!std::ranges::count(revealed, type)) revealed.push_back(type);
}

void UpgradeCard(Call& call, UpgradeInventoryItemProtoResponse&) {
    InventoryItemProto& card = ItemOf(call.Player, call.ItemInPath());
    const TroopUnitProto next = TroopStatsOf(TroopTypeEnum(card.ItemType), card.CurrentLevel + 1);
    if (!next.IsMercenary) throw Refusal(ErrorTypeEnum::UpgradingInvalidInventoryItemTypeException);
    if (card.CurrentLevel >= LevelCap(call.Player, call.Now))
        throw Refusal(ErrorTypeEnum::TrainingGroundNotAtRequiredLevelForTroopUpgradeException);
    if (!CanUpgrade(call.Player, card, call.Now))
        throw Refusal(ErrorTypeEnum::InsufficientCardCountForTroopUpgradeException);
    card.Count -= u32(next.CardsRequired);
    ++card.CurrentLevel;
    Spend(call.Player, next.UpgradeRequiredItems,
          ErrorTypeEnum::InsufficientResoucesForTroopUpgradingException);
}

// "Axeman:3,Archer:2"
template <class Type> std::vector<std::pair<Type, u32>> ParseCounts(const std::string& text) {
    std::vector<std::pair<Type, u32>> counts;
    for (size_t start = 0; start < text.size();) {
        const size_t end = std::min(text.find(',', start), text.size());
        const std::string part = text.substr(start, end - start);
        const size_t colon = std::min(part.find(':'), part.size());
        const auto type = Palvo::Parse<Type>(part.substr(0, colon));
        if (!type) throw std::runtime_error("There is no " + part);
        counts.push_back({*type, colon == part.size() ? 1 : u32(std::atoi(part.c_str() + colon + 1))});
        start = end + 1;
    }
    return counts;
}

} // namespace

const InventoryItemProto* CardOf(const SavedPlayer& player, u32 type) {
    const auto card = std::ranges::find(player.Items, type, &InventoryItemProto::ItemType);
    return card == player.Items.end() ? nullptr : &*card;
}

u32 LevelOf(const SavedPlayer& player, u32 type) {
    const InventoryItemProto* card = CardOf(player, type);
    return card ? card->CurrentLevel : 0;
}

SavedArmy& ArmyOf(SavedPlayer& player) {
    if (!player.Army) {
        player.Army.emplace();
        for (const InventoryItemProto& item : player.Items)
            if (TroopStatsOf(TroopTypeEnum(item.ItemType), 1).IsMercenary ||
                SpellStatsOf(SpellTypeEnum(item.ItemType), 1).ArmySpace)
                player.Army->Revealed.push_back(item.ItemType);
        player.Army->ToldOf = player.Army->Revealed;
    }
    return *player.Army;
}

void SettleArmy(SavedPlayer& player, DateTime now) {
    i32 space = 0;
    for (const auto* units : {&player.AvailableTroops, &player.TrainingTroops})
        for (const BarrackUnitProto& unit : *units)
            space += TroopStatsOf(TroopTypeEnum(unit.UnitType), 1).ArmySpace;
    const auto tell = [&](std::vector<u32>& told, u32 card, bool isSo, AlertTypeEnum badge) {
        const auto known = std::ranges::find(told, card);
        if (isSo && known == told.end()) {
            told.push_back(card);
            AddBadge(player, badge, now);
        } else if (!isSo && known != told.end()) {
            told.erase(known);
        }
    };
    SavedArmy& army = ArmyOf(player);
    for (const InventoryItemProto& item : player.Items) {
        const u32 spellSpace = SpellStatsOf(SpellTypeEnum(item.ItemType), 1).ArmySpace;
        if (item.IsEquipped && item.Count > 0) space += i32(spellSpace);
        const bool isTroop = TroopStatsOf(TroopTypeEnum(item.ItemType), 1).IsMercenary;
        if (isTroop || (spellSpace && item.Count > 0))
            tell(army.ToldOf, item.ItemType, true, AlertTypeEnum::NewTroopDiscovered);
        if (isTroop)
            tell(army.ToldToUpgrade, item.ItemType, CanUpgrade(player, item, now),
                 AlertTypeEnum::TroopUpgradeAvailable);
    }
    if (army.ToldToUpgrade.empty()) RemoveBadges(player, {AlertTypeEnum::TroopUpgradeAvailable});
    for (TransactionProto& resource : player.Resources)
        if (resource.ResourceType == u32(ItemTypeEnum::Troop)) resource.ResourceValue = space;
}

void FinishTraining(SavedPlayer& player, DateTime now) {
    std::erase_if(player.TrainingTroops, [&](const BarrackUnitProto& unit) {
        if (unit.AvailableAfter > now) return false;
        player.AvailableTroops.push_back(unit);
        ArmyOf(player).Paid.Remove(unit.Id.value_or(""));
        return true;
    });
}

void HurryTraining(SavedPlayer& player, TimeSpan by, DateTime now) {
    for (BarrackUnitProto& unit : player.TrainingTroops) {
        unit.AvailableAfter -= by;
        unit.CreatedAt -= by;
    }
    FinishTraining(player, now);
}

void BuryTroops(SavedPlayer& player, const std::vector<std::string>& ids) {
    map<u32, i32> fallen;
    std::erase_if(player.AvailableTroops, [&](const BarrackUnitProto& unit) {
        const bool fell = std::ranges::count(ids, unit.Id.value_or("")) > 0;
        if (fell) ++fallen[unit.UnitType];
        return fell;
    });
    if (fallen.IsEmpty()) return;
    ArmyOf(player).Fallen = fallen;
    ArmyOf(player).CanRecallFallen = true;
}

void ControlArmy(World& world, SavedPlayer& player, const std::map<std::string, std::string>& wishes) {
    const auto wish = [&](const char* name) {
        const auto found = wishes.find(name);
        return found == wishes.end() ? std::string() : found->second;
    };
    for (const auto& [type, count] : ParseCounts<ItemTypeEnum>(wish("give")))
        ItemOf(player, type).Count += count;
    for (const auto& [troop, level] : ParseCounts<ItemTypeEnum>(wish("levels")))
        ItemOf(player, troop).CurrentLevel = level;
    for (const auto& [type, count] : ParseCounts<ItemTypeEnum>(wish("spells"))) {
        ItemOf(player, type).Count += count;
        ItemOf(player, type).IsEquipped = true;
    }
    if (const auto fallen = ParseCounts<TroopTypeEnum>(wish("fallen")); !fallen.empty()) {
        ArmyOf(player).Fallen.Clear();
        for (const auto& [type, count] : fallen) ArmyOf(player).Fallen.Set(u32(type), i32(count));
        ArmyOf(player).CanRecallFallen = true;
    }
    if (!wish("disband").empty()) player.AvailableTroops.clear();
    for (const auto& [type, count] : ParseCounts<TroopTypeEnum>(wish("army")))
        for (u32 i = 0; i < count; ++i)
            player.AvailableTroops.push_back({u32(type), world.Now(), world.Now(), world.NewId("troop")});
    for (int i = 0; i < std::atoi(wish("recruits").c_str()); ++i) {
        const DateTime start = world.Now() + TimeSpan::FromSeconds(5 * i);
        player.TrainingTroops.push_back({u32(PlayersTroops()[size_t(i) % 3]),
                                         start + TimeSpan::FromSeconds(5), start, world.NewId("troop")});
    }
    SettleArmy(player, world.Now());
}

void AddArmyRoutes(PlayerRoutes& routes) {
    routes.On("PUT", "api/player/army/troops/recruit", Recruit);
    routes.On("PUT", "api/player/army/troops/recruit/autoComplete", FinishRecruits);
    routes.On("DELETE", "api/player/army/troops/{troop}", DismissTroop);
    routes.On("PUT", "api/player/army/spells/{item}", EquipSpell);
    routes.On("GET", "api/player/army/formations", ShowFormations);
    routes.On("PUT", "api/player/inBarracks/{item}/", RevealCard);
    routes.On("PUT", "api/player/inventory/{item}", UpgradeCard);
}

} // namespace LocalServer
