#pragma once

#include "core/Promise.h"

namespace Palvo {

struct KeyboardOptions;
struct KeyboardResult;

// The system's keyboard, with a field for what the player types.
class IScreenKeyboard {
public:
    virtual ~IScreenKeyboard() = default;
    virtual Promise<KeyboardResult> Edit(const KeyboardOptions& options) = 0; // one at a time
    virtual void Hide() = 0;                                                  // which ends the edit
};

} // namespace Palvo
