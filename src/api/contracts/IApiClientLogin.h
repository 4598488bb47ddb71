#pragma once

#include "api/contracts/Operation.h"
#include "core/Ref.h"

#include <string>

namespace Palvo::inline Api::inline Poco {
struct PalvoJwt;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

// Exchanges a token of a sign-in provider, or the refresh token, for the tokens of the game.

struct IApiClientLoginFacebook {
    Operation<Ref<PalvoJwt>(std::string token)> Post;
};

struct IApiClientLoginGoogle {
    Operation<Ref<PalvoJwt>(std::string token)> Post;
};

struct IApiClientLoginApple {
    Operation<Ref<PalvoJwt>(std::string token)> Post;
};

struct IApiClientLoginRefresh {
    Operation<Ref<PalvoJwt>()> Post;
};

struct IApiClientLogin {
    IApiClientLoginFacebook Facebook;
    IApiClientLoginGoogle Google;
    IApiClientLoginApple Apple;
    IApiClientLoginRefresh Refresh;
};

} // namespace Palvo
