#pragma once

#include "core/Owned.h"
#include "ui/MainViewModel.h"
#include "ui/dialogs/CharacterTextViewModel.h"
#include "ui/dialogs/PopupTextViewModel.h"

namespace Palvo {

class PromiseTimerRunner;

// The root of the dialogs. Those that ask for it stand on a canvas of their own above the loading screen.
class DialogServiceUIViewModel final : public MainViewModel {
    Q_OBJECT
    PROPERTY(bool, AlertViewExiting, false) // an alert has closed, and the next one may not show yet
public:
    DialogServiceUIViewModel(Palvo::CharacterTextViewModel& characterTextViewModel,
                             PromiseTimerRunner& timers);

    Palvo::PopupTextViewModel& PopupTextViewModel() { return *_popupText; }
    Palvo::CharacterTextViewModel& CharacterTextViewModel() { return _characterText; }

    void ShowIn(Views& canvas, Views& aboveLoadingScreen);
    // Whether a view of it can still be seen, such as one that plays its exit.
    bool IsVisible(const ViewModel& dialog) const;

    void OnPropertyChanged(const std::string& propertyName) override;

protected:
    void Start() override;

private:
    void Show();

    const Owned<Palvo::PopupTextViewModel> _popupText = MakeOwned<Palvo::PopupTextViewModel>();
    Palvo::CharacterTextViewModel& _characterText;
    PromiseTimerRunner& _timers;
    bool _canUpdateActiveViews = true;
    QPointer<Views> _canvas, _aboveLoadingScreen;
};

} // namespace Palvo
