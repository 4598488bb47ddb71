#pragma once

#include <string>

namespace Palvo {

// The token that identifies the game to the card partner's server. It is a deployment setting.
class ILumoraApiAccessTokenProvider {
public:
    virtual ~ILumoraApiAccessTokenProvider() = default;
    virtual std::string AccessToken() = 0;
};

} // namespace Palvo
