#pragma once

#include "modules/base/contracts/IAdBoostConfirmation.h"

namespace Palvo {

// Nobody confirms an ad.
class NoAdBoostConfirmation final : public IAdBoostConfirmation {
public:
    void SetAdBoostResource(ResourceItemTypeEnum) override {}
};

} // namespace Palvo
