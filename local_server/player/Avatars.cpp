#include "player/Avatars.h"

namespace LocalServer {
namespace {

// In avatar tokens, from the first avatar on.
constexpr u32 Prices[] = {0, 0, 0, 0, 2, 3, 3, 4, 5, 6, 8, 10, 12, 15, 20};

} // namespace

std::vector<InventoryItemStatsProto> AvatarSkins() {
    std::vector<InventoryItemStatsProto> skins;
    for (const u32 price : Prices) {
        const u32 index = u32(skins.size());
        InventoryItemStatsProto& skin = skins.emplace_back();
        skin.ItemType = u32(ItemTypeEnum::AvatarSkin1) + index;
        skin.SkinType = i32(index + 1);
        skin.InventoryCategory = u32(InventoryCategoryTypeEnum::AvatarSkins);
        skin.ReleasedAt = DateTime(index < 12 ? 2026 : 2027, 1, 1);
        if (price) skin.InventoryItemCost = {ItemsOf(ItemTypeEnum::AvatarToken, price)};
    }
    return skins;
}

bool WearAvatar(Call& call, ItemTypeEnum item) {
    for (const InventoryItemStatsProto& skin : AvatarSkins()) {
        if (skin.ItemType != u32(item)) continue;
        if (ItemOf(call.Player, item).Count == 0) {
            Spend(call.Player, skin.InventoryItemCost,
                  ErrorTypeEnum::PurchasingAvatarSkinWithInsufficientItemsException);
            ItemOf(call.Player, item).Count = 1;
        }
        call.Player.Avatar = skin.SkinType;
        return true;
    }
    return false;
}

} // namespace LocalServer
