#pragma once

#include <exception>
#include <stdexcept>
#include <string>
#include <typeinfo>

namespace Palvo {

// Base of the client's own error types.
class Error : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

struct InvalidCastError : Error {
    InvalidCastError() : Error("Specified cast is not valid.") {}
    using Error::Error;
};

// The name of a class as it stands in the code.
std::string NameOf(const std::type_info& type);

// An error as text for the log: its type and its message.
std::string FullText(const std::exception& error);
std::string FullText(const std::exception_ptr& error);
// Its message alone.
std::string MessageOf(const std::exception_ptr& error);

} // namespace Palvo
