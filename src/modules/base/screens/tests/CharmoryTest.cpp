#include "api/records/army/Army.h"
#include "api/records/inbox/Alerts.h"
#include "api/records/inventory/Inventory.h"
#include "api/records/player/Player.h"
#include "modules/base/screens/charmory/CharmInfoViewModel.h"
#include "modules/base/screens/charmory/CharmoryViewModel.h"
#include "modules/base/screens/tests/ScreensFixture.h"
#include "protocol/enumerations/Notifications.h"
#include "stores/base/ILabResearchService.h"
#include "stores/inbox/IAlertIconService.h"

namespace Palvo {
namespace {

using Charm = ResearchTypeEnum;

struct CharmoryTest : ScreensFixture {
    PlayerResearchInfo Info;

    CharmoryTest() {
        Stand(Make(Type::Lab, "lab", {1, 1}, 2, 2));
        Load();
        Services.Resolve<IAlertIconService>().Setup(std::vector<Ref<AlertIcon>>());
        Own({}, {{InventoryItemTypeEnum::TrainingScroll, 3}});
        Add(Charm::GoldenChestTier1, 1, {}, {Charm::TaxationTier1});
        Add(Charm::SawBladeTier1, 1, {}, {Charm::TaxationTier1});
        Add(Charm::TaxationTier1, 2, {Charm::GoldenChestTier1, Charm::SawBladeTier1}, {});
    }
    Ref<ResearchStat> Add(Charm type, uint32_t tier, std::vector<Charm> before, std::vector<Charm> after) {
        const auto research = std::make_shared<ResearchStat>();
        research->ResearchType = type;
        research->LabTier = research->LabLevelRequired = tier;
        research->ItemCost = {{InventoryItemTypeEnum::TrainingScroll, 2 * tier}};
        research->BuildTime = TimeSpan::FromSeconds(20);
        research->IsPreviousTierUnlocked = before.empty();
        research->ParentResearches = std::move(before);
        research->ChildResearches = std::move(after);
        Info.ResearchStats.push_back(research);
        return research;
    }
    CharmoryViewModel& Open() {
        Services.Resolve<ILabResearchService>().Setup(Info);
        auto& page = Services.Resolve<CharmoryViewModel>();
        page.OnOpened("EditingBase");
        return page;
    }
    static CharmEntryViewModel& CharmOf(CharmoryViewModel& page, int tier, int index) {
        auto* row = dynamic_cast<CharmTierEntryViewModel*>(page.GetCharmTierEntries()->Rows().at(tier));
        return *dynamic_cast<CharmEntryViewModel*>(row->GetCharms()->Rows().at(index));
    }
    std::string Tiers(CharmoryViewModel& page) {
        std::string counts;
        for (ViewModel* row : page.GetCharmTierEntries()->Rows())
            counts += std::to_string(dynamic_cast<CharmTierEntryViewModel&>(*row).GetCharms()->Rows().size());
        return counts;
    }
};

TEST_F(CharmoryTest, ACharmIsLearnedInItsTime) {
    CharmoryViewModel& page = Open();
    auto& info = Services.Resolve<CharmInfoViewModel>();
    EXPECT_EQ(Tiers(page), "21");
    EXPECT_TRUE(CharmOf(page, 0, 0).GetIsAvailable() && CharmOf(page, 1, 0).GetIsGrayedOut());
    CharmOf(page, 1, 0).OnButtonPressed();
    EXPECT_EQ(info.GetRequirementText(), "Requires Prior Charm:\nGoldenChestTier1 OR SawBladeTier1");
    CharmOf(page, 0, 1).OnButtonPressed();
    EXPECT_TRUE(info.GetShouldShowResearchButton() && info.GetCanStartResearch());
    EXPECT_EQ(ViewFaults(info), "");

    Api.Researches.Post = [](Charm) {
        return Promise<Ref<StartLabResearch>>::Rejected(HTTPErrorException(400, "Broken"));
    };
    States.clear();
    info.OnStartResearchButtonPressed();
    EXPECT_EQ(States, "Charmory ");
    EXPECT_EQ(Dialogs.LastMessage, "This could not be saved. Please try again.");
    Api.Researches.Post = [this](Charm) {
        StartLabResearch started;
        started.UpdatedResearchStats = {std::make_shared<ResearchStat>(*Info.ResearchStats[1])};
        started.UpdatedResearchStats[0]->StartedAt = In(0);
        started.UpdatedResearchStats[0]->AvailableAt = In(20);
        return Answered(started);
    };
    States.clear();
    info.OnStartResearchButtonPressed();
    EXPECT_EQ(States, "Charmory ");
    page.OnOpened("CharmInfo");
    EXPECT_TRUE(CharmOf(page, 0, 1).GetIsResearching());
    EXPECT_FALSE(CharmOf(page, 0, 0).GetIsAvailable()); // one at a time
    EXPECT_EQ(ViewFaults(page), "");
    Pass(5);
    EXPECT_NEAR(CharmOf(page, 0, 1).GetFillPercentage(), 0.75f, 0.01f);
    Pass(16);
    EXPECT_EQ(Dialogs.LastMessage, "SawBladeTier1 research complete!");
    EXPECT_TRUE(CharmOf(page, 0, 1).GetPlayCompletedEffect() && CharmOf(page, 1, 0).GetIsAvailable());
    page.OnExitButtonPressed();
    EXPECT_EQ(States, "Charmory EditingBase ");
}

// The bubble tells of it until the player has been there.
TEST_F(CharmoryTest, WhatEndedWhileThePlayerWasAwayIsNewsOnce) {
    auto& alerts = Services.Resolve<IAlertIconService>();
    alerts.Setup({std::make_shared<AlertIcon>(AlertTypeEnum::LabResearchComplete, 1)});
    const auto count = [&] {
        return alerts.CheckActiveAlertIcons({AlertTypeEnum::LabResearchComplete}).Value();
    };
    auto& page = Services.Resolve<CharmoryViewModel>();
    Info.ResearchStats[0]->AvailableAt = In(-600);
    Info.CurrentResearchStat = Info.ResearchStats[0];
    Services.Resolve<ILabResearchService>().Setup(Info);
    Pass(1);
    EXPECT_EQ(Dialogs.Count, 0);
    EXPECT_EQ(count(), 1);
    page.OnOpened("PlayerBaseView");
    EXPECT_EQ(Dialogs.LastMessage, "GoldenChestTier1 research complete!");
    EXPECT_EQ(count(), 0);
}

TEST_F(CharmoryTest, LivesWithAnyTree) {
    Add(Charm(4711), 2, {}, {});
    Add(Charm::VeteranMortars, 1, {}, {})->ItemCost.clear();
    EXPECT_EQ(Tiers(Open()), "23");
    EXPECT_EQ(ViewFaults(Open()), "");
    Info.ResearchStats.clear();
    EXPECT_EQ(Tiers(Open()), "");
}

} // namespace
} // namespace Palvo
