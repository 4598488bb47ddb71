#pragma once

namespace Palvo {

class Container;
class Scene;

// The card dealer, who sells troops at her cart.
void InstallDealer(Container& container, Scene& scene);

} // namespace Palvo
