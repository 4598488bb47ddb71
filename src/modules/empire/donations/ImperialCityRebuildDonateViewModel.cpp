/*
 * Holds the amount of one item that the player is about to give, and sends it with or without the
 * bonus of an ad. Presses of plus and minus only change a counter, which Tick turns into an amount
 * within the limits. Both ways of giving end in DonateToImperialBuilding, which shows the gift at
 * once through ShowGift and takes it back if the call fails. Item, limits and held count have to
 * be set before the amount, which is measured against them.
 */
#include "modules/empire/donations/ImperialCityRebuildDonateViewModel.h"

#include "api/records/empire/ImperialCity.h"
#include "api/records/shop/Ads.h"
#include "core/Log.h"
#include "screens/shop/ReadyAd.h"
#include "screens/trade/TradeAmountViewModel.h"
#include "stores/PaidCommand.h"
#include "stores/empire/IImperialBuildingService.h"
#include "stores/inventory/IPlayerInventory.h"

#include <algorithm>
#include <cmath>

namespace Palvo {

ImperialCityRebuildDonateViewModel::ImperialCityRebuildDonateViewModel(const Needs& needs)
    : AdOfferViewModel(needs.AdVerification, needs.Notices), _needs(needs) {
    needs.Buildings.Gifts.OnChanged.Subscribe(this, &ImperialCityRebuildDonateViewModel::ShowWhetherItIsSent);
}

// A gift is known by building and item together, so a gift of one item on its way does not block
// another item. The answer is taken anew when Gifts changes or when either type changes here.
void ImperialCityRebuildDonateViewModel::ShowWhetherItIsSent() {
    SetIsSending(_needs.Buildings.Gifts.Has(IImperialBuildingService::NameOfGift(
        ImperialBuildingTypeEnum(GetImperialBuildingType()), ItemTypeEnum(GetItemType()))));
}

void ImperialCityRebuildDonateViewModel::OnPropertyChanged(const std::string& propertyName) {
    AdOfferViewModel::OnPropertyChanged(propertyName);
    if (propertyName == "ItemType" || propertyName == "ImperialBuildingType") ShowWhetherItIsSent();
    // This goes through the override and not the base, so that the two checks below also run for
    // the derived amount. One change of PlayerDonationAmount thereby announces the amount with the
    // ad, what arrives of it, and the state of the ad button.
    if (propertyName == "PlayerDonationAmount") OnPropertyChanged("PlayerDonationAmountWithAdWatch");
    if (propertyName == "PlayerDonationAmountWithAdWatch")
        AdOfferViewModel::OnPropertyChanged("ArrivingWithAdWatch");
    if (propertyName == "PlayerDonationAmountWithAdWatch" || propertyName == "AdNotFound" ||
        propertyName == "IsSending")
        AdOfferViewModel::OnPropertyChanged("GrayAdButton");
}

void ImperialCityRebuildDonateViewModel::SetIsActive(const bool& isActive) {
    if (_valueIsActive == isActive) return;
    _valueIsActive = isActive;
    // Presses that no Tick has taken up yet are dropped, or they would alter the amount of the
    // next opening.
    _amountToAddToDonation = 0;
    OnPropertyChanged("IsActive");
    if (isActive) LookForAd();
}

// The bonus

void ImperialCityRebuildDonateViewModel::SetupAdWatchBonus() {
    // Until the first answer comes, _bonus is 0, so the ad adds nothing and its button stays gray.
    _needs.Ads.GetAdBonusTypeStats(AdTypeEnum::BoostImperialBuildingDonation)
        .Then(this,
              [this](const AdBonusTypeStats& stats) {
                  _bonus = float(stats.BonusValue);
                  _operator = stats.BonusOperator;
                  OnPropertyChanged("DonationAdBuff");
                  OnPropertyChanged("PlayerDonationAmountWithAdWatch");
              })
        .Catch(this, [](const std::exception&) {}); // the last one stays
}

// A multiplier of 0.5 on an amount of 5 adds floor(2.5) = 2 and gives 7. With the other operators
// the bonus is a fixed number: 3 on 5 gives 8.
int ImperialCityRebuildDonateViewModel::GetPlayerDonationAmountWithAdWatch() const {
    const int amount = GetPlayerDonationAmount();
    return amount + (_operator == BuffOperatorEnum::Multiplier ? int(std::floor(_bonus * float(amount)))
                                                               : int(_bonus));
}

QString ImperialCityRebuildDonateViewModel::GetDonationAdBuff() const {
    const bool isShare = _operator == BuffOperatorEnum::Multiplier;
    // A share of 0.5 reads "+50%", a fixed bonus of 3 reads "+3".
    return "+" + QString::number(isShare ? _bonus * 100 : _bonus, 'g', 7) + (isShare ? "%" : "");
}

int ImperialCityRebuildDonateViewModel::GetArrivingWithAdWatch() const {
    return std::min(GetPlayerDonationAmountWithAdWatch(), Missing());
}

// Compares after the cut to what is missing. With 8 chosen, 12 with the ad and 10 missing, 10
// arrive and the ad is worth it; with 8 missing it would add nothing.
bool ImperialCityRebuildDonateViewModel::DoesAdAdd() const {
    return GetPlayerDonationAmount() > 0 && GetArrivingWithAdWatch() > GetPlayerDonationAmount();
}

bool ImperialCityRebuildDonateViewModel::GetGrayAdButton() const {
    return GetAdNotFound() || GetIsSending() || !DoesAdAdd();
}

// The amount

int ImperialCityRebuildDonateViewModel::Missing() const {
    // Never below 0, even if more was given than needed, so the upper bound of the clamp in Tick
    // does not fall under its lower one.
    return std::max(0, GetMaxDonationAmount() - GetCurrentBuildingDonationAmount());
}

void ImperialCityRebuildDonateViewModel::SetupPlayerItemInventoryCount() {
    SetPlayerItemCountInInventory(TradeAmountViewModel::OwnedOf(ItemTypeEnum(GetItemType()), _needs.Armory));
}

void ImperialCityRebuildDonateViewModel::Tick() {
    if (_amountToAddToDonation == 0) return;
    // All presses since the last Tick count as one step, and the exchange empties the counter for
    // the next.
    const int wanted = GetPlayerDonationAmount() + std::exchange(_amountToAddToDonation, 0);
    const int held = GetPlayerItemCountInInventory();
    const int missing = Missing();
    // With 9 chosen, three presses, 20 held and 10 missing, 12 are wanted: the notice appears and
    // the amount becomes 10. If the bag is what sets the limit, the amount stops there without a
    // notice.
    if (wanted >= missing && wanted <= held) TellThatMost();
    SetPlayerDonationAmount(std::clamp(wanted, 0, std::min(held, missing)));
}

void ImperialCityRebuildDonateViewModel::TellThatMost() {
    _needs.Notices.Show("RebuildDonationMost", "Cannot add more resources than what is required to rebuild!");
}

// The gift

Promise<Ref<ImperialBuildingDonation>>
ImperialCityRebuildDonateViewModel::DonateToImperialBuilding(bool watchAd) {
    const auto item = ItemTypeEnum(GetItemType());
    // The amount with the bonus is only for show. The call below sends the plain amount and the
    // flag watchAd.
    const int amount = watchAd ? GetPlayerDonationAmountWithAdWatch() : GetPlayerDonationAmount();
    const std::function<void()> takeBack = ShowGift ? ShowGift(item, amount) : [] {};
    return _needs.Buildings
        .DonateToImperialBuilding(ImperialBuildingTypeEnum(GetImperialBuildingType()), item,
                                  GetPlayerDonationAmount(), watchAd)
        .Finally(this, [this] { SetupPlayerItemInventoryCount(); }) // the panel may be open again
        .Catch(this, [this, takeBack](const std::exception_ptr& error) {
            // The shown gift is undone before the reason appears. Rejecting again keeps the
            // callers' next steps, such as showing an ad, from running.
            takeBack();
            _needs.Notices.ShowReason(error);
            return Promise<Ref<ImperialBuildingDonation>>::Rejected(error);
        });
}

void ImperialCityRebuildDonateViewModel::OnDonateButtonPressed() {
    if (GetPlayerDonationAmount() < 1 || GetIsSending()) return;
    // Closing leaves the chosen amount as it is, so the call below can still read it.
    SetIsActive(false);
    DonateToImperialBuilding(false).Then(
        this, [] {}, [](const std::exception&) {}); // the player has been told
}

void ImperialCityRebuildDonateViewModel::OnWatchAdButtonPressed() {
    if (IsAdExpected() || GetIsSending()) return;
    // Checked before DoesAdAdd, which is false in this case too and would end the press without a
    // word.
    if (GetPlayerDonationAmount() == Missing()) return TellThatMost();
    if (!DoesAdAdd()) return;
    FindReadyAd(_needs.Ads, _needs.Notices, this)
        .Then(this,
              [this] {
                  // Looking for an ad takes time, so the state is checked again. This exception
                  // skips the gift and the ad and ends in the handler for UserCanceledException,
                  // without raising OnBoosted.
                  if (GetIsSending()) throw UserCanceledException(); // it was tapped twice
                  SetIsActive(false);
                  return DonateToImperialBuilding(true);
              })
        .Then(this,
              [this, here = _needs.Ads.Here()](const Ref<ImperialBuildingDonation>& donation) {
                  // Without an ad instance there is nothing to show, and the chain goes on as
                  // after a watched ad.
                  return donation->AdInstanceId.empty() ? Promise<>::Resolved()
                                                        : _needs.Ads.ShowAd(donation->AdInstanceId, here);
              })
        .Catch(this, [](const AdNotWatchedException&) {}) // the gift alone counts
        .Then(this, [this] { OnBoosted.Raise(); })
        .Catch(this, [](const UserCanceledException&) {})
        .Catch(this, [this](const std::exception_ptr& error) {
            // A refusal is not logged. The bag is read again and OnBoosted raised after either
            // kind of failure, so that listeners fetch the current state.
            if (!RefusalIn(error))
                Log::Exception(error, "ImperialCityRebuildDonateViewModel.OnWatchAdButtonPressed Failed!");
            _needs.Inventory.Setup().Catch(this, [](const std::exception&) {});
            OnBoosted.Raise();
        });
}

} // namespace Palvo

#include "moc_ImperialCityRebuildDonateViewModel.cpp"
