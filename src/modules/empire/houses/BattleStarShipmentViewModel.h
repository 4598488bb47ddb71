/*
 * Declares the page of the empire's port, with its numbers, its contributors and the prize wheel
 * it holds. Whoever shows the page calls OnOpened and OnClosed around each visit; in between, the
 * page keeps itself up to date.
 */
#pragma once

#include "core/Ref.h"
#include "engine/views/ViewModel.h"
#include "modules/empire/members/EmpireMemberRows.h"
#include "ui/LoadingViewModel.h"
#include "ui/OwnedRows.h"

namespace Palvo::inline Api::inline Poco {
struct BattleStarShipment;
}

namespace Palvo {

class IBattleStarShipmentProvider;
class IDialogService;
class IEmpireCityService;
class ITextProvider;
class Navigator;
class PrizeWheelViewModel;
struct EmpireStarShipmentUpdateCommandSignal;

// The empire's port: how many battle stars its members have gathered for the next ship, and who they were.
class BattleStarShipmentViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(bool, HasClaimableReward, false)
    QUIET_PROPERTY(int, CurrentBattleStarCount, 0)
    QUIET_PROPERTY(int, MaxBattleStarCount, 0)
    OWNED_ROWS(EmpireMemberCardViewModel, Contributors) // with the stars of each
    PROPERTY(Palvo::PrizeWheelViewModel*, PrizeWheel)
    LOADED_BY(_loading)
public:
    // Nothing but references, so all of these have to outlive the view model.
    struct Needs {
        IBattleStarShipmentProvider& Shipments;
        EmpireStarShipmentUpdateCommandSignal& Updated;
        PrizeWheelViewModel& PrizeWheel;
        IEmpireCityService& City;
        const EmpireMemberNeeds& Members;
        IDialogService& Dialogs;
        ITextProvider& Texts;
        Palvo::Navigator& Navigator;
    };
    explicit BattleStarShipmentViewModel(const Needs& needs);

    void OnOpened();
    void OnClosed();
    Q_INVOKABLE void OnBattleStarInfoButtonPressed();
    Q_INVOKABLE void OnClaimRewardButtonPressed();
    Q_INVOKABLE void OnCloseButtonPressed();

private:
    void Setup();
    void Show(const Ref<BattleStarShipment>& shipment);

    const Needs _needs;
    // Empty until the empire was fetched once. A later failure leaves the last list in place.
    std::vector<Ref<EmpireMember>> _members;
    // Renewed on opening and on closing, which ends the subscriptions of the visit before.
    Scope _visit;
};

} // namespace Palvo
