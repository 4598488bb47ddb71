#include "stores/map/VillageServiceBridge.h"

#include "api/contracts/IApiClientEmpires.h"
#include "api/contracts/IApiClientTile.h"
#include "api/records/inventory/LootCrates.h"
#include "api/records/map/MapBuildings.h"
#include "core/Log.h"
#include "stores/inventory/Gains.h"

namespace Palvo {

Promise<Ref<Api::Poco::MapVillageRetrieve>>
VillageServiceBridge::GetMapVillage(int32_t tileIdX, int32_t tileIdY, int32_t parcelId,
                                    const std::string& buildingId) {
    return _tileApi.Parcel.Village.Get(uint32_t(tileIdX), uint32_t(tileIdY), std::to_string(parcelId),
                                       buildingId);
}

Promise<Ref<CaptureMapVillageRetrieve>> VillageServiceBridge::CaptureVillage(int32_t tileIdX, int32_t tileIdY,
                                                                             int32_t parcelId,
                                                                             const std::string& buildingId) {
    return _tileApi.Parcel.Village
        .Put(uint32_t(tileIdX), uint32_t(tileIdY), std::to_string(parcelId), buildingId)
        .Then(this,
              [this](const Ref<CaptureMapVillageRetrieve>& captured) {
                  RaiseLogged("VillageServiceBridge.OnMapVillageCaptured failed to invoke "
                              "OnMapVillageCaptured",
                              OnMapVillageCaptured, captured);
                  return captured;
              })
        .Catch(this, [](const std::exception_ptr& error) {
            Log::Exception(error, "VillageServiceBridge.CaptureVillage failed to capture village!");
            return Promise<Ref<CaptureMapVillageRetrieve>>::Rejected(error);
        });
}

Promise<Ref<ImperialVillageGiftsRetrieve>> VillageServiceBridge::GetGifts(const std::string& empireId) {
    return _empiresApi.ImperialCity.Village.Get(empireId);
}

Promise<> VillageServiceBridge::ClaimGifts(const std::string& empireId,
                                           const ClaimImperialVillageGiftsData& requestData) {
    return NoteBelongings(this, _inventory).Then(this, [=, this](const AskForGains& askForGains) {
        return _claims.Run(
            this, empireId,
            [=, this] { return _empiresApi.ImperialCity.Village.Put(empireId, requestData).WithoutValue(); },
            [=, this] {
                return askForGains().Then(
                    this, [](const Ref<GeneratedLootCrateItem>& gains) { return !gains->Items.empty(); });
            });
    });
}

} // namespace Palvo
