#pragma once

#include "core/DateTime.h"
#include "core/Promise.h"
#include "core/Ref.h"
#include "core/Signal.h"

#include <cstdint>
#include <string>
#include <vector>

namespace Palvo::inline Communication::inline Protobuf {
enum class ItemTypeEnum : int32_t;
} // namespace Palvo::inline Communication::inline Protobuf

namespace Palvo::inline Api::inline Poco {
struct LootCrateTypeSettings;
struct ShopItem;
struct ShopItemPurchase;
struct ShopRetrieve;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

// What the shop sells for resources.
class IShopProvider {
public:
    virtual ~IShopProvider() = default;
    using ShopItems = std::vector<Ref<ShopItem>>;

    Event<const Ref<ShopItem>&> OnShopItemUpdated;
    Event<DateTime> OnShopResetTimeUpdated;

    virtual Promise<DateTime> GetShopResetTime() = 0;
    virtual void SetShopResetTime(DateTime newResetTime) = 0;
    virtual Promise<ShopItems> GetDailyDeals() = 0;
    virtual Promise<ShopItems> GetLootCrates() = 0;
    virtual Promise<ShopItems> GetSpeedUpPacks() = 0;
    virtual Promise<ShopItems> GetGoldOffers() = 0;
    virtual Promise<ShopItems> GetStoneOffers() = 0;
    virtual Promise<ShopItems> GetWoodOffers() = 0;
    virtual Promise<Ref<ShopItemPurchase>> Purchase(const std::string& itemId) = 0;
    // What a crate may hold.
    virtual Promise<LootCrateTypeSettings> GetLootCrateTypeSettings(uint32_t greatHallLevel,
                                                                    ItemTypeEnum lootCrateType) = 0;
    virtual Promise<> Setup() = 0; // asks the server
    virtual void Setup(const Ref<ShopRetrieve>& shopRetrieve) = 0;
};

} // namespace Palvo
