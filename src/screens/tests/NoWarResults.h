#pragma once

#include "screens/army/IStrongholdWarAttackResults.h"

namespace Palvo {

struct NoWarResults final : IStrongholdWarAttackResults {
    void SetResults(const Results&) override {}
};

} // namespace Palvo
