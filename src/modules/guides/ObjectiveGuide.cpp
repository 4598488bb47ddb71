#include "modules/guides/ObjectiveGuide.h"

#include "core/Log.h"
#include "foundation/contracts/GameState.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/overlays/WorldButtonViewModel.h"
#include "modules/map/MappingState.h"
#include "modules/map/hud/BaseViewButtonViewModel.h"
#include "stores/base/IBaseProvider.h"
#include "ui/ErrorNotices.h"

#include <QPointer>

namespace Palvo {

void ObjectiveGuide::Run() {
    _isRunning = true;
    _services.Frames.Run(&_way, Lead())
        .Catch(&_way, [](const std::exception& error) { Log::Exception(error, "ObjectiveGuide.Run()"); })
        .Then(&_way, [this] {
            Dim();
            _isRunning = false;
        });
}

void ObjectiveGuide::Stop() {
    _way.Renew();
    Dim();
    _isRunning = false;
}

Routine ObjectiveGuide::ReachBase() {
    ShowHome();
    if (IsOn(GameState::MappingView)) Light(_services.WayToBase.BaseViewButtonAlertIcon());
    // The player may visit another one first.
    const auto isHome = [this] {
        return IsOn(BaseViewState::PlayerBaseView) && _services.Base.ShowsOwnBase();
    };
    co_await Until(isHome);
    Dim();
}

Routine ObjectiveGuide::ReachMap() {
    if (IsOn(GameState::MappingView)) {
        _services.MapScreens.Fire(MappingState::Default);
        co_return;
    }
    if (IsOn(GameState::BaseView)) {
        _services.BaseScreens.Fire(BaseViewState::PlayerBaseView);
        Light(_services.WayToMap.WorldButtonAlertIcon());
    }
    co_await UntilOn(GameState::MappingView);
    Dim();
}

void ObjectiveGuide::ShowHome() {
    if (IsOn(GameState::BaseView)) _services.BaseScreens.Fire(BaseViewState::PlayerBaseView);
    if (IsOn(GameState::MappingView)) _services.MapScreens.Fire(MappingState::Default);
}

Routine ObjectiveGuide::Until(std::function<bool()> isReached) {
    while (!isReached()) {
        co_await NextFrame{};
    }
}

bool ObjectiveGuide::IsOn(BaseViewState screen) const {
    return _services.BaseScreens.CurrentState() == screen;
}
bool ObjectiveGuide::IsOn(MappingState screen) const { return _services.MapScreens.CurrentState() == screen; }
bool ObjectiveGuide::IsOn(GameState module) const { return _services.Modules.CurrentState() == module; }

void ObjectiveGuide::Light(AlertIconViewModel& icon) {
    Dim();
    LightToo(icon);
}

void ObjectiveGuide::LightToo(AlertIconViewModel& icon, bool hasArrow) {
    icon.SetParentOverride(true);
    if (hasArrow) icon.SetShowArrow(true);
    _lit.push_back([lit = QPointer(&icon), hasArrow] { // a building may have gone with it
        if (!lit) return;
        lit->SetParentOverride(false);
        if (hasArrow) lit->SetShowArrow(false);
    });
}

void ObjectiveGuide::Dim() {
    for (const auto& putOut : std::exchange(_lit, {})) putOut();
}

void ObjectiveGuide::TellThatNothingIsLit() {
    constexpr float seconds = 4; // clouds may still lie over the base
    _services.Notices.Show("ObjectiveGuide.NothingToDo",
                           "There is nothing to do for this right now. Try again later!", seconds);
}

} // namespace Palvo
