#include "modules/base/visit/VisitBaseScreens.h"

#include "core/Log.h"
#include "foundation/contracts/IBannerService.h"
#include "modules/base/battle/attack/IScoutInfoProvider.h"
#include "modules/base/contracts/IEditingBase.h"
#include "modules/base/visit/VisitBaseViewModel.h"
#include "ui/MainCanvases.h"

namespace Palvo {

void VisitBaseScreen::Enter(BaseViewState) {
    _needs.Banners.SetCanShowBanners(false);
    _needs.EditingBase->SubscribeEvents(_state);
    _needs.Visit.SetIsOwned(_state == BaseViewState::VisitBase);
    _needs.Visit.SetCanAttack(_state == BaseViewState::AttackEmpireEventBattleBase);
    _needs.Main.SetActiveViews({&_needs.Visit});
    if (_state != BaseViewState::AttackEmpireEventBattleBase) return;
    _needs.ScoutInfo.SetupScoutEmpireEventBase().Catch(nullptr, [](const std::exception_ptr& error) {
        Log::Exception(error, "VisitBaseScreen: the army is unknown");
    });
}

void InstallVisits(Container& container) {
    container.BindSelf<VisitBaseViewModel>().Eager(); // it must not miss who is visited
    for (const BaseViewState state : {BaseViewState::VisitBase, BaseViewState::ScoutEmpireEventBattleBase,
                                      BaseViewState::AttackEmpireEventBattleBase})
        container.Bind<IBaseScreen>().ToMethod<VisitBaseScreen>(
            [state](const Container& from) { return from.Create<VisitBaseScreen>(BaseViewState(state)); });
}

} // namespace Palvo
