/*
 * Gathers the rewarded-ad and shop messages declared in Shop.h into one table, ShopMessages,
 * pairing each with an explicit number.
 */
#include "protocol/messages/Shop.h"

#include "protocol/Describe.h"

// clang-format off
namespace Palvo::inline Communication::inline Protobuf {

// The numbers rise in declaration order but skip 335, 338, 339 and 344, so one can't be worked out
// from a message's position.
MESSAGES(ShopMessages,
    (329, AdCallbackProto)
    (330, CreateAdInstanceProtoResponse)
    (331, CreateAdInstanceProtoRequest)
    (332, InitiateOutpostCollectionAdWatchProtoResponse)
    (333, InitiateTaxBoostAdWatchProtoResponse)
    (334, InitiateTaxCollectionAdWatchProtoResponse)
    (336, ShopItemProto)
    (337, InAppPurchasesRetrieveProtoResponse)
    (340, SpecialOffersRetrieveProtoResponse)
    (341, ShopRetrieveProtoResponse)
    (342, ShopItemPurchaseProtoResponse)
    (343, DailyDealPurchaseProtoResponse)
    (345, CancelSubscriptionProtoResponse))

} // namespace Palvo::inline Communication::inline Protobuf
