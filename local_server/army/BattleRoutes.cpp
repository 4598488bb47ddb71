#include "army/BattleRecords.h"
#include "social/Notifications.h"
#include "world/PlayerRoutes.h"

#include <algorithm>

namespace LocalServer {
namespace {

void FindOpponent(Call& call, MatchmakingOpponentResponse& response) {
    std::vector<const SavedPlayer*> others;
    for (const SavedPlayer& player : call.Game.Players())
        if (player.Id != call.Player.Id) others.push_back(&player);
    if (others.empty()) throw Refusal(ErrorTypeEnum::InvalidRequestException);
    Pay(call.Player, {{u32(ItemTypeEnum::Gold), 50, 0}},
        ErrorTypeEnum::InsufficientResoucesForMatchMakingException);
    const SavedPlayer& opponent = *others[size_t(call.Now.ToUnixSeconds()) % others.size()];
    response.Location = std::to_string(opponent.TileX) + "," + std::to_string(opponent.TileY);
    response.ParcelID = opponent.ParcelId;
    response.BaseId = opponent.BaseId;
    response.BaseName = opponent.NickName;
    response.MatchedCityName = "Oldbridge";
    response.MatchedAvatar = u32(opponent.Avatar);
}

void CreateBattle(Call& call, BattleCreateProtoResponse& response) {
    const SavedPlayer* defender = call.Game.FindBase(call.From.Capture("base"));
    if (!defender || defender->Id == call.Player.Id) throw Refusal(ErrorTypeEnum::InvalidRequestException);
    const std::string id = call.Game.NewId("battle");
    call.Player.Battles.Set(id, defender->Id);
    response.BattleId = id;
    response.ParcelBuildings = defender->Buildings;
    response.TroopStats = AllTroopStats();
    response.SpellStats = AllSpellStats();
    response.BattleCards = call.Player.Items;
    response.ExpirationTimer = TimeSpan::FromMinutes(10);
    for (const ItemTypeEnum type : {ItemTypeEnum::Gold, ItemTypeEnum::Wood, ItemTypeEnum::Stone}) {
        const int32_t loot = AmountOf(*defender, type) / 5;
        response.AvailableResources.push_back({u32(type), loot, loot});
    }
    response.TotalAvailableLoot = response.AvailableResources;
}

void ValidateBattle(Call& call, BattleValidateProtoResponse& response) {
    const std::string id = call.From.Capture("battle");
    const std::string* defenderId = call.Player.Battles.Find(id);
    SavedPlayer* defender = defenderId ? call.Game.FindPlayer(*defenderId) : nullptr;
    if (!defender) throw Refusal(ErrorTypeEnum::InvalidRequestException);
    const auto body = call.Body<BattleValidateProtoRequest>();
    if (body.ClientBattleResult) {
        response.BattleOutcome = body.ClientBattleResult->BattleOutcome;
        response.TotalBaseDestroyed = body.ClientBattleResult->DestructionPercentage;
        for (const ResourceProto& gained : body.ClientBattleResult->ResourcesGained) {
            const auto type = ItemTypeEnum(gained.ResourceType);
            const int32_t loot = std::clamp(gained.ResourceValue, 0, AmountOf(*defender, type) / 5);
            Give(*defender, type, -loot);
            Give(call.Player, type, loot);
            response.ResourcesGained.push_back({gained.ResourceType, loot, 0});
        }
    }
    std::vector<std::string> deployed;
    for (const DeployedBattleUnit& unit : body.DeployedBattleUnits) deployed.push_back(unit.Id.value_or(""));
    BuryTroops(call.Player, deployed);
    response.AttackerUsername = call.Player.NickName;
    response.DefenderUsername = defender->NickName;
    response.BattleEndAt = call.Now;
    call.Player.Battles.Remove(id);
    TellOfAttack(call.Game, *defender, call.Player, response.BattleOutcome, response.ResourcesGained);
}

} // namespace

void AddBattleRoutes(PlayerRoutes& routes) {
    routes.On("GET", "api/player/battle/search", FindOpponent);
    routes.On("GET", "api/player/battle/{battle}", RetrieveBattle);
    routes.On("POST", "api/tile/{x},{y}/parcel/{parcel}/tileBase/{base}/battle", CreateBattle);
    routes.On("PUT", "api/tile/{x},{y}/parcel/{parcel}/tileBase/{base}/battle/{battle}", ValidateBattle);
}

} // namespace LocalServer
