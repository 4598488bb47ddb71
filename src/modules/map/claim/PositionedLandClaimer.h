#pragma once

#include "core/GridPosition.h"
#include "core/Ref.h"
#include "engine/scene/Component.h"
#include "modules/map/GeoPoint.h"
#include "modules/map/MappingState.h"
#include "modules/map/claim/ILandClaimer.h"
#include "modules/map/claim/LandClaimParcel.h"
#include "stores/PaidCommand.h"

#include <functional>
#include <vector>

namespace Palvo::Grid {
struct Node;
}
namespace Palvo::inline Communication::inline Protobuf {
enum class ItemTypeEnum : int32_t;
}
namespace Palvo::inline Api::inline Poco {
struct AppliedInventoryItem;
}

namespace Palvo {

class BuildRefusals;
class ILocationService;
class IMapTile;
class IMapper;
class IMoveBaseService;
class IPlayableRadius;
class IPlayerBaseInfoProvider;
class IPlayerInventory;
class ITileEntityProvider;
class ParcelMap;
class PromiseTimerRunner;
class SummonBuildingBannerViewModel;

// The parcels around the player, as far as they reach. The map of them follows the player.
class PositionedLandClaimer final : public Component, public ILandClaimer {
public:
    struct Needs {
        IMapper& Map;
        ILocationService& Location;
        ITileEntityProvider& Entities;
        BuildRefusals& Refusals;
        IPlayerInventory& Inventory;
        IMoveBaseService& MoveBase;
        IPlayerBaseInfoProvider& Bases;
        IPlayableRadius& Radius;
        MappingStateSignal& State;
        SummonBuildingBannerViewModel& Banner;
        ParcelMap& Parcels;
        PromiseTimerRunner& Timers;
    };
    explicit PositionedLandClaimer(const Needs& needs);

    Promise<> OpenParcelMap(bool showsHotspots) override;
    void CloseParcelMap() override;
    bool HasClaimableLand() const override { return _hasClaimableLand; }
    bool MayBuild() override;

    void CreateBuilding() override;
    void CreateOutpost() override;
    void SummonCardDealer() override;
    void SummonOutlawTrader() override;
    Promise<> MoveBase() override;

    // Parcels to each side of the player's.
    int GetParcelMapBuffer() const;

private:
    // A parcel by its tile and its indices there, which may lie beyond the edges: then it is a neighbour's.
    struct Place {
        Vector2 Tile;
        GridPosition Spot;
        bool operator==(const Place&) const = default;
    };
    struct Found {
        IMapTile* Tile = nullptr;
        Grid::Node* Node = nullptr;
    };
    Found Find(const Place& place) const;
    std::optional<Place> PlayersPlace() const;
    QVector3D PlayersPosition() const;

    void FollowPlayer();
    void Build();
    void BuildAgainSoon();
    std::vector<IMapTile*> TilesAround(const Place& place, int reach) const;
    void ShowParcels();

    std::optional<LandClaimParcel> ClaimableParcel() const;
    using Request = std::function<Promise<>(const LandClaimParcel& parcel, IMapTile& tile)>;
    Promise<> Claim(MappingState scene, const Request& request);
    Promise<> WaitForScene(MappingState scene);
    void ClaimOrLeave(MappingState scene, const Request& request);
    void Summon(ItemTypeEnum callingCard, MappingState scene);
    std::vector<Place> TakeParcelsAround(const LandClaimParcel& parcel);
    void GiveBack(const std::vector<Place>& taken);
    bool IsAwaited() const;
    void GoOn(MappingState next);

    const Needs _needs;
    float _radiusMultiplier = 1;
    bool _isOpen = false;
    bool _showsHotspots = false;
    bool _turnsToLand = false; // as soon as there is some
    bool _isOutdated = false;  // and about to be built again
    bool _hasClaimableLand = false;
    bool _isClaiming = false;
    Place _center;
    Promise<> _opened;
    Promise<> _behindScene; // the map is hidden: what was claimed for may appear
    Scope _building;
    PaidCommand<Ref<AppliedInventoryItem>> _summons;
};

} // namespace Palvo
