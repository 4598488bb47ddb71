#pragma once

#include "core/Errors.h"

#include <utility>

namespace Palvo {

struct EmpireDoesNotExistException : Error {
    explicit EmpireDoesNotExistException(std::string empireId)
        : Error("Empire with id \"" + empireId + "\" does not exist!"), EmpireId(std::move(empireId)) {}
    const std::string EmpireId;
};

struct ActiveEventDoesNotExistException : Error {
    explicit ActiveEventDoesNotExistException(std::string empireId)
        : Error("ActiveEvent is null for Empire with id \"" + empireId + "\"."),
          EmpireId(std::move(empireId)) {}
    const std::string EmpireId;
};

} // namespace Palvo
