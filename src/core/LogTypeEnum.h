#pragma once

#include "core/Enumeration.h"

namespace Palvo::inline Communication::inline Protobuf {

// Kinds of log entry, also those that are sent to the server.
ENUMERATION(LogTypeEnum, None = 0, Event = 1, Metric = 2, Exception = 3, Trace = 4)

} // namespace Palvo::inline Communication::inline Protobuf
