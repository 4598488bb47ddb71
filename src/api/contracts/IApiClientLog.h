#pragma once

#include "api/contracts/Operation.h"
#include "core/OrderedMap.h"

#include <string>

namespace Palvo::inline Communication::inline Protobuf {
struct LogProtoRequest;
} // namespace Palvo::inline Communication::inline Protobuf

namespace Palvo {

// Entries of the client log, and the attribution of the installation.

struct IApiClientLogAttributions {
    Operation<void(OrderedMap<std::string, std::string> attributions)> Post;
};

struct IApiClientLog {
    Operation<void(LogProtoRequest request)> Post;
    IApiClientLogAttributions Attributions;
};

} // namespace Palvo
