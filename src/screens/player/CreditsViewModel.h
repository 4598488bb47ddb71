#pragma once

#include "engine/views/ViewModel.h"
#include "ui/OwnedRows.h"

#include <QStringList>

namespace Palvo::inline Api::inline Poco {
struct Credit;
}

namespace Palvo {

class ICreditsProvider;
class Navigator;
class PromiseTimerRunner;

// Some of those who made the game. Their names appear one by one.
class CreditsEntryViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(QString, HeaderText)
    QUIET_PROPERTY(QStringList, CreditEntryNames)
public:
    CreditsEntryViewModel(const Credit& credit, PromiseTimerRunner& timers);

private:
    void AddNames(QStringList names, PromiseTimerRunner& timers);
};

class CreditsViewModel final : public ViewModel {
    Q_OBJECT
    OWNED_ROWS(CreditsEntryViewModel, CreditEntries)
public:
    CreditsViewModel(ICreditsProvider& credits, PromiseTimerRunner& timers, Navigator& navigator)
        : _credits(credits), _timers(timers), _navigator(navigator) {}

    void OnOpened();
    Q_INVOKABLE void OnExitButtonPressed();

private:
    ICreditsProvider& _credits;
    PromiseTimerRunner& _timers;
    Navigator& _navigator;
};

} // namespace Palvo
