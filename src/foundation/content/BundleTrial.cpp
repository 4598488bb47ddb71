#include "foundation/content/BundleTrial.h"

#include "engine/contracts/FileLocations.h"

#include <fstream>

namespace Palvo {
namespace {

constexpr uintmax_t MostCrashes = 2;

} // namespace

BundleTrial::BundleTrial(const FileLocations& locations)
    : _folder(locations.Cache / "bundles"), _mark(locations.Cache / "bundles.trial") {}

// The mark is as long as there were trials without an end.
void BundleTrial::Begin() {
    std::error_code ignored;
    const uintmax_t crashes = std::filesystem::file_size(_mark, ignored);
    if (!ignored && crashes >= MostCrashes) {
        std::filesystem::remove_all(_folder, ignored);
        End();
    }
    std::filesystem::create_directories(_mark.parent_path(), ignored);
    std::ofstream(_mark, std::ios::app) << '.';
}

void BundleTrial::End() {
    std::error_code ignored;
    std::filesystem::remove(_mark, ignored);
}

} // namespace Palvo
