#pragma once

#include "core/Container.h"
#include "modules/map/hud/MapButtons.h"

namespace Palvo {

class IOutpostService;

// Shown once the player can have outposts. Its badge tells of loot that waits.
class OutpostButtonViewModel final : public MapButtonViewModel {
    Q_OBJECT
public:
    OutpostButtonViewModel(MappingStateSignal& signal, IOutpostService& outposts,
                           const Factory<AlertIconViewModel, std::vector<AlertTypeEnum>>& alertIcons);

private:
    const Owned<AlertIconViewModel> _alertIcon;
};

} // namespace Palvo
