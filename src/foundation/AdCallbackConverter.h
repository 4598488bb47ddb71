#pragma once

#include <string>

namespace Palvo::inline Communication::inline Protobuf {
struct AdCallbackProto;
}

namespace Palvo {

// The text by which an advertiser tells the server who watched which video.
class AdCallbackConverter {
public:
    static std::string ToAdPayload(const AdCallbackProto& callback);
    static AdCallbackProto FromAdPayload(const std::string& payload);
};

} // namespace Palvo
