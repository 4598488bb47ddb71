/*
 * Casts first and checks afterwards, so only a number that IsDefined accepts leaves as it came.
 */
#include "protocol/Responses.h"

#include "protocol/enumerations/ErrorCodes.h"

namespace Palvo::inline Communication::inline Protobuf {

ErrorTypeEnum ErrorTypeOf(uint32_t code) {
    const auto error = ErrorTypeEnum(code);
    return IsDefined(error) ? error : ErrorTypeEnum::UnknownException;
}

} // namespace Palvo::inline Communication::inline Protobuf
