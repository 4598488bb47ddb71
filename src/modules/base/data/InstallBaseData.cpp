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
#include "modules/base/data/standins/BaseStandIns.h"
#include "modules/base/data/upgrades/CrystalHammerRequiredChecker.h"
#include "modules/base/data/upgrades/UpgradedBuildingsProvider.h"
#include "modules/contracts/SetSkinPreviewSignal.h"
#include "modules/contracts/VisitBaseSetupSignal.h"

namespace Palvo {
namespace {

template <class... Types> void BindEachSelf(Container& container) { (container.BindSelf<Types>(), ...); }

void BindBaseStandIns(Container& container) {
    container.Bind<IEmpireEventBattleService>().To<NoEmpireBattles>().StandIn();
}

} // namespace

void InstallBaseData(Container& container) {
    container.Bind<IBuildingsOnShow>().To<BuildingsOnShow>();
    BindEachSelf<SetSkinPreviewSignal, VisitBaseSetupSignal>(container);
    BindEachSelf<BaseViewStateSignal, OnBaseNodeClicked, OnHoverOverNodeSignal, OnBaseNodePointerDownSignal,
                 OnBaseNodePointerUpSignal, OnClickedOutsideOfGridSignal, UpdateBuildMenuEntrySignal,
                 UpgradeSignal, RecalculateWallsSignal, OnBuildingDamagedSignal, FunctionButtonUpdatedSignal,
                 SecondaryFunctionButtonUpdatedSignal, OnLocalResourcesCollectedSignal, OnCitizenClaimedStart,
                 ToggleResourceBubbleSignal, HideResourceCollectionBubbleSignal,
                 SoldierInfoViewModelUpdateSignal, TrainingCardSelectedSignal, CharmEntrySelectedSignal,
                 OnBattleItemTypeSelectedSignal, BattleEnterSignal>(container);

    // Made at once, those that must not miss a signal.
    container.Bind<IBaseProvider>().To<BaseProviderBridge>().Eager();
    container.Bind<IConstructionService>().To<BuilderPassSubscriptionConstructionService>().Eager();
    container.Bind<ISkinPreviewService>().To<SkinPreviewService>().Eager();
    container.Bind<IBuildingTypeProvider, IInitializable>().To<BuildingTypeProviderBridge>();
    container.Bind<IUpgradedBuildingsProvider>().To<UpgradedBuildingsProvider>();
    container.Bind<IInitializable>().To<BaseBuildingRefreshManager>();
    BindEachSelf<BaseLoader, BuildingFollowUps, FinishReminders, CrystalHammerRequiredChecker,
                 TutorialBarbarianBaseProvider>(container);
    BindBaseStandIns(container);
}

} // namespace Palvo
