#include "protocol/Responses.h"

#include "protocol/enumerations/ErrorCodes.h"
#include "protocol/messages/Base.h"
#include "protocol/messages/Inventory.h"
#include "protocol/messages/Player.h"

#include <gtest/gtest.h>

namespace Palvo {

// Lists that a response carries for its own caller alone.
static_assert(IUpdateInventoryResponse<SpellEquipProtoResponse> &&
              IResourceResponse<SpellEquipProtoResponse>);
static_assert(!IAchievementResponse<SpellEquipProtoResponse> && !IBannerResponse<SpellEquipProtoResponse>);
static_assert(IBannerResponse<CollectRewardProtoRepsonse> &&
              !IAchievementResponse<CollectRewardProtoRepsonse>);
static_assert(IAchievementResponse<PlayerRetrieveProtoResponse>);
static_assert(!ISpecialOffersResponse<ParcelRetrieveProtoResponse>);
// Half of what makes a resource response is none.
static_assert(!IResourceResponse<PlayerInventoryProtoResponse>);
// A record may have a list of the same name and is no response.
static_assert(!IProtoResponseBase<RateLimitProtoResponse>);

TEST(Responses, UnknownErrorsCountAsUnknownException) {
    EXPECT_EQ(ErrorTypeOf(5353), ErrorTypeEnum(5353));
    for (const uint32_t code : {0u, 4999u, 7000u, 0xFFFFFFFFu})
        EXPECT_EQ(ErrorTypeOf(code), ErrorTypeEnum::UnknownException) << code;
}

} // namespace Palvo
