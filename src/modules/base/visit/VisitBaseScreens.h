#pragma once

#include "core/Container.h"
#include "modules/base/contracts/IBaseScreen.h"

namespace Palvo {

class IBannerService;
class IEditingBase;
class IScoutInfoProvider;
class MainUIViewModel;
class VisitBaseViewModel;

// Somebody else's base, to be looked at. One in a war of empires may be attacked from here.
class VisitBaseScreen final : public IBaseScreen {
public:
    struct Needs {
        MainUIViewModel& Main;
        VisitBaseViewModel& Visit;
        IScoutInfoProvider& ScoutInfo;
        Lazy<IEditingBase> EditingBase;
        IBannerService& Banners;
    };
    // Of VisitBase, ScoutEmpireEventBattleBase or AttackEmpireEventBattleBase.
    VisitBaseScreen(BaseViewState state, const Needs& needs) : _state(state), _needs(needs) {}

    BaseViewState State() const override { return _state; }
    void Enter(BaseViewState previous) override;

private:
    const BaseViewState _state;
    const Needs _needs;
};

void InstallVisits(Container& container);

} // namespace Palvo
