#include "ui/dialogs/AlertViewController.h"

#include "core/PromiseTimer.h"
#include "ui/dialogs/AlertViewModel.h"
#include "ui/dialogs/DialogServiceUIViewModel.h"
#include "ui/dialogs/DisplayNextAlertSignal.h"

namespace Palvo {

AlertViewController::AlertViewController(DialogServiceUIViewModel& dialogs,
                                         DisplayNextAlertSignal& displayNextAlertSignal,
                                         PromiseTimerRunner& timers)
    : _dialogs(dialogs), _displayNextAlertSignal(displayNextAlertSignal), _timers(timers) {
    _dialogs.PropertyChanged.Subscribe(this, [this](ViewModel&, const std::string& propertyName) {
        if (propertyName == "AlertViewExiting" && _dialogs.GetAlertViewExiting()) OnAlertExits();
    });
}

void AlertViewController::OnAlertExits() {
    QPointer<AlertViewModel> alert;
    for (ViewModel* dialog : _dialogs.GetActiveViews())
        if (!alert) alert = qobject_cast<AlertViewModel*>(dialog);
    if (!alert || !_dialogs.IsVisible(*alert)) {
        _displayNextAlertSignal.Fire(); // there is nothing to wait for
        return;
    }
    _timers.While(this, [this, alert] { return alert && _dialogs.IsVisible(*alert); }).Then(this, [this] {
        _displayNextAlertSignal.Fire();
    });
}

} // namespace Palvo
