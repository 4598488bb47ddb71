#include "protocol/messages/VectorTile.h"

#include "protocol/Describe.h"

// clang-format off
namespace Palvo::inline Communication::inline Protobuf {

MESSAGES(VectorTileMessages,
    (1, VectorTileValue)
    (2, VectorTileFeature)
    (3, VectorTileLayer)
    (4, VectorTile))

} // namespace Palvo::inline Communication::inline Protobuf
