#include "ui/dialogs/DialogServiceUIViewModel.h"

#include "core/PromiseTimer.h"
#include "engine/views/Views.h"
#include "ui/dialogs/AlertViewModel.h"

namespace Palvo {

DialogServiceUIViewModel::DialogServiceUIViewModel(Palvo::CharacterTextViewModel& characterTextViewModel,
                                                   PromiseTimerRunner& timers)
    : _characterText(characterTextViewModel), _timers(timers) {}

// Makes an alert's view once, unseen, so that the first alert does not wait for it. Dialogs show after that.
void DialogServiceUIViewModel::Start() {
    const QList<ViewModel*> shown = GetActiveViews();
    const Owned<AlertViewModel> first = MakeOwned<AlertViewModel>();
    SetActiveViews({first.get()});
    _canUpdateActiveViews = false;
    SetActiveViews(shown);
    _timers.Wait(this, 0.25f).Then(this, [this] {
        _canUpdateActiveViews = true;
        OnPropertyChanged("ActiveViews");
    });
}

void DialogServiceUIViewModel::OnPropertyChanged(const std::string& propertyName) {
    if (propertyName != "ActiveViews" || _canUpdateActiveViews)
        MainViewModel::OnPropertyChanged(propertyName);
}

void DialogServiceUIViewModel::ShowIn(Views& canvas, Views& aboveLoadingScreen) {
    _canvas = &canvas;
    _aboveLoadingScreen = &aboveLoadingScreen;
    PropertyChanged.Subscribe(this, [this](ViewModel&, const std::string& propertyName) {
        if (propertyName == "ActiveViews") Show();
    });
    _popupText->PropertyChanged.Subscribe(this, [this](ViewModel&, const std::string& propertyName) {
        if (propertyName == "AboveLoadingScreen") Show();
    });
    Show();
}

void DialogServiceUIViewModel::Show() {
    if (!_canvas || !_aboveLoadingScreen) return;
    QList<ViewModel*> below, above;
    for (ViewModel* dialog : GetActiveViews() + QList<ViewModel*>{_popupText.get()})
        (dialog->property("AboveLoadingScreen").toBool() ? above : below).append(dialog);
    _canvas->Show(below);
    _aboveLoadingScreen->Show(above);
}

bool DialogServiceUIViewModel::IsVisible(const ViewModel& dialog) const {
    for (const Views* canvas : {_canvas.get(), _aboveLoadingScreen.get()})
        if (const QQuickItem* view = canvas ? canvas->ViewOf(dialog) : nullptr; view && view->isVisible())
            return true;
    return false;
}

} // namespace Palvo

#include "moc_DialogServiceUIViewModel.cpp"
