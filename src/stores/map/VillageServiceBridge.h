/*
 * Declares the village service that works on the tile and empire APIs and asks the empire service
 * whose empire the player belongs to. It remembers the last gift count and keeps captures and gift
 * claims in separate paid commands.
 */
#pragma once

#include "core/Owner.h"
#include "stores/PaidCommand.h"
#include "stores/map/IVillageService.h"

namespace Palvo {

class IEmpireService;
struct IApiClientEmpires;
struct IApiClientTile;

class VillageServiceBridge final : public IVillageService, private Owner {
public:
    VillageServiceBridge(IApiClientTile& tileApi, IApiClientEmpires& empiresApi,
                         IEmpireService& empireService)
        : _tileApi(tileApi), _empiresApi(empiresApi), _empireService(empireService) {}

    Promise<Ref<Poco::MapVillageRetrieve>> GetMapVillage(int32_t tileIdX, int32_t tileIdY, int32_t parcelId,
                                                         const std::string& buildingId) override;
    Promise<Ref<CaptureMapVillageRetrieve>> CaptureVillage(int32_t tileIdX, int32_t tileIdY, int32_t parcelId,
                                                           const std::string& buildingId) override;
    Promise<Ref<ImperialVillageGiftsRetrieve>> GetGifts(const std::string& empireId) override;
    Promise<> ClaimGifts(const std::string& empireId,
                         const ClaimImperialVillageGiftsData& requestData) override;

private:
    using Captured = Ref<CaptureMapVillageRetrieve>;
    // The village, if the player's empire holds it.
    Promise<std::optional<Captured>> FindCaptured(int32_t tileIdX, int32_t tileIdY, int32_t parcelId,
                                                  const std::string& buildingId);

    // These three are held by reference and not owned, so they must outlive the bridge.
    IApiClientTile& _tileApi;
    IApiClientEmpires& _empiresApi;
    IEmpireService& _empireService;
    int32_t _giftsLeft = 0; // for the player, as was heard last
    // Runs are keyed by building id here and by empire id in _claims, so a capture is told apart
    // by its village and a claim by its empire.
    PaidCommand<Captured> _captures{Captures};
    PaidCommand<> _claims{GiftClaims};
};

} // namespace Palvo
