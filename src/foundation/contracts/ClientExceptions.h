#pragma once

#include "core/Errors.h"

namespace Palvo {

// The player cancelled what was asked for.
struct UserCanceledException : Error {
    UserCanceledException() : Error("The player cancelled") {}
    using Error::Error;
};

struct NotInEmpireException : Error {
    NotInEmpireException() : Error("Player must be in empire to do this action") {}
};

} // namespace Palvo
