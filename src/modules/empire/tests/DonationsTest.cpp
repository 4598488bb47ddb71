#include "modules/empire/tests/CityFixture.h"

#include "api/records/shop/Ads.h"
#include "engine/tools/ViewCheck.h"
#include "foundation/contracts/ApiExceptions.h"
#include "modules/empire/donations/ImperialCityRebuildViewModel.h"
#include "protocol/enumerations/ErrorCodes.h"

namespace Palvo {
namespace {

using Item = ItemTypeEnum;

struct DonationsTest : CityFixture {
    ImperialCityRebuildViewModel& Page = Get<ImperialCityRebuildViewModel>();
    ImperialCityRebuildDonateViewModel& Panel = *Page.GetDonateViewModel();

    // The ruin whose needs these are.
    void Open(std::vector<DonationItem> needs, std::vector<ContributorItem> givers = {}) {
        Buildings.Needs = Answered(ImperialBuildingDonationsRetrieve{std::move(needs), std::move(givers)});
        Enter();
        Get<ImperialBuildingPressedSignal>().Fire(ImperialBuildingTypeEnum::SpellLab);
        Frame();
    }
    void Press(int steps) {
        for (int i = 0; i < std::abs(steps); ++i)
            steps > 0 ? Panel.OnAddDonationButtonPressed() : Panel.OnMinusDonationButtonPressed();
        Frame();
    }
    int Given(size_t row) { return Page.ItemDonationEntries()[row].GetCurrentDonationAmount(); }
};

TEST_F(DonationsTest, ThePlayerGivesWhatTheyHaveAndTheBuildingNeeds) {
    Open({{Item::Gold, 90, 100}, {Item::CrystalHammer, 0, 100}, {Item::Wood, 7, 7}},
         {{"Ada <b>", 90, Item::Gold}});
    EXPECT_EQ(Machine().CurrentState(), EmpireCityState::BuildingRebuild);
    EXPECT_EQ(ViewFaults(Page), "");
    Page.ItemDonationEntries()[2].OnDonationButtonPressed();
    EXPECT_FALSE(Panel.GetIsActive());
    EXPECT_EQ(Dialogs.LastMessage, "Resource has already been fully donated!");

    const auto check = [this](size_t row, std::vector<std::array<int, 3>> presses) {
        Page.ItemDonationEntries()[row].OnDonationButtonPressed();
        for (const auto& [steps, amount, notices] : presses) {
            const int before = Dialogs.Count;
            Press(steps);
            EXPECT_EQ(Panel.GetPlayerDonationAmount(), amount) << steps;
            EXPECT_EQ(Dialogs.Count - before, notices) << steps;
        }
    };
    check(0, {{-1, 0, 0}, {3, 3, 0}, {7, 10, 1}, {1, 10, 1}, {-4, 6, 0}}); // 20 are there, 10 are missing
    check(1, {{4, 4, 0}, {9, 5, 0}, {-9, 0, 0}});                          // 5 are there, 100 are missing
    Panel.OnDonateButtonPressed();
    EXPECT_EQ(Buildings.Asked, "needs of SpellLab; ");

    // What has no answer yet keeps nobody from giving something else.
    check(0, {{3, 3, 0}});
    Panel.OnDonateButtonPressed();
    for (const size_t row : {0, 1}) {
        Page.ItemDonationEntries()[row].OnDonationButtonPressed();
        EXPECT_EQ(Panel.GetIsSending(), row == 0);
    }
}

TEST_F(DonationsTest, AnAdAddsToTheGift) {
    struct Bonus : FakeAds {
        AdBonusTypeStats Stats;
        Promise<AdBonusTypeStats> GetAdBonusTypeStats(AdTypeEnum) override {
            return Promise<AdBonusTypeStats>::Resolved(Stats);
        }
    } ads;
    ImperialCityRebuildDonateViewModel& panel =
        *MakeOwned<ImperialCityRebuildDonateViewModel>(
             ImperialCityRebuildDonateViewModel::Needs{ads, ads, Buildings, Inventory, Get<Armory>(),
                                                       Get<ErrorNotices>()})
             .release();
    panel.SetMaxDonationAmount(9);
    panel.SetPlayerDonationAmount(7);
    const struct {
        double Value;
        BuffOperatorEnum Operator;
        const char* Text;
        int Amount;
    } bonuses[] = {{0.5, BuffOperatorEnum::Multiplier, "+50%", 10},
                   {2.9, BuffOperatorEnum::Addition, "+2.9", 9}};
    for (const auto& [value, operation, text, amount] : bonuses) {
        ads.Stats = {value, operation, {}};
        panel.SetupAdWatchBonus();
        EXPECT_EQ(panel.GetDonationAdBuff(), text);
        EXPECT_EQ(panel.GetPlayerDonationAmountWithAdWatch(), amount);
        EXPECT_EQ(panel.GetArrivingWithAdWatch(), 9); // no more is missing
    }
    for (const int amount : {0, 7, 9}) {
        panel.SetPlayerDonationAmount(amount);
        EXPECT_EQ(panel.GetGrayAdButton(), amount != 7) << amount;
    }
    panel.Retire();
}

TEST_F(DonationsTest, AGiftShowsAtOnceAndIsTakenBackWhenItIsRefused) {
    Open({{Item::Gold, 8, 10}}, {{"Ben", 8, Item::Gold}});
    const auto give = [this] {
        Buildings.Given = {};
        Page.ItemDonationEntries()[0].OnDonationButtonPressed();
        Press(1);
        Panel.OnDonateButtonPressed();
        Panel.OnDonateButtonPressed();
        EXPECT_FALSE(Panel.GetIsActive());
        EXPECT_EQ(Page.BuildingDonatorDetails()[0].GetUserName(), "Ada");
    };
    give();
    EXPECT_EQ(Given(0), 9);
    Buildings.Needs = {}; // the connection is gone
    Buildings.Given.Reject(Error("No"));
    EXPECT_EQ(Given(0), 8);
    EXPECT_EQ(Page.BuildingDonatorDetails().Count(), 1u);
    EXPECT_EQ(Dialogs.LastMessage, "This could not be saved. Please try again.");

    // What somebody else has given meanwhile stays.
    give();
    Buildings.Needs = Answered(ImperialBuildingDonationsRetrieve{
        {{Item::Gold, 9, 10}}, {{"Cid", 1, Item::Gold}, {"Ben", 8, Item::Gold}}});
    Get<RefreshImperialBuildingCommandSignal>().Fire(ImperialBuildingTypeEnum::SpellLab);
    Buildings.Given.Reject(Error("No"));
    EXPECT_EQ(Given(0), 9);
    EXPECT_EQ(Page.BuildingDonatorDetails()[0].GetUserName(), "Cid");
    EXPECT_EQ(Page.BuildingDonatorDetails().Count(), 2u);
}

TEST_F(DonationsTest, ThePageFollowsTheOthersAndClosesWhenTheBuildingStands) {
    Open({{Item::Gold, 0, 10}, {Item::Wood, 0, 10}});
    ItemDonationEntryViewModel* const row = &Page.ItemDonationEntries()[0];
    row->OnDonationButtonPressed();
    Press(8);
    // The others leave less to give, in a shorter list.
    Buildings.Needs = Answered(ImperialBuildingDonationsRetrieve{{{Item::Gold, 4, 10}}, {}});
    Get<RefreshImperialBuildingCommandSignal>().Fire(ImperialBuildingTypeEnum::TradingHut);
    EXPECT_EQ(Given(0), 0);
    Get<RefreshImperialBuildingCommandSignal>().Fire(ImperialBuildingTypeEnum::SpellLab);
    EXPECT_EQ(&Page.ItemDonationEntries()[0], row);
    EXPECT_EQ(Page.ItemDonationEntries().Count(), 1u);
    EXPECT_TRUE(Panel.GetIsActive());
    EXPECT_EQ(Panel.GetPlayerDonationAmount(), 6);

    Standing.ImperialBuildingsUnlocked = {ImperialBuildingTypeEnum::SpellLab};
    Get<UpdateEmpireCommandSignal>().Fire("home");
    Frame();
    EXPECT_EQ(Machine().CurrentState(), EmpireCityState::Default);
    EXPECT_FALSE(Panel.GetIsActive());
}

TEST_F(DonationsTest, ARuinThatCannotBeLoadedIsAskedForAgain) {
    Buildings.Needs = Promise<Ref<ImperialBuildingDonationsRetrieve>>::Rejected(Error("No line"));
    Enter();
    Get<ImperialBuildingPressedSignal>().Fire(ImperialBuildingTypeEnum::ImperialPort);
    Frame();
    EXPECT_TRUE(Page.GetHasFailed());
    Buildings.Needs = Answered(ImperialBuildingDonationsRetrieve{{{Item::Gold, 4, 10}}, {}});
    Page.OnRetryButtonPressed();
    EXPECT_FALSE(Page.GetHasFailed());
    EXPECT_EQ(Given(0), 4);
}

TEST_F(DonationsTest, ARuinThatNobodyKnowsOfLeadsBack) {
    Buildings.Needs = Promise<Ref<ImperialBuildingDonationsRetrieve>>::Rejected(
        ApiResponseException(ErrorTypeEnum::InvalidRequestException));
    Enter();
    Get<ImperialBuildingPressedSignal>().Fire(ImperialBuildingTypeEnum::ImperialPort);
    Frame();
    EXPECT_EQ(Machine().CurrentState(), EmpireCityState::Default);
    EXPECT_EQ(Dialogs.LastTitle, "Coming Soon!");
}

} // namespace
} // namespace Palvo
