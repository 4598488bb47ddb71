#include "modules/guides/MapGuides.h"

#include "core/Errors.h"
#include "engine/scene/SceneObject.h"
#include "foundation/contracts/GameState.h"
#include "modules/base/contracts/BaseViewState.h"
#include "modules/base/view/BaseHudViewModel.h"
#include "modules/map/camera/MapCamera.h"
#include "modules/map/entities/MapBuilding.h"
#include "modules/map/hud/MapArrowPointerViewModel.h"
#include "modules/map/hud/MapButtons.h"
#include "modules/map/hud/NearbyButtonViewModel.h"
#include "modules/map/location/ILocationService.h"
#include "modules/map/matchmaking/MatchmakingViewModel.h"
#include "modules/map/tiles/IMapTile.h"
#include "modules/map/tiles/ITileEntityProvider.h"
#include "screens/inventory/PlayerInventoryViewModel.h"
#include "screens/shop/InAppPurchaseShopViewModel.h"
#include "screens/shop/ShopButtonViewModel.h"
#include "ui/ErrorNotices.h"

#include <algorithm>

namespace Palvo {
namespace {

struct Unfound : Error {
    Unfound(std::string key, const std::string& text) : Error(text), Key(std::move(key)) {}
    std::string Key;
};

} // namespace

Promise<MapBuilding*> TreasureFinderObjectiveGuide::FindChest() {
    return _needs.Location.GetTilePlayerIsOn()
        .Catch(Way(),
               [](const std::exception&) -> IMapTile* {
                   throw Unfound{"ObjectiveGuide.TreasureFinder.PlayerTileNotFound",
                                 "Could not locate player. Please wait a few seconds and try again."};
               })
        .Then(Way(),
              [this](IMapTile* tile) {
                  using enum TileEntityTypeEnum;
                  const QVector3D player =
                      _needs.Location.ConvertCoordinateToVector(_needs.Location.PlayerCoordinates(), 0);
                  // Players stand on streets, too: the next free parcel may be nearer to another chest.
                  return _needs.Entities
                      .GetClosestCreatedBuildingByType(
                          *tile, tile->TileGrid().FindNodeFromPosition({player.x(), 0, player.z()}, true),
                          {CommonLootCrate, EpicLootCrate, RareLootCrate, LegendaryLootCrate, RuneLootCrate})
                      .Catch(Way(), [](const std::exception&) -> MapBuilding* {
                          throw Unfound{
                              "ObjectiveGuide.TreasureFinder.NoChestsLoaded",
                              "Map chests are still loading. Please wait a few seconds and try again."};
                      });
              })
        .Catch(Way(), [this](const Unfound& what) -> MapBuilding* {
            _needs.Notices.Show(what.Key, what.what());
            return nullptr;
        });
}

Routine TreasureFinderObjectiveGuide::Lead() {
    co_await ReachMap();
    auto chest = co_await FindChest();
    if (!chest) co_return;
    if (!chest->Object().IsActiveInHierarchy()) co_return TellThatNothingIsLit(); // it is out of sight
    _needs.Arrow.SetTarget(chest->Object());
    _needs.Arrow.SetIsActive(true);
    AddLight([this] { _needs.Arrow.SetIsActive(false); });
    _needs.Camera.SetupOrbitToFaceMapItem(chest->Object());
    co_await UntilOn(MappingState::LootCrate);
}

Routine MatchmakingBattleObjectiveGuide::Lead() {
    co_await ReachMap();
    Light(_needs.BattleButton.BattleButtonAlertIcon());
    co_await UntilOn(MappingState::Nearby);
    Light(_needs.Matchmaking.GetScoutButtonAlertIcon());
    co_await UntilOn(GameState::BaseView);
}

Routine DealerCallerObjectiveGuide::Lead() {
    ShowHome();
    Light(_needs.BagOnMap.InventoryButtonAlertIcon());
    LightToo(*_needs.BagInBase.GetInventoryButtonAlertIcon());
    const auto isBagOpen = [this] {
        return IsOn(BaseViewState::PlayerInventory) || IsOn(MappingState::PlayerInventory);
    };
    co_await Until(isBagOpen);
    const int caller = int(ItemTypeEnum::CardDealerCaller);
    Dim();
    const auto& cards = _needs.Bag.CallingCardEntries();
    const auto card = std::ranges::find_if(cards, [caller](const auto& entry) {
        return entry->GetItemType() == caller && entry->GetCount() > 0;
    });
    if (card == cards.end())
        TellThatNothingIsLit();
    else
        Light(*(*card)->GetInventoryEntryAlertIcon());
    const auto isCardOpen = [this, caller] {
        return _needs.Card.GetIsActive() && _needs.Card.GetItemType() == caller;
    };
    co_await Until(isCardOpen);
    Light(*_needs.Card.GetApplyButtonAlertIcon());
    co_await UntilOn(MappingState::LandClaim);
}

Routine CollectFreshDealObjectiveGuide::Lead() {
    ShowHome();
    Light(_needs.ShopButton.ShopButtonAlertIcon());
    const auto isShopOpen = [this] {
        return IsOn(BaseViewState::InAppPurchaseShop) || IsOn(MappingState::InAppPurchaseShop);
    };
    co_await Until(isShopOpen);
    Light(*_needs.Shop.GetFreshDealHeaderAlertIcon());
    const auto isOfferOpen = [this] { return _needs.Offer.GetIsActive(); };
    co_await Until(isOfferOpen);
}

} // namespace Palvo
