#pragma once

#include "core/Enumeration.h"
#include "core/Promise.h"

#include <string>

namespace Palvo {

ENUMERATION(KeyboardResultType, Canceled = 0, LostFocus = 1, Done = 2)

struct KeyboardResult {
    KeyboardResultType Result = KeyboardResultType::Canceled;
    std::string Text;
};

struct KeyboardOptions {
    std::string Text; // to begin with
    bool Autocorrection = true;
    bool Secure = false; // the characters stay hidden
    std::string Placeholder;
    int CharacterLimit = 0; // 0 for none
};

// The on-screen keyboard. One edit runs at a time; another one is rejected.
class ITouchScreenKeyboard {
public:
    virtual ~ITouchScreenKeyboard() = default;
    virtual Promise<KeyboardResult> Open(const KeyboardOptions& options) = 0;
    virtual void CloseOpenKeyboard() = 0; // ends the edit, if there is one
};

} // namespace Palvo
