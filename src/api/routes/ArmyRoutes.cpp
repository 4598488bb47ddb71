#include "api/records/army/Army.h"
#include "api/records/army/Battle.h"
#include "api/records/base/BaseInfo.h"
#include "api/routes/HttpApiClient.h"
#include "protocol/messages/Army.h"
#include "protocol/messages/Inventory.h"
#include "protocol/messages/Player.h"

namespace Palvo {

void HttpApiClient::TieArmyRoutes() {
    ROUTE(Player.Army.Troops.Delete, "api/player/army/troops/{troopId}", Paid(3),
          As<PlayerRetrieveProtoResponse>)
    ROUTE(Player.Army.Troops.Recruit.Put, "api/player/army/troops/recruit", Paid(3, 0.5f),
          As<PlayerRetrieveProtoResponse>, In<AddTroopsProtoRequest>)
    ROUTE(Player.Army.Troops.Recruit.Complete.Put, "api/player/army/troops/recruit/autoComplete",
          Paid(3, 0.2f), As<AppliedRunesTroopUnitProtoResponse>)
    ROUTE(Player.Army.Spells.Put, "api/player/army/spells/{spellType}?isEquipping={isEquipping}",
          InTurn({2, 0.2f}), As<SpellEquipProtoResponse>)
    ROUTE(Player.Army.Formations.Get, "api/player/army/formations", {3, 0.2f, WhenSettled},
          As<ArmyFormationsRetrieveProtoResponse>)

    ROUTE(Player.InBarracks.Put, "api/player/inBarracks/{itemType}/", {3, 0.2f, WhenSettled},
          As<PlayerRetrieveProtoResponse>)

    ROUTE(Player.Battle.Get, "api/player/battle/{battleId}", {3, 1 / 3.f, WhenSettled},
          As<BattleRetrieveProtoResponse>)
    ROUTE(Player.Battle.Search.Get, "api/player/battle/search", {5, 1 / 3.f}, As<MatchmakingOpponentResponse>)
}

} // namespace Palvo
