#pragma once

#include "core/Errors.h"
#include "foundation/contracts/ISharingService.h"

namespace Palvo {

// A device without other apps to share with.
class SharingStandIn final : public ISharingService {
public:
    void ShareMessage(const std::string&, const std::string&, const std::string&) override {
        throw Error("This device cannot share anything");
    }
};

} // namespace Palvo
