#include "inventory/TradeBonus.h"

namespace LocalServer {

std::string OfferBonus(Call& call, ItemTypeEnum item, u32 count) {
    call.Player.LastTradeId = call.Game.NewId("trade");
    call.Player.LastTradeItem = u32(item);
    call.Player.LastTradeCount = count;
    return call.Player.LastTradeId;
}

void RewardTrade(SavedPlayer& player) {
    if (player.LastTradeId.empty()) return;
    GiveThing(player, ItemTypeEnum(player.LastTradeItem), player.LastTradeCount);
    player.LastTradeId.clear();
}

void GiveThing(SavedPlayer& player, ItemTypeEnum type, u32 count) {
    if (IsResource(type))
        GiveAll(player, type, i32(count));
    else
        ItemOf(player, type).Count += count;
}

} // namespace LocalServer
