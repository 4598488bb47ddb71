#include "stores/base/RadiusBooster.h"

#include "api/contracts/IApiClientPlayer.h"
#include "api/records/inventory/Inventory.h"
#include "api/records/inventory/ResourceBoostItem.h"
#include "api/records/player/Player.h"
#include "stores/Lists.h"
#include "stores/base/IPlayableRadius.h"
#include "stores/inventory/IPlayerInventory.h"

namespace Palvo {

Promise<> RadiusBooster::Use() {
    return _uses.Run(
        this, "", [this] { return UseUnlessBoosted(); }, [this] { return FetchBoost(); });
}

Promise<> RadiusBooster::UseUnlessBoosted() {
    return _radius.IsBoosted().Then(this, [this](bool isBoosted) {
        if (isBoosted) return Promise<>::Rejected(BoostedAlreadyException());
        ApplyInventoryItemArgs booster;
        booster.ItemType = ItemTypeEnum::PlayerRadiusBooster;
        return _inventory.ApplyInventoryItem(booster).WithoutValue();
    });
}

// Nobody uses a second one while the first still works: if one does, it is this one.
Promise<bool> RadiusBooster::FetchBoost() {
    return _api.Get().Then(this, [this](const Ref<PlayerRetrieve>& player) {
        const auto* boost = FindBy(player->PlayerProduction->ActiveResourceBoosts,
                                   &ResourceBoostItem::SourceType, ItemTypeEnum::PlayerRadiusBooster);
        const bool isActive = boost && (*boost)->IsBoostActive();
        if (isActive) _radius.SetPlayableRadiusBoost(*boost);
        return isActive;
    });
}

} // namespace Palvo
