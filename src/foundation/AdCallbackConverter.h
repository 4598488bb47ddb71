#pragma once

#include <string>

namespace Palvo::Communication::Protobuf {
struct AdCallbackProto;
}

namespace Palvo {

using namespace Communication::Protobuf;

// The text by which an advertiser tells the server who watched which video.
class AdCallbackConverter {
public:
    static std::string ToAdPayload(const AdCallbackProto& callback);
    static AdCallbackProto FromAdPayload(const std::string& payload);
};

} // namespace Palvo
