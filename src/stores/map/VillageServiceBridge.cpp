/*
 * Fetches and captures map villages and claims an empire's village gifts through the server API.
 * Captures and gift claims each go through a paid command, which gets one function that sends the
 * request and another that finds out from the server whether it took effect. For a capture the
 * proof is the village's owner, for a claim a fallen count of remaining gifts. That count is
 * shared state: GetGifts refreshes it and ClaimGifts compares against it.
 */
#include "stores/map/VillageServiceBridge.h"

#include "api/contracts/IApiClientEmpires.h"
#include "api/contracts/IApiClientTile.h"
#include "api/records/map/MapBuildings.h"
#include "api/records/map/MapEntity.h"
#include "core/Log.h"
#include "stores/empire/IEmpireService.h"

namespace Palvo {

Promise<Ref<Poco::MapVillageRetrieve>> VillageServiceBridge::GetMapVillage(int32_t tileIdX, int32_t tileIdY,
                                                                           int32_t parcelId,
                                                                           const std::string& buildingId) {
    // The tile ids must not be negative, as the cast to unsigned would turn -1 into 4294967295.
    return _tileApi.Parcel.Village.Get(uint32_t(tileIdX), uint32_t(tileIdY), std::to_string(parcelId),
                                       buildingId);
}

Promise<Ref<CaptureMapVillageRetrieve>> VillageServiceBridge::CaptureVillage(int32_t tileIdX, int32_t tileIdY,
                                                                             int32_t parcelId,
                                                                             const std::string& buildingId) {
    // Used for the direct answer and for a capture found out later, so listeners hear of both in
    // the same way.
    const auto tell = [this](const Captured& captured) {
        RaiseLogged("VillageServiceBridge.OnMapVillageCaptured failed to invoke OnMapVillageCaptured",
                    OnMapVillageCaptured, captured);
        return captured;
    };
    // The arguments are captured by value because the functions can run after CaptureVillage has
    // returned, when a reference to buildingId might no longer hold.
    const auto send = [=, this] {
        return _tileApi.Parcel.Village
            .Put(uint32_t(tileIdX), uint32_t(tileIdY), std::to_string(parcelId), buildingId)
            .Then(this, tell);
    };
    // It may be asked for long after the player was told of a failure.
    const auto findOut = [=, this] {
        // Only reads the village and never repeats the request. An empty result means that the
        // village is not held by the player's empire, and nothing is raised then.
        return FindCaptured(tileIdX, tileIdY, parcelId, buildingId)
            .Then(this, [tell](const std::optional<Captured>& found) {
                if (found) tell(*found);
                return found;
            });
    };
    return _captures.Run(this, buildingId, send, findOut).Catch(this, [](const std::exception_ptr& error) {
        Log::Exception(error, "VillageServiceBridge.CaptureVillage failed to capture village!");
        // Passing the same error on keeps the promise rejected, so the caller still learns of the
        // failure after it is logged.
        return Promise<Ref<CaptureMapVillageRetrieve>>::Rejected(error);
    });
}

Promise<std::optional<VillageServiceBridge::Captured>>
VillageServiceBridge::FindCaptured(int32_t tileIdX, int32_t tileIdY, int32_t parcelId,
                                   const std::string& buildingId) {
    return _empireService.GetPlayerEmpireId().Then(this, [=, this](const std::string& empire) {
        return GetMapVillage(tileIdX, tileIdY, parcelId, buildingId)
            .Then(this, [empire](const Ref<Poco::MapVillageRetrieve>& village) {
                std::optional<Captured> found;
                // The test for an empty id matters for a player without an empire: a village with
                // an empty owner id would otherwise match and count as captured.
                if (!empire.empty() && village->MapVillage->EmpireOwnerId == empire)
                    found = std::make_shared<CaptureMapVillageRetrieve>(village->MapVillage);
                return found;
            });
    });
}

Promise<Ref<ImperialVillageGiftsRetrieve>> VillageServiceBridge::GetGifts(const std::string& empireId) {
    return _empiresApi.ImperialCity.Village.Get(empireId).Then(
        this, [this](const Ref<ImperialVillageGiftsRetrieve>& gifts) {
            // An answer without village data leaves the last known count as it is.
            if (gifts->ImperialVillageData) _giftsLeft = gifts->ImperialVillageData->GiftsRemaining;
            return gifts;
        });
}

// All are taken at once.
Promise<> VillageServiceBridge::ClaimGifts(const std::string& empireId,
                                           const ClaimImperialVillageGiftsData& requestData) {
    // The count is noted before the request because GetGifts overwrites _giftsLeft during the
    // check. With 3 noted, a fresh count of 0 proves the claim, while a count still at 3 gives
    // false.
    return _claims
        .RunNoting(
            this, empireId, [this] { return Promise<int32_t>::Resolved(_giftsLeft); },
            [=, this](int32_t) { return _empiresApi.ImperialCity.Village.Put(empireId, requestData); },
            [=, this](int32_t before) {
                return GetGifts(empireId).Then(this, [this, before] { return _giftsLeft < before; });
            })
        .Then(this, [this] { _giftsLeft = 0; });
}

} // namespace Palvo
