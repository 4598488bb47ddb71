#pragma once

#include "core/DateTime.h"
#include "core/Ref.h"
#include "engine/views/ViewModel.h"
#include "stores/Deadline.h"
#include "ui/LoadingViewModel.h"
#include "ui/OwnedRows.h"

#include <string>

namespace Palvo::inline Api::inline Poco {
struct ImperialVillageGiftsRetrieve;
}

namespace Palvo {

class EmpireCityStateSignal;
class ErrorNotices;
class IDialogService;
class IEmpireCityService;
class ITextProvider;
class IVillageService;

// A kind of gift, and how many of it the player takes.
class VaultItemViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(int, ItemType, 0)
    QUIET_PROPERTY(int, Count, 0)
    QUIET_PROPERTY(bool, IsRecap, false) // it is the player's already
public:
    Event<VaultItemViewModel&, int> OnChosen; // one more or one less
    Q_INVOKABLE void OnVaultItemPressed() { OnChosen.Raise(*this, 1); }
    Q_INVOKABLE void OnMinusButtonPressed() { OnChosen.Raise(*this, -1); }
};

// What the player has just taken.
class VaultRecapViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(bool, IsActive, false)
    QUIET_PROPERTY(QString, CollectedRecapText)
    ROWS(CollectedGifts)
public:
    Event<> OnDone;
    Q_INVOKABLE void OnDoneButtonPressed() { OnDone.Raise(); }
};

// The gifts that the empire's villages send. The player chooses among them, and takes them all at once.
class VaultViewModel final : public ViewModel {
    Q_OBJECT
    OWNED_ROWS(VaultItemViewModel, AvailableVaultItems)
    QUIET_PROPERTY(QString, YourEmpireControls)
    QUIET_PROPERTY(QString, ClaimButtonText)
    PROPERTY(Palvo::VaultRecapViewModel*, VaultRecapViewModel)
    QUIET_PROPERTY(int, ControlledVillageCount, 0)
    COMPUTED(QString, ControlledVillageCountStr)
    QUIET_PROPERTY(int, GiftsRemaining, 0)
    OWN_PROPERTY(int, GiftsSelectedCount, 0)
    COMPUTED(bool, HasSelectedGifts)
    PROPERTY(Palvo::DateTime, GiftsResetTime)
    COMPUTED(QString, NextGiftsIn)
    LOADED_BY(_loading)
    QUIET_PROPERTY(bool, IsSending, false)
public:
    struct Needs {
        IVillageService& Villages;
        IEmpireCityService& City;
        EmpireCityStateSignal& State;
        ITextProvider& Texts;
        IDialogService& Dialogs;
        ErrorNotices& Notices;
        PromiseTimerRunner& Timers;
    };
    explicit VaultViewModel(const Needs& needs);

    void OnOpened();
    void OnClosed();
    void OnPropertyChanged(const std::string& propertyName) override;
    Q_INVOKABLE void OnClaimGiftsButtonPressed();
    Q_INVOKABLE void OnExitButtonPressed();

private:
    void Setup();
    void Show(const ImperialVillageGiftsRetrieve& gifts);
    void Choose(VaultItemViewModel& row, int change);
    void ShowRecap();

    const Needs _needs;
    const Owned<Palvo::VaultRecapViewModel> _recap;
    std::string _empireId;                         // whose gifts these are
    std::string _nextGiftsIn, _village, _villages; // the words around the figures
    Deadline _nextGifts{_needs.Timers};
    Scope _visit;
};

} // namespace Palvo
