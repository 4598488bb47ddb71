#pragma once

#include "engine/scene/Component.h"

#include <vector>

namespace Palvo {

class ImperialBuildingIdentifier;
struct ImperialBuildingServices;

// The loaded city. The model of its land has a node for each building, by the name of its kind.
class ImperialCity final : public Component {
public:
    explicit ImperialCity(ImperialBuildingServices& services);
    const std::vector<ImperialBuildingIdentifier*>& ImperialBuildingIdentifiers() const { return _buildings; }

private:
    std::vector<ImperialBuildingIdentifier*> _buildings;
};

} // namespace Palvo
