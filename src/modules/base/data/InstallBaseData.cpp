#include "modules/base/data/InstallBaseData.h"

#include "core/Container.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/data/BaseBuildingRefreshManager.h"
#include "modules/base/data/BaseLoader.h"
#include "modules/base/data/BaseProviderBridge.h"
#include "modules/base/data/BuildingFollowUps.h"
#include "modules/base/data/BuildingTypeProviderBridge.h"
#include "modules/base/data/BuildingsOnShow.h"
#include "modules/base/data/FinishReminders.h"
#include "modules/base/data/SkinPreviewService.h"
#include "modules/base/data/TutorialBarbarianBaseProvider.h"
#include "modules/base/data/construction/BuilderPassSubscriptionConstructionService.h"
#include "modules/base/data/upgrades/CrystalHammerRequiredChecker.h"
#include "modules/base/data/upgrades/UpgradedBuildingsProvider.h"

namespace Palvo {

void InstallBaseData(Container& container) {
    container.Bind<IBuildingsOnShow>().To<BuildingsOnShow>();
    container
        .BindEach<BaseViewStateSignal, OnBaseNodeClicked, OnHoverOverNodeSignal, OnBaseNodePointerDownSignal,
                  OnBaseNodePointerUpSignal, OnClickedOutsideOfGridSignal, UpdateBuildMenuEntrySignal,
                  UpgradeSignal, RecalculateWallsSignal, OnBuildingDamagedSignal, FunctionButtonUpdatedSignal,
                  SecondaryFunctionButtonUpdatedSignal, OnLocalResourcesCollectedSignal,
                  OnCitizenClaimedStart, ToggleResourceBubbleSignal, HideResourceCollectionBubbleSignal,
                  CharmEntrySelectedSignal, OnBattleItemTypeSelectedSignal, BattleEnterSignal>();

    // Made at once, those that must not miss a signal.
    container.Bind<IBaseProvider>().To<BaseProviderBridge>().Eager();
    container.Bind<IConstructionService>().To<BuilderPassSubscriptionConstructionService>().Eager();
    container.Bind<ISkinPreviewService>().To<SkinPreviewService>().Eager();
    container.Bind<IBuildingTypeProvider, IInitializable>().To<BuildingTypeProviderBridge>();
    container.Bind<IUpgradedBuildingsProvider>().To<UpgradedBuildingsProvider>();
    container.Bind<IInitializable>().To<BaseBuildingRefreshManager>();
    container.BindEach<BaseLoader, BuildingFollowUps, FinishReminders, CrystalHammerRequiredChecker,
                       TutorialBarbarianBaseProvider>();
}

} // namespace Palvo
