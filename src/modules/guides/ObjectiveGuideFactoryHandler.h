/*
 * Declares the factory that maps an achievement to its guide, together with the bundle of typed
 * factories it draws on.
 */
#pragma once

#include "core/Container.h"
#include "modules/guides/BaseGuides.h"
#include "modules/guides/MapGuides.h"

namespace Palvo {

// Knows which guide leads to which objective.
class ObjectiveGuideFactoryHandler final : public IObjectiveGuideFactory {
public:
    // The types after the guide are the arguments of its Create: building and tab for Builder,
    // building for Upgrade, none for the others.
    struct Needs {
        Factory<GenericBuildingBuilderObjectiveGuide, ParcelBuildingTypeEnum, BuildMenuTab> Builder;
        Factory<GenericBuildingUpgradeObjectiveGuide, ParcelBuildingTypeEnum> Upgrade;
        Factory<FirstResidentObjectiveGuide> FirstResident;
        Factory<TreasureFinderObjectiveGuide> TreasureFinder;
        Factory<MatchmakingBattleObjectiveGuide> MatchmakingBattle;
        Factory<DealerCallerObjectiveGuide> DealerCaller;
        Factory<CollectFreshDealObjectiveGuide> CollectFreshDeal;
    };
    explicit ObjectiveGuideFactoryHandler(const Needs& needs) : _needs(needs) {}

    Owned<IObjectiveGuide> Create(AchievementTypeEnum achievementType) override;

private:
    // A copy, so the Needs given to the constructor may be gone afterwards.
    const Needs _needs;
};

} // namespace Palvo
