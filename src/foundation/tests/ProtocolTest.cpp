#include "foundation/AdCallbackConverter.h"
#include "protocol/messages/Economy.h"

#include <gtest/gtest.h>

namespace Palvo {

TEST(AdCallbackConverter, WritesWhoWatchedWhat) {
    EXPECT_EQ(AdCallbackConverter::ToAdPayload({.PlayerId = "abc", .AdInstanceId = "xy"}), "CgNhYmMSAnh5");
    const AdCallbackProto read = AdCallbackConverter::FromAdPayload("EgJ4eQ==");
    EXPECT_FALSE(read.PlayerId);
    EXPECT_EQ(read.AdInstanceId, "xy");
}

} // namespace Palvo
