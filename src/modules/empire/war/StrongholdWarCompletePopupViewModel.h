#pragma once

#include "core/Promise.h"
#include "core/Ref.h"
#include "engine/views/ViewModel.h"

#include <QVariantList>

#include <exception>

namespace Palvo::inline Api::inline Poco {
struct EventDetails;
struct GeneratedLootCrateItem;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

class ErrorNotices;
class IEmpireCityService;
class ILootCrateItemProvider;
class Navigator;
class StrongholdWarDetailsEmpireEntryViewModel;

// How a war has ended, and the crate that each member takes home. It holds on to this war until the player
// goes. Whoever closes it looks at the war itself, and gets it again at the next visit.
class StrongholdWarCompletePopupViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(bool, IsActive, false)
    QUIET_PROPERTY(bool, HasPrize, false) // for the player: some have joined too late
    OWN_PROPERTY(bool, HasCollected, false)
    QUIET_PROPERTY(bool, IsPlayerEmpireWinner, false)
    QUIET_PROPERTY(bool, IsOpponentEmpireWinner, false)
    PROPERTY(Palvo::StrongholdWarDetailsEmpireEntryViewModel*, PlayerEmpireEntry)
    PROPERTY(Palvo::StrongholdWarDetailsEmpireEntryViewModel*, OpponentEmpireEntry)
public:
    struct Needs {
        ILootCrateItemProvider& Crates;
        IEmpireCityService& City;
        Palvo::Navigator& Navigator;
        ErrorNotices& Notices;
    };
    explicit StrongholdWarCompletePopupViewModel(const Needs& needs);

    void Reset();                             // the player comes to the war
    void Setup(const Ref<EventDetails>& war); // another one waits until this one is done with
    const Ref<EventDetails>& War() const { return _war; }
    void ReturnFromCrate();
    Q_INVOKABLE void OnCollectButtonPressed();
    Q_INVOKABLE void OnContinueButtonPressed();
    Q_INVOKABLE void OnExitButtonPressed();

private:
    Promise<Ref<GeneratedLootCrateItem>> Collect();

    const Needs _needs;
    Ref<EventDetails> _war;
    bool _isCollecting = false;
    bool _isClosed = false;      // by the player
    std::exception_ptr _refusal; // why there was no crate
};

} // namespace Palvo
