#pragma once

#include "foundation/contracts/IApplicationFocusHandler.h"

#include <filesystem>

namespace Palvo {

struct FileLocations;

// Notices when the bundles that the device keeps crash the game: they would do so at every start, also when
// the server has sound ones again. A mark stands beside them from their first use until the player is on the
// map, or leaves the game, so that only a crash leaves it. After two in a row the kept bundles go.
class BundleTrial final : public IApplicationFocusHandler {
public:
    explicit BundleTrial(const FileLocations& locations);
    ~BundleTrial() override { End(); }

    void Begin(); // on any thread
    void End();
    void OnGainedFocus() override {}
    void OnLostFocus() override { End(); } // a phone may end the game now

private:
    const std::filesystem::path _folder, _mark;
};

} // namespace Palvo
