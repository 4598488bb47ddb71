#include "modules/base/buildings/kinds/EagleTempleBuildingController.h"

#include "foundation/PalvoTime.h"

namespace Palvo {

int32_t EagleTempleBuildingController::ShownLevel() const {
    return Record().ActiveAt.value_or(DateTime::MaxValue()) < PalvoTime::UtcNow() ? 2 : 1;
}

} // namespace Palvo
