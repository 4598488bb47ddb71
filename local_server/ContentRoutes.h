#pragma once

#include "Faults.h"
#include "Router.h"

#include "core/DateTime.h"

#include <functional>
#include <string>

namespace LocalServer {

struct ContentSettings {
    std::string BundleFolder; // holds NAME.bundle files
    std::string BaseAddress;  // of this server, with the final slash
    std::string BundleVersion = "1.4.0";
    std::function<Palvo::DateTime()> Clock = &Palvo::DateTime::SystemUtcNow;
};

// The API manifest, the connectivity check, the credits, the bundle manifest and the bundles.
void AddContentRoutes(Router& router, Faults& faults, const ContentSettings& settings);

} // namespace LocalServer
