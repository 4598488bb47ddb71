#pragma once

#include "core/Promise.h"
#include "core/Ref.h"
#include "core/Signal.h"
#include "stores/UnderWay.h"

#include <cstdint>
#include <string>

namespace Palvo::inline Api::inline Poco {
struct CaptureMapVillageRetrieve;
struct ClaimImperialVillageGiftsData;
struct ImperialVillageGiftsRetrieve;
struct MapVillageRetrieve;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

// The villages of the map, which players capture for their empires, and the gifts that those send.
class IVillageService {
public:
    virtual ~IVillageService() = default;
    Event<const Ref<CaptureMapVillageRetrieve>&> OnMapVillageCaptured;
    UnderWay Captures; // by the identifier of the village
    UnderWay GiftClaims;

    // The village that the player has opened last. May be empty.
    Ref<Poco::MapVillageRetrieve> MapVillageRetrieve;

    virtual Promise<Ref<Poco::MapVillageRetrieve>>
    GetMapVillage(int32_t tileIdX, int32_t tileIdY, int32_t parcelId, const std::string& buildingId) = 0;
    virtual Promise<Ref<CaptureMapVillageRetrieve>>
    CaptureVillage(int32_t tileIdX, int32_t tileIdY, int32_t parcelId, const std::string& buildingId) = 0;
    virtual Promise<Ref<ImperialVillageGiftsRetrieve>> GetGifts(const std::string& empireId) = 0;
    virtual Promise<> ClaimGifts(const std::string& empireId,
                                 const ClaimImperialVillageGiftsData& requestData) = 0;
};

} // namespace Palvo
