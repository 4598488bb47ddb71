#pragma once

#include "bundles/Bundle.h"

namespace Palvo {

struct Content {
    std::vector<Asset> Assets;
    std::vector<std::string> Faults; // each begins with the name of its file
};

// Reads the editable form of a bundle and checks all of it, so that one run shows every fault.
Content ReadContent(const std::filesystem::path& folder);

} // namespace Palvo
