#pragma once

#include "core/Signal.h"

#include <string>

namespace Palvo {

// A service that passes short texts on to everybody who listens to their channel. It connects again by
// itself.
class IRealtime {
public:
    virtual ~IRealtime() = default;
    Event<const std::string&, const std::string&> OnSignal; // the channel, and what came
    Event<const std::string&> OnError;                      // the connection is lost, and why
    Event<> OnReturn; // it is there again: something may have been missed

    virtual void Subscribe(const std::string& channel) = 0;
    virtual void Leave(const std::string& channel) = 0;
};

} // namespace Palvo
