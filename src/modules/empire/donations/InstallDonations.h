#pragma once

namespace Palvo {

class Container;

// The ruins of the city, which the members rebuild together.
void InstallDonations(Container& container);

} // namespace Palvo
