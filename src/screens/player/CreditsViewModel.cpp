#include "screens/player/CreditsViewModel.h"

#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "foundation/contracts/ICreditsProvider.h"
#include "foundation/contracts/ServerInfo.h"
#include "screens/Navigator.h"

namespace Palvo {

CreditsEntryViewModel::CreditsEntryViewModel(const Credit& credit, PromiseTimerRunner& timers) {
    SetHeaderText(QString::fromStdString(credit.Header));
    QStringList names;
    for (const std::string& name : credit.Names) names << QString::fromStdString(name);
    AddNames(names, timers);
}

void CreditsEntryViewModel::AddNames(QStringList names, PromiseTimerRunner& timers) {
    if (names.isEmpty()) return;
    timers.Wait(this, 0.075f).Then(this, [this, names, &timers]() mutable {
        SetCreditEntryNames(GetCreditEntryNames() + QStringList(names.takeFirst()));
        AddNames(names, timers);
    });
}

void CreditsViewModel::OnOpened() {
    if (CreditEntries().Count()) return;
    _credits.GetAllCredits().Then(
        this,
        [this](const std::vector<Credit>& credits) {
            OwnedRows<CreditsEntryViewModel>::List entries;
            for (const Credit& credit : credits)
                entries.push_back(MakeOwned<CreditsEntryViewModel>(credit, _timers));
            CreditEntries().Set(std::move(entries));
        },
        [](const std::exception& error) { Log::Exception(error, "CreditsViewModel.SetupCreditText"); });
}

void CreditsViewModel::OnExitButtonPressed() { _navigator.Open("UserProfile"); }

} // namespace Palvo

#include "moc_CreditsViewModel.cpp"
