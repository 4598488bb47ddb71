#pragma once

#include "core/Owner.h"
#include "stores/map/IVillageService.h"

namespace Palvo {

struct IApiClientEmpires;
struct IApiClientTile;

class VillageServiceBridge final : public IVillageService, private Owner {
public:
    VillageServiceBridge(IApiClientTile& tileApi, IApiClientEmpires& empiresApi)
        : _tileApi(tileApi), _empiresApi(empiresApi) {}

    Promise<Ref<Api::Poco::MapVillageRetrieve>>
    GetMapVillage(int32_t tileIdX, int32_t tileIdY, int32_t parcelId, const std::string& buildingId) override;
    Promise<Ref<CaptureMapVillageRetrieve>> CaptureVillage(int32_t tileIdX, int32_t tileIdY, int32_t parcelId,
                                                           const std::string& buildingId) override;
    Promise<Ref<ImperialVillageGiftsRetrieve>> GetGifts(const std::string& empireId) override;
    Promise<> ClaimGifts(const std::string& empireId,
                         const ClaimImperialVillageGiftsData& requestData) override;

private:
    IApiClientTile& _tileApi;
    IApiClientEmpires& _empiresApi;
};

} // namespace Palvo
