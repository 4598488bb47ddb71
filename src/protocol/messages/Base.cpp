/*
 * Lists every message type declared in the matching header under one group name, BaseMessages,
 * pairing each type with its own number.
 */
#include "protocol/messages/Base.h"

#include "protocol/Describe.h"

// clang-format off
namespace Palvo::inline Communication::inline Protobuf {

// The numbers are unique but not contiguous: they run from 29 to 44, then jump to 75 and 84. Types
// that only travel inside others, such as BaseBuildingMetaProto within BaseUpdateProtoRequest,
// have entries too.
MESSAGES(BaseMessages,
    (29, ParcelRetrieveProtoResponse)
    (30, GreatHallLevelFanfareProto)
    (31, ParcelBuildingListItemProto)
    (32, ParcelBuildingListProtoResponse)
    (33, ParcelBuildingCreateProtoRequest)
    (34, ParcelBuildingCreateProtoResponse)
    (35, ParcelBuildingUpdateProtoRequest)
    (36, ParcelBuildingUpdateProtoResponse)
    (37, BulkWallUpdateProtoRequest)
    (38, BulkWallUpdateProtoResponse)
    (39, BaseBuildingMetaProto)
    (40, BaseUpdateProtoRequest)
    (41, TokenExchangeProtoRequest)
    (42, TokenExchangeProtoResponse)
    (43, UpdateBaseLocationProtoRequest)
    (44, UpdateBaseLocationProtoResponse)
    (75, CollectTaxProtoResponse)
    (76, ClaimCitizenProtoResponse)
    (84, GetBaseSkinsProtoResponse)
    (85, PurchaseBaseSkinProtoResponse)
    (86, ApplyBaseSkinProtoResponse))

} // namespace Palvo::inline Communication::inline Protobuf
