#include "api/records/empire/EmpireEvents.h"
#include "engine/tools/ViewCheck.h"
#include "modules/empire/war/StrongholdWarAttackResultsPopupViewModel.h"
#include "modules/empire/war/StrongholdWarDetailsEmpireEntryViewModel.h"

#include <gtest/gtest.h>

namespace Palvo {
namespace {

TEST(WarTest, ShowsWhateverStrongholdsThereAre) {
    StrongholdWarDetailsEmpireEntryViewModel own(false);
    EventDetails war;
    own.Show(war);
    EXPECT_TRUE(own.GetBases().isEmpty());
    EXPECT_FALSE(own.GetIsLeading()); // nobody does

    war.EmpireId = war.LeadingEmpireId = "empire-1";
    war.EmpireBaseProgress = {{1, {"a", 2, 1.4f}}, {2, {"b", 4, 0.4f}}, {3, {"c", 6, 0}}};
    own.Show(war);
    EXPECT_TRUE(own.GetIsLeading());
    const auto tier = [](int number, int level, double destroyed, bool isNext) {
        return QVariantMap{{"Tier", number},
                           {"GhLevel", level},
                           {"TotalDestructionPercentage", destroyed},
                           {"IsNext", isNext}};
    };
    EXPECT_EQ(own.GetBases(),
              (QVariantList{tier(1, 2, 1, false), tier(2, 4, 0.4f, true), tier(3, 6, 0, false)}));
}

} // namespace
} // namespace Palvo
