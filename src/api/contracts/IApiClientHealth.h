#pragma once

#include "api/contracts/Operation.h"
#include "core/Ref.h"

namespace Palvo::inline Api::inline Poco {
struct BackendHealth;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

// The version and the environment of the server.

struct IApiClientHealth {
    Operation<Ref<BackendHealth>()> Get;
};

} // namespace Palvo
