#pragma once

#include "api/contracts/Operation.h"
#include "core/Ref.h"

namespace Palvo::Api::Poco {
struct BackendHealth;
} // namespace Palvo::Api::Poco

namespace Palvo {

using namespace Api::Poco;

// The version and the environment of the server.

struct IApiClientHealth {
    Operation<Ref<BackendHealth>()> Get;
};

} // namespace Palvo
