#include "stores/base/RadiusBooster.h"

#include "api/contracts/IApiClientPlayer.h"
#include "api/records/inventory/Inventory.h"
#include "api/records/inventory/ResourceBoostItem.h"
#include "api/records/player/Player.h"
#include "stores/Lists.h"
#include "stores/base/IPlayableRadius.h"
#include "stores/inventory/Gains.h"

namespace Palvo {

Promise<> RadiusBooster::Use() {
    ApplyInventoryItemArgs booster;
    booster.ItemType = ItemTypeEnum::PlayerRadiusBooster;
    return UseUp(this, _inventory, _uses, booster)
        .Then(this, [this] { return _radius.IsBoosted(); })
        .Then(this, [this](bool isBoosted) { return isBoosted ? Promise<>::Resolved() : FetchBoost(); });
}

// Only a lost answer has not brought it.
Promise<> RadiusBooster::FetchBoost() {
    return _api.Get().Then(this, [this](const Ref<PlayerRetrieve>& player) {
        if (const auto* boost = FindBy(player->PlayerProduction->ActiveResourceBoosts,
                                       &ResourceBoostItem::SourceType, ItemTypeEnum::PlayerRadiusBooster))
            _radius.SetPlayableRadiusBoost(*boost);
    });
}

} // namespace Palvo
