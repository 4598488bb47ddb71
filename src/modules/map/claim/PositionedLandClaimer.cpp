#include "modules/map/claim/PositionedLandClaimer.h"

#include "api/records/inventory/Inventory.h"
#include "api/records/map/MapEntity.h"
#include "core/PromiseTimer.h"
#include "engine/scene/SceneObject.h"
#include "foundation/AttributionEvents.h"
#include "foundation/PalvoTime.h"
#include "modules/map/claim/LandClaimParcel.h"
#include "modules/map/claim/NearbyLand.h"
#include "modules/map/entities/BuildRefusals.h"
#include "modules/map/entities/MapBuilding.h"
#include "modules/map/summon/SummonBuildingBannerViewModel.h"
#include "modules/map/tiles/IMapTile.h"
#include "modules/map/tiles/IMapper.h"
#include "modules/map/tiles/ITileEntityProvider.h"
#include "stores/base/IMoveBaseService.h"
#include "stores/base/IPlayerBaseInfoProvider.h"
#include "stores/inventory/IPlayerInventory.h"

namespace Palvo {

PositionedLandClaimer::PositionedLandClaimer(const Needs& needs) : _needs(needs) {
    CommandNews::Instance().DoneAfterAll.Subscribe(this, [this] { LookAround(); });
}

// For what the server may have built without saying so.
Promise<> PositionedLandClaimer::LookAround() {
    _needs.Map.RefreshAllActiveTiles();
    return _needs.Bases.Setup().Catch(this, [](const std::exception&) {});
}

Promise<> PositionedLandClaimer::OpenParcelMap(bool showsHotspots) { return _needs.Land.Open(showsHotspots); }
void PositionedLandClaimer::CloseParcelMap() { _needs.Land.Close(); }
bool PositionedLandClaimer::HasClaimableLand() const { return _needs.Land.HasFreeParcels(); }

bool PositionedLandClaimer::MayBuild() {
    if (!_needs.Land.ChosenParcel()) return false;
    if (_isClaiming) _needs.Refusals.ExplainWait();
    return !_isClaiming;
}

Promise<> PositionedLandClaimer::Claim(const Request& request) {
    const LandClaimParcel parcel = _needs.Land.ChosenParcel().value();
    _needs.Land.Close();
    _needs.Land.Take(parcel);
    _isClaiming = true;
    _behindScene = {};
    return request(parcel)
        .Then(this,
              [this, parcel](MappingState scene) {
                  _isClaiming = false;
                  if (!IsAwaited()) return _behindScene.Resolve();
                  _needs.State.Fire(scene);
                  WaitForScene(scene).Then(this, [this, parcel, behindScene = _behindScene] {
                      _needs.Land.TurnTo(parcel);
                      behindScene.Resolve();
                  });
              })
        .Catch(this, [this, parcel](const std::exception_ptr& error) {
            _isClaiming = false;
            _needs.Refusals.Explain(error);
            _behindScene.Resolve();
            _needs.Land.GiveBack();
            if (BuildRefusals::IsParcelTaken(error)) _needs.Land.LeaveToOthers(parcel);
            if (BuildRefusals::IsRefusal(error)) return Promise<>::Rejected(error);
            return LookAround().Then(this, [error] { return Promise<>::Rejected(error); });
        });
}

// Until it hides the map, if it is not left before.
Promise<> PositionedLandClaimer::WaitForScene(MappingState scene) {
    constexpr float untilStage = 0.2f; // is set
    return _needs.Timers
        .Until(this,
               [this, scene] { return _needs.Banner.GetIsSeen() || _needs.State.CurrentState() != scene; })
        .Then(this, [this] { return _needs.Timers.Wait(this, untilStage); });
}

void PositionedLandClaimer::ClaimOrLeave(const Request& request) {
    Claim(request).Catch(this, [this](const std::exception&) {
        if (IsAwaited()) _needs.State.Fire(MappingState::Default);
    });
}

// Whoever has left the land claim meanwhile stays where they are. The map of parcels is open again for who
// chooses other land.
bool PositionedLandClaimer::IsAwaited() const {
    const MappingState now = _needs.State.CurrentState();
    return !_needs.Land.IsOpen() && Object().IsActiveInHierarchy() &&
           (now == MappingState::LandClaim || now == MappingState::MoveBaseLandClaim ||
            now == MappingState::TutorialLandClaim);
}

void PositionedLandClaimer::CreateBuilding() {
    ClaimOrLeave([this](const LandClaimParcel& parcel) {
        return _needs.Bases.HasBase().Then(this, [this, parcel](bool hasBase) {
            IMapTile* tile = _needs.Map.TryGetTile(parcel.Tile);
            if (!tile) throw Error("The parcel has left the map");
            if (hasBase && parcel.SpawnType == ParcelSpawningTypeEnum::DoubleRare)
                AttributionEvents::Log("OutpostOnHotspot");
            const auto type = hasBase ? TileEntityTypeEnum::Outpost : TileEntityTypeEnum::Base;
            return _needs.Entities.CreateBuilding(*tile, parcel.Cell, type)
                .Then(this, [this, hasBase](MapBuilding* building) {
                    if (building) building->AppearAt(_behindScene);
                    if (building && hasBase)
                        _needs.Banner.OutpostRarity = building->Entity()->OutpostTierLevel;
                    else if (building)
                        _needs.Banner.SetupLocationText(*building->Entity());
                    return hasBase ? MappingState::ShowOutpostCutscene : MappingState::ShowBaseViewCutscene;
                });
        });
    });
}

void PositionedLandClaimer::SummonCardDealer() {
    Summon(ItemTypeEnum::CardDealerCaller, MappingState::ShowCardDealerCutscene);
}

void PositionedLandClaimer::SummonOutlawTrader() {
    Summon(ItemTypeEnum::OutlawCaller, MappingState::ShowOutlawTraderCutscene);
}

void PositionedLandClaimer::Summon(ItemTypeEnum callingCard, MappingState scene) {
    ClaimOrLeave([this, callingCard, scene](const LandClaimParcel& parcel) {
        ApplyInventoryItemArgs args;
        args.TileIdX = uint32_t(parcel.Tile.X);
        args.TileIdY = uint32_t(parcel.Tile.Y);
        args.ParcelId = uint32_t(parcel.Cell);
        args.ItemType = callingCard;
        return _summons
            .Run(
                this, ToString(callingCard),
                [this, args] { return _needs.Inventory.ApplyInventoryItem(args); },
                [this, parcel] { return FindSummoned(parcel); },
                std::to_string(args.TileIdX) + "," + std::to_string(args.TileIdY) + "," +
                    std::to_string(args.ParcelId))
            .Then(this, [this, scene, place = parcel.Tile](const Ref<AppliedInventoryItem>& applied) {
                ShowTrader(applied->RetrievedCardDealer, place);
                return scene;
            });
    });
}

// Whoever stands there for the player came by this card.
Promise<std::optional<PositionedLandClaimer::Summoned>>
PositionedLandClaimer::FindSummoned(const LandClaimParcel& parcel) {
    return _needs.Entities.RequestTileEntities(int(parcel.Tile.X), int(parcel.Tile.Y))
        .Then(this, [cell = uint32_t(parcel.Cell)](const Ref<TileRetrieve>& tile) {
            std::optional<Summoned> found;
            for (const Ref<MapEntity>& entity : tile->Buildings) {
                if (entity->ParcelId != cell || !entity->IsPlayers) continue;
                found = std::make_shared<AppliedInventoryItem>();
                (*found)->RetrievedCardDealer = entity;
            }
            return found;
        });
}

void PositionedLandClaimer::ShowTrader(const Ref<MapEntity>& trader, const Vector2& place) {
    IMapTile* tile = _needs.Map.TryGetTile(place); // it may have left the map
    if (!tile) return;
    if (!trader) return tile->CheckForUpdates(); // the answer does not tell
    trader->CreatedAt = PalvoTime::UtcNow();
    _behindScene.Then(tile->WhileOnMap(),
                      [this, trader, tile] { _needs.Entities.CreateTileEntities({trader}, *tile); });
}

Promise<> PositionedLandClaimer::MoveBase() {
    const Promise<> move = Claim([this](const LandClaimParcel& parcel) {
        return _needs.MoveBase.MoveBase(int32_t(parcel.Tile.X), int32_t(parcel.Tile.Y), uint32_t(parcel.Cell))
            .Then(this, [this](const Ref<MapEntitySummary>& base) {
                _needs.Banner.SetupLocationText(*base);
                // It has left one place and stands in another.
                _behindScene.Then(this, [this] { _needs.Map.RefreshAllActiveTiles(); });
                return MappingState::MoveBaseLandClaimCutscene;
            });
    });
    return move.Catch(this, [this](const std::exception_ptr& error) {
        return IsAwaited() ? Promise<>::Rejected(error) : Promise<>::Resolved();
    });
}

} // namespace Palvo
