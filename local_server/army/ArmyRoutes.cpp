#include "player/Profile.h"
#include "world/PlayerRoutes.h"

#include <algorithm>

namespace LocalServer {
namespace {

void Recruit(Call& call, PlayerRetrieveProtoResponse& response) {
    std::vector<ResourceProto> cost = {{u32(ItemTypeEnum::Gold), 0, 0}};
    const auto body = call.Body<AddTroopsProtoRequest>();
    for (const u32 type : body.TroopTypes) {
        const TroopUnitProto stats = TroopStatsOf(TroopTypeEnum(type), 1);
        if (stats.InventoryCost.empty()) throw Refusal(ErrorTypeEnum::InvalidRequestException);
        cost[0].ResourceValue += stats.InventoryCost[0].ResourceValue;
    }
    Pay(call.Player, cost, ErrorTypeEnum::InsufficientResoucesForTroopTrainingException);
    DateTime ready = call.Now;
    for (const BarrackUnitProto& unit : call.Player.TrainingTroops)
        ready = std::max(ready, unit.AvailableAfter);
    for (const u32 type : body.TroopTypes) {
        ready += *TroopStatsOf(TroopTypeEnum(type), 1).WaitTime.Find(1);
        call.Player.TrainingTroops.push_back({type, ready, call.Now, call.Game.NewId("troop")});
    }
    RetrievePlayer(call, response);
}

void DismissTroop(Call& call, PlayerRetrieveProtoResponse& response) {
    const std::string id = call.From.Capture("troop");
    const auto isIt = [&](const BarrackUnitProto& unit) { return unit.Id == id; };
    if (std::erase_if(call.Player.TrainingTroops, isIt) + std::erase_if(call.Player.AvailableTroops, isIt) ==
        0)
        throw Refusal(ErrorTypeEnum::AvailableTroopToRemoveNotFoundException);
    RetrievePlayer(call, response);
}

void FinishRecruits(Call& call, AppliedRunesTroopUnitProtoResponse&) {
    const int32_t runes = i32(call.Player.TrainingTroops.size());
    Pay(call.Player, {{u32(ItemTypeEnum::Rune), runes, 0}}, ErrorTypeEnum::InsufficientRunesException);
    FinishTraining(call.Player, DateTime::MaxValue());
}

void EquipSpell(Call& call, SpellEquipProtoResponse&) {
    InventoryItemProto& spell = ItemOf(call.Player, call.ItemInPath());
    if (spell.Count == 0) throw Refusal(ErrorTypeEnum::InvalidSpellTypeForArmyException);
    const auto wanted = call.From.Query.find("isEquipping");
    spell.IsEquipped = wanted != call.From.Query.end() && wanted->second == "True";
}

} // namespace

void AddArmyRoutes(PlayerRoutes& routes) {
    routes.On("PUT", "api/player/army/troops/recruit", Recruit);
    routes.On("PUT", "api/player/army/troops/recruit/autoComplete", FinishRecruits);
    routes.On("DELETE", "api/player/army/troops/{troop}", DismissTroop);
    routes.On("PUT", "api/player/army/spells/{item}", EquipSpell);
    routes.On("PUT", "api/player/inBarracks/{item}/", Agree<PlayerRetrieveProtoResponse>);
    routes.On("GET", "api/player/army/formations", Agree<ArmyFormationsRetrieveProtoResponse>);
}

} // namespace LocalServer
