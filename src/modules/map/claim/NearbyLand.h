#pragma once

#include "core/GridPosition.h"
#include "core/Owner.h"
#include "core/Promise.h"
#include "modules/map/claim/LandClaimParcel.h"

#include <QVector3D>

#include <optional>
#include <vector>

namespace Palvo::Grid {
struct Node;
}

namespace Palvo {

class ILocationService;
class IMapTile;
class IMapper;
class IPlayableRadius;
class ITileEntityProvider;
class ParcelMap;
class PromiseTimerRunner;

// The land around the player, from which they choose a parcel. The map of it follows them.
class NearbyLand final : private Owner {
public:
    struct Needs {
        IMapper& Map;
        ILocationService& Location;
        ITileEntityProvider& Entities;
        IPlayableRadius& Radius;
        ParcelMap& Parcels;
        PromiseTimerRunner& Timers;
    };
    explicit NearbyLand(const Needs& needs);

    Promise<> Open(bool showsHotspots); // resolved when all of it is to be seen
    void Close();
    bool IsOpen() const { return _isOpen; }
    bool HasFreeParcels() const;
    std::optional<LandClaimParcel> ChosenParcel() const; // if it is free

    // The parcels close by are taken at once: tiles are not asked again what is free.
    void Take(const LandClaimParcel& parcel);
    void GiveBack();
    void LeaveToOthers(const LandClaimParcel& parcel); // who were faster

    void TurnTo(const LandClaimParcel& parcel);
    int GetParcelMapBuffer() const; // parcels to each side of the player's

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
    static Place PlaceOf(const LandClaimParcel& parcel);
    Found Find(const Place& place) const;
    std::optional<Place> PlayersPlace() const;
    QVector3D PlayersPosition() const;

    void FollowPlayer();
    void Build();
    void BuildAgainSoon();
    std::vector<IMapTile*> TilesAround(const Place& place, int reach) const;
    void ShowParcels();

    const Needs _needs;
    float _radiusMultiplier = 1;
    bool _isOpen = false;
    bool _showsHotspots = false;
    bool _turnsToLand = false; // as soon as there is some
    bool _isOutdated = false;  // and about to be built again
    Place _center;
    Promise<> _opened;
    Scope _building;
    std::vector<Place> _taken;
};

} // namespace Palvo
