#include "modules/map/league/LootLeagueViewModel.h"

#include "engine/tools/ViewCheck.h"
#include "modules/map/MappingState.h"

#include <gtest/gtest.h>

namespace Palvo {
namespace {

TEST(LootLeagueTest, ShowsItsFirstThreePlacesEachInItsOwnWay) {
    Container container;
    container.BindEach<MappingStateSignal, LootLeagueViewModel>();
    container.Bind<RankListViewModelFactory>().To<RankListViewModelFactoryHandler>();
    auto& league = container.Resolve<LootLeagueViewModel>();
    EXPECT_EQ(ViewFaults(league), "");

    std::string rows;
    for (const auto& row : league.RankList()) {
        const std::string kind = row->metaObject()->className();
        rows += kind.substr(kind.rfind(':') + 1, kind.find("Rank") - kind.rfind(':') - 1);
        rows += row->GetIsPlayer() ? "(own) " : " ";
        EXPECT_EQ(ViewFaults(*row), "") << kind;
    }
    EXPECT_EQ(rows, "Gold Silver Bronze Default(own) Default Default Default ");

    const auto unknown = container.Resolve<RankListViewModelFactory>().Create(RankListEntryType(7));
    EXPECT_TRUE(qobject_cast<DefaultRankListEntryViewModel*>(unknown.get()));

    std::string heard;
    container.Resolve<MappingStateSignal>().Subscribe(nullptr,
                                                      [&](MappingState state) { heard += ToString(state); });
    league.OnExitButtonPressed();
    EXPECT_EQ(heard, "Default");
}

} // namespace
} // namespace Palvo
