#include "modules/base/data/BindBaseData.h"

#include "core/Container.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/contracts/SetSkinPreviewSignal.h"
#include "modules/contracts/VisitBaseSetupSignal.h"

namespace Palvo {
namespace {

template <class... Signals> void BindSignals(Container& container) { (container.BindSelf<Signals>(), ...); }

} // namespace

void BindBaseData(Container& container) {
    BindSignals<SetSkinPreviewSignal, VisitBaseSetupSignal>(container);
    BindSignals<BaseViewStateSignal, OnBaseNodeClicked, OnHoverOverNodeSignal, OnBaseNodePointerDownSignal,
                OnBaseNodePointerUpSignal, OnClickedOutsideOfGridSignal, UpdateBuildMenuEntrySignal,
                UpgradeSignal, RecalculateWallsSignal, OnBuildingDamagedSignal, FunctionButtonUpdatedSignal,
                SecondaryFunctionButtonUpdatedSignal, OnLocalResourcesCollectedSignal, OnCitizenClaimedStart,
                ToggleResourceBubbleSignal, HideResourceCollectionBubbleSignal,
                SoldierInfoViewModelUpdateSignal, TrainingCardSelectedSignal, CharmEntrySelectedSignal,
                OnBattleItemTypeSelectedSignal, BattleEnterSignal>(container);
}

} // namespace Palvo
