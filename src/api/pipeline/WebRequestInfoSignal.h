#pragma once

#include "core/Signal.h"
#include "engine/contracts/IHttpTransport.h"

#include <cstdint>
#include <string>

namespace Palvo {

// One finished request to the game server.
struct WebRequestInfo {
    std::string Url;
    HttpMethod Method = HttpMethod::Get;
    int64_t StartMs = 0; // when it was last sent, since the Unix epoch
    int64_t EndMs = 0;
    int32_t BytesIn = 0;
    int32_t BytesOut = 0;
    int32_t Code = 0;  // 504 without an answer
    std::string Error; // empty after a success
};

struct WebRequestInfoSignal : Signal<const WebRequestInfo&> {};

} // namespace Palvo
