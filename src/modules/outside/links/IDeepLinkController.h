#pragma once

#include "core/Promise.h"

#include <map>
#include <string>

namespace Palvo {

using DeepLinkArguments = std::map<std::string, std::string>;

// What one kind of link does.
class IDeepLinkController {
public:
    virtual ~IDeepLinkController() = default;
    virtual std::string Route() const = 0; // such as "map/events"; empty for all that nobody else takes
    virtual bool CanRunInTutorial() const { return false; }
    virtual Promise<> Run(const DeepLinkArguments& arguments) = 0;
};

} // namespace Palvo
