#pragma once

#include "core/Promise.h"
#include "core/Ref.h"
#include "stores/UnderWay.h"

#include <cstdint>

namespace Palvo::inline Communication::inline Protobuf {
enum class ImperialBuildingTypeEnum : int32_t;
enum class ItemTypeEnum : int32_t;
} // namespace Palvo::inline Communication::inline Protobuf

namespace Palvo::inline Api::inline Poco {
struct ImperialBuildingDonation;
struct ImperialBuildingDonationsRetrieve;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

// What the members give to the buildings of their imperial city.
class IImperialBuildingService {
public:
    virtual ~IImperialBuildingService() = default;
    UnderWay Gifts;

    virtual Promise<Ref<ImperialBuildingDonationsRetrieve>>
    GetImperialBuildingDonations(ImperialBuildingTypeEnum imperialBuildingType) = 0;
    virtual Promise<Ref<ImperialBuildingDonation>>
    DonateToImperialBuilding(ImperialBuildingTypeEnum imperialBuildingType, ItemTypeEnum itemType,
                             int32_t donationAmount, bool enableAdBonus) = 0;
};

} // namespace Palvo
