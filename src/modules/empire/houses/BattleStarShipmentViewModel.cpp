#include "modules/empire/houses/BattleStarShipmentViewModel.h"

#include "api/records/empire/ImperialCity.h"
#include "core/Log.h"
#include "foundation/contracts/IDialogService.h"
#include "modules/empire/EmpireCitySignals.h"
#include "modules/empire/houses/PrizeWheelViewModel.h"
#include "screens/Navigator.h"
#include "stores/empire/IBattleStarShipmentProvider.h"
#include "ui/Texts.h"

namespace Palvo {

BattleStarShipmentViewModel::BattleStarShipmentViewModel(const Needs& needs) : _needs(needs) {
    SetPrizeWheel(&needs.PrizeWheel);
    needs.PrizeWheel.OnShipmentChanged.Subscribe(this, &BattleStarShipmentViewModel::Show);
}

void BattleStarShipmentViewModel::OnOpened() {
    _visit.Renew();
    _needs.Updated.Subscribe(&_visit, [this] { Setup(); });
    Setup();
}

void BattleStarShipmentViewModel::OnClosed() {
    _visit.Renew();
    _needs.PrizeWheel.SetIsActive(false);
}

void BattleStarShipmentViewModel::Setup() {
    _needs.Shipments.GetCurrentBattleStarShipment()
        .Then(&_visit,
              [this](const Ref<BattleStarShipment>& shipment) {
                  Show(shipment);
                  _needs.PrizeWheel.Setup(shipment);
              })
        .Catch(&_visit, [](const std::exception& error) {
            Log::Exception(error, "BattleStarShipViewModel.Setup failed to get current battle star shipment");
        });
}

void BattleStarShipmentViewModel::Show(const Ref<BattleStarShipment>& shipment) {
    SetHasClaimableReward(shipment->HasClaimableReward);
    SetCurrentBattleStarCount(shipment->StarCount);
    SetMaxBattleStarCount(shipment->StarCapacity);
    QVariantList contributors;
    for (const EventParticipant& each : shipment->Contributors)
        contributors.push_back(
            QVariantList{QString::fromStdString(each.Username), each.Avatar, each.TotalDonationAmount});
    SetContributors(contributors);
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
    if (GetHasClaimableReward()) _needs.PrizeWheel.SetIsActive(true);
}

void BattleStarShipmentViewModel::OnCloseButtonPressed() { _needs.Navigator.Home(); }

} // namespace Palvo

#include "moc_BattleStarShipmentViewModel.cpp"
