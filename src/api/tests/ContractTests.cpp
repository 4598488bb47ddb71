#include "api/contracts/IApiClient.h"
#include "foundation/contracts/ApiExceptions.h"

#include <gtest/gtest.h>

namespace Palvo {
namespace {

TEST(HTTPRequestErrorHandler, NamesTheStatusUnlessThereIsNone) {
    EXPECT_EQ(HTTPRequestErrorHandler(HttpEnd::Finished, 500).Message,
              "An error 500 has occured! Sorry! Please Try again.");
    EXPECT_EQ(HTTPRequestErrorHandler(HttpEnd::Finished, 200).Message,
              "An error  has occured! Sorry! Please Try again.");
    EXPECT_EQ(HTTPRequestErrorHandler(HttpEnd::Error).Message,
              "An error  has occured! Sorry! Please Try again.");
    EXPECT_EQ(HTTPRequestErrorHandler(HttpEnd::TimedOut, 500).Message,
              "User Connection Timed Out! Please check connection then try again. Sorry!");
}

TEST(Operation, CallsWhatItIsTiedTo) {
    IApiClientEmpires empires;
    EXPECT_TRUE(empires.Search.Get("north").IsRejected());

    empires.PendingMembers.Post.Of<0>() = [](const std::string&) {
        return Promise<Ref<EmpireRetrieve>>::Resolved(nullptr);
    };
    EXPECT_TRUE(empires.PendingMembers.Post("e1").IsResolved());
    EXPECT_TRUE(empires.PendingMembers.Post("e1", "ann").IsRejected());
}

} // namespace
} // namespace Palvo
