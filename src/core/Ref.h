#pragma once

#include <memory>

namespace Palvo {

// A record that several parts of the game hold, and whose changes all of them see. It may be empty.
template <class T>
using Ref = std::shared_ptr<T>;

} // namespace Palvo
