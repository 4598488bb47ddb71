#pragma once

#include <string>

namespace Palvo {

// Shows any empire, on the map. The way back leads to where the player has found it.
class IEmpireDetails {
public:
    virtual ~IEmpireDetails() = default;
    virtual void SetUpLookedUpEmpire(const std::string& empireId) = 0;
};

} // namespace Palvo
