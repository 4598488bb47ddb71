#include "foundation/AdCallbackConverter.h"

#include "core/Base64.h"
#include "protocol/Serializer.h"
#include "protocol/messages/Shop.h"

namespace Palvo {

std::string AdCallbackConverter::ToAdPayload(const AdCallbackProto& callback) {
    return ToBase64(Serializer::Serialize(callback));
}

AdCallbackProto AdCallbackConverter::FromAdPayload(const std::string& payload) {
    return Serializer::Deserialize<AdCallbackProto>(FromBase64(payload));
}

} // namespace Palvo
