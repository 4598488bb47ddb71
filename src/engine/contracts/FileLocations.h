#pragma once

#include <filesystem>

namespace Palvo {

// The application's own folders on the device. They may not exist yet.
struct FileLocations {
    std::filesystem::path Data;  // kept
    std::filesystem::path Cache; // the system may clear it
};

} // namespace Palvo
