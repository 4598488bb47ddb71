#pragma once

#include "api/records/empire/EmpireEvents.h"
#include "core/Owned.h"
#include "engine/views/ViewModel.h"
#include "screens/trade/TradeBonusViewModel.h"

#include <QVariantList>

namespace Palvo {

class IEmpireService;
class IEmpireServiceEntry;
class IEventsProvider;
class ITextProvider;

// The chest of one tier of a donation event. Each member takes one of its three prizes home.
class EmpireChestDetailsPopupViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(bool, IsActive, false)
    QUIET_PROPERTY(int, Tier, 0)
    QUIET_PROPERTY(QString, DetailsText)
    QUIET_PROPERTY(QVariantList, Prizes) // of each its kind and how many
    QUIET_PROPERTY(int, SelectedSlot, 0) // from 1 on
    QUIET_PROPERTY(bool, CanClaim, false)
    QUIET_PROPERTY(bool, IsSending, false)
    PROPERTY(Palvo::TradeBonusViewModel*, Prize) // the one that was taken
public:
    struct Needs {
        IEmpireService& Empires;
        IEventsProvider& Events;
        ITextProvider& Texts;
        ErrorNotices& Notices;
        TradeBonusViewModel::Needs Prize;
    };
    explicit EmpireChestDetailsPopupViewModel(const Needs& needs);

    Event<> OnClaimed;
    // Whoever looks at a chest that is still to be filled needs no empire.
    void Setup(const EventDetails& event, uint32_t tier, const Ref<IEmpireServiceEntry>& giver = nullptr);
    Q_INVOKABLE void SelectPrize(int slot);
    Q_INVOKABLE void OnClaimButtonPressed();
    Q_INVOKABLE void OnCloseButtonPressed() { SetIsActive(false); }

private:
    struct Choice {
        std::string EventId;
        QVariantList Prize; // its kind, and how many
    };
    void Take(const ClaimEventPrize& claimed, const Choice& choice);

    const Needs _needs;
    Owned<TradeBonusViewModel> _prize;
    Ref<IEmpireServiceEntry> _giver; // or none
    std::string _eventId;
    std::vector<uint32_t> _prizeIds;
};

} // namespace Palvo
