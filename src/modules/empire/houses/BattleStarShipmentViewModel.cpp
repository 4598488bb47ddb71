/*
 * Fills the page of the port with the stars gathered, the room for them and the members who gave
 * them. Setup fetches the members and then the shipment, shows it and hands it to the prize wheel.
 * After a spin the wheel can raise a newer shipment, which goes straight to Show. OnOpened and
 * OnClosed set the bounds of a visit, within which updates lead to a new Setup.
 */
#include "modules/empire/houses/BattleStarShipmentViewModel.h"

#include "api/records/empire/Empire.h"
#include "api/records/empire/ImperialCity.h"
#include "foundation/contracts/IDialogService.h"
#include "modules/empire/EmpireCitySignals.h"
#include "modules/empire/houses/PrizeWheelViewModel.h"
#include "screens/Navigator.h"
#include "stores/empire/IBattleStarShipmentProvider.h"
#include "stores/empire/IEmpireCityService.h"
#include "stores/empire/IEmpireServiceEntry.h"
#include "ui/Texts.h"

namespace Palvo {

BattleStarShipmentViewModel::BattleStarShipmentViewModel(const Needs& needs) : _needs(needs) {
    SetPrizeWheel(&needs.PrizeWheel);
    needs.PrizeWheel.OnShipmentChanged.Subscribe(this, &BattleStarShipmentViewModel::Show);
}

void BattleStarShipmentViewModel::OnOpened() {
    // Ends the subscriptions of an earlier opening, so that an update does not run Setup twice.
    _visit.Renew();
    _needs.Updated.Subscribe(&_visit, [this] { Setup(); });
    _needs.Shipments.Spins.WhenEnded(&_visit, [this] {
        if (!_needs.PrizeWheel.IsUntouched()) return; // it tells of the next ship itself
        // Closed before Setup, because a wheel that is active only keeps a new shipment for later.
        _needs.PrizeWheel.SetIsActive(false);         // the spin was that of an earlier visit
        Setup();
    });
    Setup();
}

void BattleStarShipmentViewModel::OnClosed() {
    _visit.Renew();
    _needs.PrizeWheel.SetIsActive(false);
}

void BattleStarShipmentViewModel::Setup() {
    // Members come first, since Show matches each contributor with them. The Catch between the two
    // steps lets the shipment load even if the empire cannot be fetched; _members then keeps what
    // it had.
    _loading->Run([this](Owner* latest) {
        return _needs.City.GetEmpire()
            .Then(latest,
                  [this](const Ref<IEmpireServiceEntry>& empire) { _members = empire->ActiveMembers(); })
            .Catch(latest, [](const std::exception&) {}) // then nobody's rank is known
            .Then(latest, [this] { return _needs.Shipments.GetCurrentBattleStarShipment(); })
            .Then(latest, [this](const Ref<BattleStarShipment>& shipment) {
                Show(shipment);
                // Done here and not in Show, which the wheel itself triggers in the middle of a
                // spin.
                _needs.PrizeWheel.Setup(shipment);
            });
    });
}

void BattleStarShipmentViewModel::Show(const Ref<BattleStarShipment>& shipment) {
    SetHasClaimableReward(shipment->HasClaimableReward);
    SetCurrentBattleStarCount(shipment->StarCount);
    SetMaxBattleStarCount(shipment->StarCapacity);
    // The cards are built anew each time, as rank and stars may both have changed.
    OwnedRows<EmpireMemberCardViewModel>::List cards;
    for (const EventParticipant& each : shipment->Contributors)
        cards.push_back(MakeOwned<EmpireMemberCardViewModel>(GiverOf(_members, each), _needs.Members));
    Contributors().Set(std::move(cards));
}

void BattleStarShipmentViewModel::OnBattleStarInfoButtonPressed() {
    GetTextOr(
        _needs.Texts, &_visit, "BattleStarShipments.Info",
        "When you fill your Empire Battle Stars, contributing members of the Empire will be able to spin a "
        "prize wheel.")
        .Then(&_visit,
              [this](const std::string& text) { _needs.Dialogs.DisplayAlert("", text, false, false); });
}

void BattleStarShipmentViewModel::OnClaimRewardButtonPressed() {
    // The wheel should have its shipment by now: one that arrives while it is open waits until it
    // closes.
    if (GetHasClaimableReward()) _needs.PrizeWheel.SetIsActive(true);
}

void BattleStarShipmentViewModel::OnCloseButtonPressed() { _needs.Navigator.Home(); }

} // namespace Palvo

#include "moc_BattleStarShipmentViewModel.cpp"
