/*
 * Picks the guide for an achievement and has it made by one of the factories in _needs.
 * Achievements that come down to placing a building share one guide class, which is told the
 * building and the tab of the build menu; those that ask for a higher building share another,
 * which is told only the building. The rest have a guide class of their own.
 */
#include "modules/guides/ObjectiveGuideFactoryHandler.h"

#include "modules/base/screens/build_menu/BuildMenuViewModel.h"
#include "protocol/enumerations/Notifications.h"

namespace Palvo {

Owned<IObjectiveGuide> ObjectiveGuideFactoryHandler::Create(AchievementTypeEnum achievementType) {
    using Building = ParcelBuildingTypeEnum;
    switch (achievementType) {
    case AchievementTypeEnum::FirstResident:
        return _needs.FirstResident.Create();
    case AchievementTypeEnum::GoldCoffers:
        return _needs.Builder.Create(Building::Treasury, BuildMenuTab::Resource);
    case AchievementTypeEnum::LumberStorage1:
        return _needs.Builder.Create(Building::LumberYard, BuildMenuTab::Resource);
    case AchievementTypeEnum::ShopDeals1:
        return _needs.CollectFreshDeal.Create();
    case AchievementTypeEnum::TreasureFinder:
        return _needs.TreasureFinder.Create();
    case AchievementTypeEnum::DealerCaller:
        return _needs.DealerCaller.Create();
    case AchievementTypeEnum::MatchmakingBattleVictor:
        return _needs.MatchmakingBattle.Create();
    case AchievementTypeEnum::TurretBuilder:
        return _needs.Builder.Create(Building::Turret, BuildMenuTab::Defense);
    case AchievementTypeEnum::AdvancedGreatHall:
        return _needs.Upgrade.Create(Building::CenterTower);
    case AchievementTypeEnum::MortarBuilder:
        return _needs.Builder.Create(Building::Mortar, BuildMenuTab::Defense);
    case AchievementTypeEnum::AdvancedBarracks:
        return _needs.Upgrade.Create(Building::Barrack);
    default:
        // An achievement without a guide gives an empty pointer, so test the result before running
        // it.
        return nullptr;
    }
}

} // namespace Palvo
