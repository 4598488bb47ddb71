#pragma once

#include "api/records/base/ParcelBase.h"
#include "core/GridPosition.h"
#include "core/Promise.h"
#include "core/Ref.h"
#include "core/Signal.h"

#include <cstdint>
#include <vector>

namespace Palvo::inline Api::inline Poco {
struct BaseInfo;
struct ParcelBuilding;
struct ParcelBuildingUpdateInfo;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

using Mobile::Modules::Baseview::IBase;

// The base that the base view shows, and every change of the player's buildings. The server decides: a
// refused change is taken back, and its promise is rejected.
class IBaseProvider {
public:
    virtual ~IBaseProvider() = default;
    using Buildings = std::vector<Ref<ParcelBuilding>>;

    Event<> OnBaseLoaded;
    // Whatever has changed a building of the loaded base: this is the record to show from now on.
    Event<const Ref<ParcelBuilding>&> OnBuildingChanged;
    // ... and what it was that the server has done.
    Event<const Ref<ParcelBuilding>&> OnBuildingAdded;
    Event<const Ref<ParcelBuilding>&> OnBuildingUpgraded;
    Event<const Ref<ParcelBuilding>&> OnBuildingUpdated; // moved, turned, activated, or finished sooner
    Event<const Ref<ParcelBuilding>&> OnBuildingAppliedRunes;

    virtual Ref<IBase> LoadedBase() = 0; // empty on the way to another one
    // Else it is one to visit, to fight for, or to try a skin on.
    bool ShowsOwnBase() {
        const Ref<IBase> base = LoadedBase();
        return base && base->IsPlayers;
    }
    virtual Ref<BaseInfo> LoadedBaseInfo() = 0;       // what to load; empty until somebody has named a base
    virtual Promise<Ref<IBase>> InitializeBase() = 0; // loads the base that LoadedBaseInfo names

    // The building stands at its new place already, and goes back to the old one if it is refused. The server
    // hears of it when its turn has come, also when the player has left their base.
    virtual Promise<Ref<IBase>> UpdateBuilding(const Ref<ParcelBuilding>& building,
                                               GridPosition oldPosition) = 0;
    // Moves a straight row of walls, which are given in its order.
    virtual Promise<Ref<IBase>> UpdateBuildings(const Buildings& buildings, GridPosition oldStartingPosition,
                                                GridPosition oldEndingPosition) = 0;
    // Where the player has put a building, but for what they are moving right now.
    virtual GridPosition PlaceOf(const ParcelBuilding& building) = 0;
    virtual Promise<Ref<IBase>> AddNewBuilding(const Ref<ParcelBuilding>& building) = 0;
    virtual Promise<Ref<ParcelBuilding>> ApplyRunes(const Ref<ParcelBuilding>& building) = 0; // finishes it
    virtual Promise<Ref<IBase>> ActivateBuilding(const Ref<ParcelBuilding>& building) = 0;
    virtual Promise<Ref<IBase>> UpgradeBuilding(const Ref<ParcelBuilding>& building) = 0;
    virtual Promise<Ref<IBase>> UpgradeBuildings(const Buildings& buildings,
                                                 const std::vector<Resource>& expectedTotalCost) = 0;
    // Takes in a building that another service got from the server.
    virtual Promise<Ref<ParcelBuilding>>
    UpdateBuildingInfo(const ParcelBuildingUpdateInfo& parcelBuildingUpdateInfo) = 0;
    // Pays for it, or shows an ad.
    virtual Promise<Ref<IBase>> EnableSpecialDefense(const Ref<ParcelBuilding>& parcelBuilding,
                                                     bool withAd) = 0;
    // What a level of the great hall unlocks; one of level -1 if that is not known.
    virtual GreatHallLevelFanfare GetGreatHallLevelUpFanfare(int32_t level) = 0;
};

} // namespace Palvo
