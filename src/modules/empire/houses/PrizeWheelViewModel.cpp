/*
 * Runs the prize wheel of a shipment, whose prize is settled before the wheel turns. A press asks
 * for the first spin or, after that, for a bonus spin behind an ad; Begin then counts the spin and
 * finds the slot of the prize, and Turn moves the wheel there frame by frame. The scope _spin
 * covers both the wait and the turning, and closing the wheel ends it. A shipment that arrives
 * while the wheel is open waits in _next until it closes.
 */
#include "modules/empire/houses/PrizeWheelViewModel.h"

#include "api/records/shop/Ads.h"
#include "core/Errors.h"
#include "core/Frames.h"
#include "core/Log.h"
#include "screens/Navigator.h"
#include "screens/shop/ReadyAd.h"
#include "stores/PaidCommand.h"
#include "stores/empire/IBattleStarShipmentProvider.h"
#include "stores/inventory/IPlayerInventory.h"
#include "ui/contracts/ISoundProvider.h"
#include "ui/contracts/ISoundService.h"

#include <algorithm>
#include <cmath>

namespace Palvo {
namespace {

constexpr int Slots = 8;
// Eight slots of 45 degrees each.
constexpr double SlotWidth = 360.0 / Slots;

} // namespace

PrizeWheelViewModel::PrizeWheelViewModel(const Needs& needs)
    : AdOfferViewModel(needs.AdVerification, needs.Notices), _needs(needs) {
    // Passes the unchanged _isBusy only to have CanSpin worked out again, which also depends on
    // Spins.
    needs.Shipments.Spins.OnChanged.Subscribe(this, [this] { SetIsBusy(_isBusy); });
}

// The player may have spun it on an earlier visit.
void PrizeWheelViewModel::SetIsBusy(bool isBusy) {
    _isBusy = isBusy;
    SetCanSpin(!isBusy && !_needs.Shipments.Spins.HasAny());
}

void PrizeWheelViewModel::SetIsActive(const bool& value) {
    if (value == _valueIsActive) return;
    _valueIsActive = value;
    OnPropertyChanged("IsActive");
    // The sounds are fetched at the first opening and kept. Until they arrive the wheel turns in
    // silence.
    if (value && !_sounds)
        _needs.Sounds.SoundsEffects().Then(this,
                                           [this](const Ref<SoundsEffects>& sounds) { _sounds = sounds; });
    if (!value) EndSpin();
}

// Whoever is led away from a wheel that turns, or is about to, has the prize all the same.
void PrizeWheelViewModel::EndSpin() {
    // Stops a running Turn and drops an answer still awaited here. Busy and prize flags have to be
    // reset by hand, as Turn no longer reaches its end.
    _spin.Renew();
    SetIsBusy(false);
    SetIsPrizeShown(false);
    // IsActive is already false at this point, so Setup takes the shipment instead of putting it
    // back into _next.
    if (_next) Setup(std::exchange(_next, nullptr));
}

void PrizeWheelViewModel::Setup(const Ref<BattleStarShipment>& shipment) {
    if (GetIsActive()) {
        _next = shipment;
        return;
    }
    _shipment = shipment;
    // With no spin counted, the next press is a first spin, whatever _transactionId still holds.
    // One spin is allowed until the answer tells the real number.
    _spins = 0;
    _mostSpins = 1;
    SetSpinsLeft(1);
    SetRequiresAd(false);
    QVariantList prizes;
    // Always fills eight slots: six prizes leave two default entries, and a ninth prize is not
    // shown.
    for (size_t i = 0; i < Slots; ++i) {
        const PrizeWheelItem prize =
            i < shipment->PrizeWheel.size() ? shipment->PrizeWheel[i] : PrizeWheelItem();
        prizes.push_back(QVariantList{int(prize.ItemType()), prize.ItemCount()});
    }
    SetPrizes(prizes);
    LookForAd();
}

void PrizeWheelViewModel::OnSpinButtonPressed() {
    if (!GetCanSpin() || GetIsPrizeShown()) return;
    // A bonus needs a first spin that was answered with a transaction id.
    const bool isBonus = _spins > 0 && !_transactionId.empty();
    if (isBonus && IsAdExpected()) return;
    if (_spins >= _mostSpins)
        return _needs.Notices.Show("ErrorTypeEnum.5623", "You have exceeded the maximum number of spins.",
                                   2.5f);
    SetIsBusy(true);
    const auto prize = isBonus ? AskForBonus() : Ask();
    _needs.Navigator.KeepForPrize(prize);
    // Bound to _spin, while the requests themselves are bound to this: if the wheel is closed
    // meanwhile they still run, but nothing turns.
    prize
        .Then(&_spin, [this, isBonus](
                          const Ref<PrizeWheelTransaction>& transaction) { Begin(*transaction, isBonus); })
        .Catch(&_spin, [this](const std::exception_ptr& error) {
            // Only logged here, since Ask and AskForBonus show their own notices.
            Log::Exception(error, "The prize wheel does not turn");
            SetIsBusy(false);
        });
}

Promise<Ref<PrizeWheelTransaction>> PrizeWheelViewModel::Ask() {
    return _needs.Shipments.CollectBattleStarShipmentReward().Catch(
        this, [this](const std::exception_ptr& error) {
            // Tells the player and rejects again, so that the wheel does not begin to turn.
            _needs.Notices.ShowReason(error, "An error has occurred while attempting to collect the reward.",
                                      2.5f);
            return Promise<Ref<PrizeWheelTransaction>>::Rejected(error);
        });
}

// The spin is known beforehand, and happens once the ad was watched to its end.
Promise<Ref<PrizeWheelTransaction>> PrizeWheelViewModel::AskForBonus() {
    return FindReadyAd(_needs.Ads, _needs.Notices, this).Then(this, [this] {
        return _needs.Shipments.GetBonus(_transactionId)
            .Then(this,
                  [this, here = _needs.Ads.Here()](const Ref<AdInstance>& ad) {
                      return _needs.Ads.ShowAd(ad->AdInstanceId, here).Then(this, [ad] {
                          return ad->PrizeWheelTransaction;
                      });
                  })
            .Catch(this, [this](const std::exception& error) -> Promise<Ref<PrizeWheelTransaction>> {
                // An ad that the player closed gets no notice. In each case another ad is looked
                // for, and the error goes on so that the wheel becomes free. An error from
                // FindReadyAd itself does not pass through here.
                if (!dynamic_cast<const AdClosedException*>(&error))
                    _needs.Notices.Show("AdFailed", "Failed to show ad.");
                LookForAd();
                throw;
            });
    });
}

void PrizeWheelViewModel::Begin(const PrizeWheelTransaction& transaction, bool isBonus) {
    // A bonus spin is counted here, while the first takes its numbers from the answer. With 3
    // spins at most and 1 used, 2 are left, and 1 after a bonus. The lower bound of 1 makes sure
    // that a first spin counts as used.
    if (isBonus) {
        ++_spins;
        LookForAd();
    } else {
        _spins = std::max(1, transaction.CurrentSpinCount);
        _mostSpins = transaction.MaxSpinAmount;
        _transactionId = transaction.TransactionId;
    }
    SetSpinsLeft(std::max(0, _mostSpins - _spins));
    SetRequiresAd(true);
    // Listeners already see the new shipment, while _shipment stays the one whose prizes are on
    // the wheel.
    if (transaction.CurrentShipment) OnShipmentChanged.Raise(transaction.CurrentShipment);

    const std::vector<PrizeWheelItem>& prizes = _shipment->PrizeWheel;
    const auto prize = std::ranges::find(prizes, transaction.SelectedPrizeId, &PrizeWheelItem::PrizeId);
    const int slot = int(prize - prizes.begin());
    // A prize beyond the eighth is in the list but has no slot to stop at, so it is treated like
    // one that was not found.
    if (prize == prizes.end() || slot >= Slots) {
        SetIsBusy(false);
        // The answer was lost, and there was no room for the prize.
        if (transaction.TransactionId.empty()) return SetIsActive(false);
        // It is the player's all the same: the bag has it.
        Log::Exception("The prize " + std::to_string(transaction.SelectedPrizeId) + " is not on the wheel",
                       "PrizeWheelViewModel.Spin()");
        _needs.Notices.Show("Your prize lies in your bag!");
        _needs.Inventory.Setup().Catch(this, [](const std::exception&) {});
        return;
    }
    SetPrizeType(int(prize->ItemType()));
    SetPrizeCount(prize->ItemCount());
    // Run under _spin, so that EndSpin can stop it.
    _needs.Frames.Run(&_spin, Turn(Draw(4, 7), slot));
}

// It takes a second for each round, and ends exactly at the slot.
Routine PrizeWheelViewModel::Turn(int rounds, int slot) {
    // Full turns are taken off the old angle first. From 765 degrees, start is 45; four rounds to
    // slot 2 make a way of 1440 + 90 - 45 = 1485, which ends at 1530, four turns and 90 degrees.
    const double start = std::fmod(GetAngle(), 360), way = rounds * 360 + slot * SlotWidth - start;
    const int steepness = Draw(3, 5);
    double nextWhirr = 0;
    for (double elapsed = 0; elapsed < rounds; elapsed += _needs.Frames.DeltaTime()) {
        const double before = GetAngle();
        // Fast at first and slow at the end: with a steepness of 3, half the time covers 1 - 0.5^3
        // = 0.875 of the way.
        SetAngle(start + way * (1 - std::pow(1 - elapsed / rounds, steepness)));
        if (elapsed > 0) Click(before, GetAngle());
        // Comes by chance, but at least two seconds after the one before.
        if (elapsed >= nextWhirr && Draw(0, 59) == 0) {
            nextWhirr = elapsed + 2;
            Play(&SoundsEffects::PrizeWheelSpinSound);
        }
        co_await NextFrame{};
    }
    // The last frame of the loop lies short of the end, so the exact angle is set here.
    SetAngle(start + way);
    // Set before the wheel is freed, so that no new spin can start ahead of the claim.
    SetIsPrizeShown(true);
    SetIsBusy(false);
    _needs.Inventory.Setup().Catch(this, [](const std::exception&) {});
}

// One sound for each border that passes the pointer, and a higher one for each middle.
void PrizeWheelViewModel::Click(double before, double now) {
    if (!_sounds) return;
    const auto passed = [&](double offset) {
        // Tells whether a mark was crossed since the last frame. Slots are centered on multiples
        // of 45, so borders lie at 22.5: from 20 to 25 degrees the floor goes from -1 to 0, and a
        // click sounds.
        return std::floor((before - offset) / SlotWidth) < std::floor((now - offset) / SlotWidth);
    };
    const auto play = [this](const std::vector<Ref<AudioClip>>& clips) {
        const Ref<AudioClip> clip = clips.empty() ? nullptr : clips[size_t(Draw(0, int(clips.size()) - 1))];
        if (clip) _needs.SoundService.PlayEffect(clip, 0.1f);
    };
    if (passed(SlotWidth / 2)) play(_sounds->PrizeWheelClickSounds);
    if (passed(0)) play(_sounds->PrizeWheelHighClickSounds);
}

void PrizeWheelViewModel::Play(Ref<AudioClip> SoundsEffects::*clip) {
    if (_sounds && (*_sounds).*clip) _needs.SoundService.PlayEffect((*_sounds).*clip, 0.1f);
}

void PrizeWheelViewModel::OnClaimButtonPressed() {
    SetIsPrizeShown(false);
    // With spins left the wheel stays open for the next one. Otherwise closing it also lets a
    // waiting shipment in.
    if (GetSpinsLeft() == 0) SetIsActive(false);
}

// The prize of a wheel that turns is shown first.
void PrizeWheelViewModel::OnCloseButtonPressed() {
    if (!_isBusy) SetIsActive(false);
}

} // namespace Palvo

#include "moc_PrizeWheelViewModel.cpp"
