#pragma once

#include "api/records/base/ParcelBuilding.h"
#include "core/Promise.h"
#include "core/Ref.h"

#include <vector>

namespace Palvo::inline Api::inline Poco {
struct BaseInfo;
}

namespace Palvo {

// The catalogue of building kinds: what the server allows of each, and the models that draw it.
class IBuildingTypeProvider {
public:
    virtual ~IBuildingTypeProvider() = default;
    using Entries = std::vector<Ref<ParcelBuildingTypeEntry>>;

    virtual const Entries& BuildingTypes() = 0; // empty until a base is loaded
    virtual void SetBuildingTypes(Entries buildingTypes) = 0;
    // Makes the catalogue for a base from the kinds that came with it. A failure leaves the old one.
    virtual Promise<Entries> InitializeBuildingTypes(const Ref<BaseInfo>& curBaseInfo,
                                                     const Entries& listToUse) = 0;
};

} // namespace Palvo
