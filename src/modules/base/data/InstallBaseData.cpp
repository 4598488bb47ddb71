#include "modules/base/data/InstallBaseData.h"

#include "core/Container.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/data/BuildingTypeProviderBridge.h"
#include "modules/base/data/SkinPreviewService.h"
#include "modules/base/data/TutorialBarbarianBaseProvider.h"
#include "modules/base/data/construction/BuilderPassSubscriptionConstructionService.h"
#include "modules/base/data/upgrades/CrystalHammerRequiredChecker.h"
#include "modules/base/data/upgrades/UpgradedBuildingsProvider.h"
#include "stores/base/InstallBaseStore.h"

namespace Palvo {

void InstallBaseData(Container& container) {
    InstallBaseStore(container);
    container
        .BindEach<BaseViewStateSignal, OnBaseNodeClicked, OnHoverOverNodeSignal, OnBaseNodePointerDownSignal,
                  OnBaseNodePointerUpSignal, OnClickedOutsideOfGridSignal, UpdateBuildMenuEntrySignal,
                  UpgradeSignal, RecalculateWallsSignal, OnBuildingDamagedSignal, FunctionButtonUpdatedSignal,
                  SecondaryFunctionButtonUpdatedSignal, OnCitizenClaimedStart, ToggleResourceBubbleSignal,
                  HideResourceCollectionBubbleSignal, CharmEntrySelectedSignal,
                  OnBattleItemTypeSelectedSignal, BattleEnterSignal>();

    // Made at once, those that must not miss a signal.
    container.Bind<IConstructionService>().To<BuilderPassSubscriptionConstructionService>().Eager();
    container.Bind<ISkinPreviewService>().To<SkinPreviewService>().Eager();
    container.Bind<IBuildingTypeProvider, IInitializable>().To<BuildingTypeProviderBridge>();
    container.Bind<IUpgradedBuildingsProvider>().To<UpgradedBuildingsProvider>();
    container.BindEach<CrystalHammerRequiredChecker, TutorialBarbarianBaseProvider>();
}

} // namespace Palvo
