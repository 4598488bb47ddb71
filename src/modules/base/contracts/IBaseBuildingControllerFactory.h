#pragma once

#include "core/Ref.h"

namespace Palvo::inline Api::inline Poco {
struct ParcelBuilding;
}

namespace Palvo {

class IBaseBuildingController;

// Makes the controller that suits the kind of a building, on a scene object of its own below the ground.
class IBaseBuildingControllerFactory {
public:
    virtual ~IBaseBuildingControllerFactory() = default;
    virtual IBaseBuildingController& Create(const Ref<Poco::ParcelBuilding>& parcelBuilding) = 0;
};

} // namespace Palvo
