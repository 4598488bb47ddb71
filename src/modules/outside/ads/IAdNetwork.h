#pragma once

#include "core/Signal.h"

#include <string>

namespace Palvo {

// Shows videos that others pay for. One at a time is loaded, and shown. A network that knows that the game's
// server has yet to hear of one that was watched, and when it has, says so by CommandNews.
class IAdNetwork {
public:
    virtual ~IAdNetwork() = default;
    Event<> OnLoaded;
    Event<> OnLoadFailed;
    Event<> OnDisplayFailed;
    Event<> OnRewarded; // it was watched to its end
    Event<> OnHidden;   // it has gone, watched or not

    virtual void Load() = 0;
    virtual bool IsReady() = 0;
    // Once the ad was watched the network hands the text to the game's server.
    virtual void Show(const std::string& payload) = 0;
};

} // namespace Palvo
