#pragma once

#include "core/Promise.h"
#include "core/Ref.h"
#include "stores/UnderWay.h"

#include <cstdint>
#include <string>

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
    UnderWay Gifts; // each by its name

    // A building takes gifts of one kind in turn.
    static std::string NameOfGift(ImperialBuildingTypeEnum to, ItemTypeEnum item) {
        return std::to_string(int32_t(to)) + "/" + std::to_string(int32_t(item));
    }

    virtual Promise<Ref<ImperialBuildingDonationsRetrieve>>
    GetImperialBuildingDonations(ImperialBuildingTypeEnum imperialBuildingType) = 0;
    virtual Promise<Ref<ImperialBuildingDonation>>
    DonateToImperialBuilding(ImperialBuildingTypeEnum imperialBuildingType, ItemTypeEnum itemType,
                             int32_t donationAmount, bool enableAdBonus) = 0;
};

} // namespace Palvo
