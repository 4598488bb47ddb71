#pragma once

#include "core/Promise.h"

namespace Palvo {

// Shows the parcels around the player, and claims the selected one.
class ILandClaimer {
public:
    virtual ~ILandClaimer() = default;

    // Resolved when all of it is to be seen. Only outposts gain by a hotspot.
    virtual Promise<> OpenParcelMap(bool showsHotspots) = 0;
    virtual void CloseParcelMap() = 0;
    virtual bool HasClaimableLand() const = 0;
    // Whether there is a parcel to build on: selected and free. One claim is answered before the next: who
    // comes too early is told so.
    virtual bool MayBuild() = 0;

    // For who may build. Each closes the map and ends with the scene of what has come, or if the server
    // refuses, on the plain map.
    virtual void CreateBuilding() = 0; // the player's base, or an outpost for who has one
    virtual void SummonCardDealer() = 0;
    virtual void SummonOutlawTrader() = 0;
    // This one rejects, and the player may choose other land.
    virtual Promise<> MoveBase() = 0;
};

} // namespace Palvo
