/*
 * Tests that a paid change of name is not charged twice when the first answer was lost. One view
 * model goes through two rounds of asking for the same name, with frames advanced by hand to drive
 * its routine. In the second round the name has arrived by the time the player agrees.
 */
#include "screens/player/UserNameViewModel.h"

#include "core/Frames.h"
#include "foundation/contracts/ApiExceptions.h"
#include "foundation/tests/FakeTextProvider.h"
#include "screens/player/NameRefusals.h"
#include "screens/shop/RuneOffer.h"
#include "stores/tests/FakePlayerInventory.h"
#include "stores/tests/FakePlayerProfile.h"
#include "ui/ErrorNotices.h"
#include "ui/tests/FakeDialogService.h"

#include <gtest/gtest.h>

namespace Palvo {
namespace {

TEST(UserName, IsPaidOnce) {
    struct : FakePlayerProfile {
        int Payments = 0;
        Promise<std::vector<Resource>> GetNicknameChangeCost() override {
            return Promise<std::vector<Resource>>::Resolved(
                std::vector{Resource{ResourceItemTypeEnum::Rune, 100}});
        }
        Promise<> SetNickname(const std::string&) override {
            // Counts the payment and then fails in doubt: the server may or may not have carried
            // it out.
            return ++Payments, Promise<>::Rejected(InDoubtException("No answer"));
        }
    } profile;
    struct : FakePlayerInventory {
        Promise<bool> CanAfford(const std::vector<Resource>&) override {
            // Keeps a lack of runes from ending the attempt early.
            return Promise<bool>::Resolved(true);
        }
    } inventory;
    FakeTextProvider texts;
    FakeDialogService dialogs;
    GameStateSignal module;
    Navigator navigator(module);
    RuneOffer runes(texts, dialogs, navigator);
    NameRefusals refusals(dialogs, texts);
    ErrorNotices notices(texts, dialogs);
    Frames frames;
    UserNameViewModel name({profile, inventory, texts, dialogs, runes, refusals, notices, frames});
    for (const bool hasItByNow : {false, true}) { // while the player reads what it costs
        name.SetNewUserName("Bea");
        name.OnUserNameConfirmButtonPressed();
        // Lets the routine get as far as asking the player.
        frames.Advance(0.1f);
        // Changed after the question but before the answer, so the name has to be compared again
        // once the player agrees.
        if (hasItByNow) profile.Name = "Bea";
        // Puts a fresh promise in place before answering the old one. Otherwise the second round
        // would find its question already answered.
        std::exchange(dialogs.Decided, {}).Resolve(true);
        for (int i = 0; i < 5; ++i) frames.Advance(0.1f);
        EXPECT_EQ(name.GetUserName(), hasItByNow ? "Bea" : "Ada");
        // Stays at 1 in both rounds: the first one pays, and the second finds the name already
        // there.
        EXPECT_EQ(profile.Payments, 1);
        if (!hasItByNow)
            EXPECT_EQ(dialogs.LastMessage, "There was no answer. You will hear if this went through.");
    }
}

} // namespace
} // namespace Palvo
