#include "screens/session/WayOutViewModel.h"

#include "core/ITime.h"
#include "foundation/contracts/GameState.h"
#include "foundation/contracts/ITutorialService.h"
#include "foundation/contracts/SessionSignals.h"
#include "screens/Navigator.h"
#include "screens/Travel.h"
#include "screens/connectivity/InternetConnectivityViewModel.h"
#include "screens/loading/TimedLoadingScreen.h"
#include "ui/ErrorNotices.h"
#include "ui/contracts/ILoadingScreenService.h"

namespace Palvo {
namespace {

constexpr float patientSeconds = 15;

} // namespace

WayOutViewModel::WayOutViewModel(const Needs& needs) : _needs(needs) {
    needs.Loading.OnProgressChanged.Subscribe(this, [this](const std::string& task, float) {
        if (!TimedLoadingScreen::Is(task)) _seconds = 0; // something has come
    });
}

void WayOutViewModel::Tick() {
    _seconds = IsPlayerKept() ? _seconds + _needs.Time.DeltaTime() : 0;
    const GameState module = _needs.GameState.CurrentState();
    SetBeginsAnew(_needs.Tutorial.IsInTutorial() || module == GameState::Init ||
                  module == GameState::AuthenticationView);
    SetIsOpen(_seconds >= patientSeconds && !IsCovered());
}

bool WayOutViewModel::IsPlayerKept() const {
    return !_needs.Travel.IsHeld() && (IsLoading() || _needs.Navigator.IsKept());
}

// The map needs no server.
bool WayOutViewModel::IsLoading() const {
    return _needs.Loading.IsActive() && _needs.GameState.CurrentState() != GameState::MappingView;
}

// Without a connection there is no other place to go to either, and once it is back, its notice leads on.
bool WayOutViewModel::IsCovered() const {
    return _needs.Connection.GetScreenIsActive() &&
           (!GetBeginsAnew() || _needs.Connection.GetButtonIsActive());
}

void WayOutViewModel::OnPressed() {
    if (!GetIsOpen()) return;
    _seconds = 0;
    SetIsOpen(false);
    if (GetBeginsAnew()) return _needs.Reset.Fire();
    if (!IsLoading()) return LeavePage();
    for (const std::string& task : _needs.Loading.AllLoadingScreens())
        _needs.Loading.ReportProgress(task, 1); // nobody waits for it any more
    _needs.Travel.ToMap();
}

void WayOutViewModel::LeavePage() {
    _needs.Navigator.Prize().Then(this, [this, id = _needs.Navigator.AwaitedPrize()](bool hasCome) {
        // The player may have come back for it.
        if (hasCome && !_needs.Navigator.Shows(id)) _needs.Notices.Show("Your prize lies in your bag!");
    });
    const PlayerPlace here = _needs.Navigator.Here();
    _needs.Navigator.Back();
    if (!here.IsLeft()) _needs.Travel.ToMap(); // it was the first screen of its module
}

} // namespace Palvo

#include "moc_WayOutViewModel.cpp"
