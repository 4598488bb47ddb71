#include "core/Errors.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>

namespace Palvo {

std::string NameOf(const std::type_info& type) {
    int status = 0;
    const std::unique_ptr<char, void (*)(void*)> name(
        abi::__cxa_demangle(type.name(), nullptr, nullptr, &status), std::free);
    return name ? name.get() : type.name();
}

std::string FullText(const std::exception& error) { return NameOf(typeid(error)) + ": " + error.what(); }

std::string FullText(const std::exception_ptr& error) {
    if (!error) return "";
    try {
        std::rethrow_exception(error);
    } catch (const std::exception& known) {
        return FullText(known);
    } catch (...) {
        return "an error of an unknown type";
    }
}

std::string MessageOf(const std::exception_ptr& error) {
    if (!error) return "";
    try {
        std::rethrow_exception(error);
    } catch (const std::exception& known) {
        return known.what();
    } catch (...) {
        return "an error of an unknown type";
    }
}

} // namespace Palvo
