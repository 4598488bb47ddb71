/*
 * Reads the access token from the current configuration at every call, and gives an empty string
 * when none is set.
 */
#pragma once

#include "api/contracts/ILumoraApiAccessTokenProvider.h"
#include "foundation/Configuration.h"

namespace Palvo {

class LumoraApiAccessTokenProvider final : public ILumoraApiAccessTokenProvider {
public:
    std::string AccessToken() override {
        return Configuration::CurConfig().LumoraApiAccessToken.value_or("");
    }
};

} // namespace Palvo
