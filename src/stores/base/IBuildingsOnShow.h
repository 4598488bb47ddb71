#pragma once

#include "core/Ref.h"

namespace Palvo::Api::Poco {
struct ParcelBuilding;
}

namespace Palvo {

using namespace Api::Poco;

// The buildings that stand before the player, for those who change one of them.
class IBuildingsOnShow {
public:
    virtual ~IBuildingsOnShow() = default;
    // The building as it is shown, or none.
    virtual Ref<ParcelBuilding> Find(const ParcelBuilding& building) = 0;
    virtual void Show(const Ref<ParcelBuilding>& building) = 0;
};

} // namespace Palvo
