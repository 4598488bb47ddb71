#include "modules/base/screens/great_hall/TownHallViewModel.h"

#include "api/records/inventory/Resource.h"
#include "core/ITime.h"
#include "core/Log.h"
#include "foundation/PalvoTime.h"
#include "foundation/TimeExtensions.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/screens/great_hall/CitizenCollectionViewModel.h"
#include "modules/base/screens/great_hall/GreatHallAlertViewModel.h"
#include "modules/base/screens/great_hall/TaxBoostAd.h"
#include "stores/Lists.h"
#include "stores/base/IGreatHallProvider.h"
#include "stores/inventory/IPlayerInventory.h"
#include "stores/shop/IAdProvider.h"
#include "ui/ErrorNotices.h"
#include "ui/TutorialArrow.h"
#include "ui/contracts/ICountLerpController.h"
#include "ui/contracts/ISoundProvider.h"
#include "ui/contracts/ISoundService.h"

#include <algorithm>
#include <cmath>

namespace Palvo {
namespace {

constexpr int LeastTaxes = 5; // that are worth collecting
const TimeSpan LongestBoost = TimeSpan::FromHours(4);

} // namespace

TownHallViewModel::TownHallViewModel(const Needs& needs)
    : _needs(needs), _claimArrow(MakeTutorialArrow(needs.AlertIcons)) {
    SetClaimCitizenButtonAlertIcon(_claimArrow.get());
    IGreatHallProvider& hall = needs.GreatHall;
    const auto read = [this](auto) { ReadGreatHall(); };
    hall.OnGreatHallLevelChanged.Subscribe(this, read);
    hall.OnCitizenTaxRateChanged.Subscribe(this, read);
    hall.OnTaxReserveChanged.Subscribe(this, read);
    for (Event<DateTime>* changed : {&hall.OnNextCitizenStartAtChanged, &hall.OnNextCitizenAvailableAtChanged,
                                     &hall.OnLastTaxCollectionChanged, &hall.OnTaxBoostStartedAtChanged,
                                     &hall.OnNextTaxBoostAvailableAtChanged})
        changed->Subscribe(this, read);
    ReadGreatHall();
    needs.Ads.Boosts.Show(this, [this](bool isWatching) { SetIsWatchingAd(isWatching); });
    needs.Inventory.OnResourceItemsChanged.Subscribe(this, &TownHallViewModel::OnResourcesChanged);
    needs.Inventory.GetResourceItems().Then(
        this, [this](const std::vector<Resource>& resources) { OnResourcesChanged(resources); });
}

void TownHallViewModel::ReadGreatHall() {
    _reading.Renew();
    const auto read = [this](const auto& value, auto& kept) {
        value.Then(&_reading, [&kept](const auto& now) { kept = now; });
    };
    IGreatHallProvider& hall = _needs.GreatHall;
    read(hall.GetNextCitizenStartAt(), _nextCitizenStartAt);
    read(hall.GetNextCitizenAvailableAt(), _nextCitizenAvailableAt);
    read(hall.GetTaxLastCollectedAt(), _lastTaxCalculated);
    read(hall.GetTaxReserve(), _taxReserve);
    read(hall.GetTaxMaxDuration(), _taxMaxDuration);
    read(hall.GetTaxBoostMultiplier(), _taxMultiplier);
    read(hall.GetTaxBoostStartedAt(), _taxBoostStartedAt);
    read(hall.GetNextTaxBoostAvailableAt(), _nextTaxBoostAvailableAt);
    hall.GetCitizenTaxRate().Then(&_reading, [this](uint32_t rate) { SetCitizenTaxRate(int(rate)); });
    hall.GetGreatHallLevel().Then(&_reading, [this](uint32_t level) {
        SetGreatHallLevel(int(level));
        Refresh();
    });
}

void TownHallViewModel::OnResourcesChanged(const std::vector<Resource>& resources) {
    const Resource* citizens = FindBy(resources, &Resource::ResourceType, ResourceItemTypeEnum::Citizen);
    SetCitizenCount(citizens ? citizens->ResourceValue : 0);
    SetCitizenMax(citizens ? citizens->ResourceMaxCapacity : 0);
    if (const Resource* gold = FindBy(resources, &Resource::ResourceType, ResourceItemTypeEnum::Gold))
        _roomForGold = gold->ResourceMaxCapacity - gold->ResourceValue;
    Refresh();
}

void TownHallViewModel::OnOpened(std::string_view previous) {
    if (previous != "GreatHallAlert")
        _exit = previous == "EditingBase" ? BaseViewState::EditingBase : BaseViewState::PlayerBaseView;
}

void TownHallViewModel::OnExitButtonPressed() { _needs.StateSignal.Fire(_exit); }

// What the time changes

void TownHallViewModel::Tick() {
    if (_secondsCounter >= 1) {
        _secondsCounter -= 1;
        Refresh();
    }
    _secondsCounter += _needs.Time.DeltaTime();
}

void TownHallViewModel::Refresh() {
    _needs.Alert.SetNeedsHouse(GetCitizenCount() >= GetCitizenMax());
    _needs.Alert.SetTimeUntilNextCitizenText(TimeLeftText());
    _needs.Alert.SetTaxBoostTimeLeftText(GetTaxBoostTimeLeftText());
    UpdateTaxes();
    for (const char* name : {"CanGenerateCitizens", "CanPressClaimCitizen", "TimeUntilNextCitizenText",
                             "TimeUntilNextCitizenPercentage", "CurrentTaxRate", "TaxMax", "TaxesBoosted",
                             "TaxBoostTimeLeftText"})
        OnPropertyChanged(name);
}

// Citizens

bool TownHallViewModel::GetCanGenerateCitizens() const {
    return GetCitizenCount() < GetCitizenMax() && _nextCitizenAvailableAt != DateTime::MaxValue();
}
bool TownHallViewModel::GetCanPressClaimCitizen() const {
    return GetCanGenerateCitizens() && !_needs.Collection.IsClaiming();
}
bool TownHallViewModel::IsCitizenWaiting() const { return _nextCitizenAvailableAt < PalvoTime::UtcNow(); }

QString TownHallViewModel::GetTimeUntilNextCitizenText() const {
    return GetCanGenerateCitizens() ? TimeLeftText() : "STOPPED!";
}
QString TownHallViewModel::TimeLeftText() const {
    return IsCitizenWaiting()
               ? "CLAIM!"
               : QString::fromStdString(DateTimeExtensions::ToCountdownText(_nextCitizenAvailableAt));
}

float TownHallViewModel::GetTimeUntilNextCitizenPercentage() const {
    if (!GetCanGenerateCitizens()) return 0;
    const double whole = (_nextCitizenAvailableAt - _nextCitizenStartAt).TotalSeconds();
    if (IsCitizenWaiting() || whole <= 0) return 100;
    return float(100 * (PalvoTime::UtcNow() - _nextCitizenStartAt).TotalSeconds() / whole);
}

void TownHallViewModel::OnClaimCitizenButtonPressed() {
    if (!GetCanGenerateCitizens() || !IsCitizenWaiting()) return ShowAlert(false);
    if (_needs.Collection.IsClaiming()) return;
    const Promise<> claim = _needs.Collection.Claim();
    OnPropertyChanged("CanPressClaimCitizen");
    claim
        .Catch(this, [](const std::exception&) {}) // the player has been told
        .Then(this, [this] { Refresh(); });
}

void TownHallViewModel::ShowAlert(bool justWatchedAd) {
    _needs.Alert.SetJustWatchedAd(justWatchedAd);
    _needs.StateSignal.Fire(BaseViewState::GreatHallAlert);
}

// Taxes

int TownHallViewModel::GetCurrentTaxRate() const {
    return GetCitizenTaxRate() * (GetTaxesBoosted() ? int(_taxMultiplier) : 1);
}
int TownHallViewModel::GetTaxMax() const { return int(_taxMaxDuration * float(GetCitizenTaxRate())); }
int TownHallViewModel::GetTaxAmount() const { return std::min(_shownTaxes, GetTaxMax()); }
bool TownHallViewModel::GetIsTaxMaxed() const { return GetTaxAmount() >= GetTaxMax(); }

// The hours of a boost count more than once, also when it is over.
void TownHallViewModel::UpdateTaxes() {
    if (_lastTaxCalculated == DateTime()) return;
    const DateTime now = PalvoTime::UtcNow();
    const auto hoursUntil = [this](DateTime end) {
        return std::max(0.0, (end - _lastTaxCalculated).TotalHours());
    };
    const double more = std::max(double(_taxMultiplier) - 1, 0.0); // it may be gone with the boost
    const double hours = hoursUntil(now) + more * hoursUntil(std::min(now, TaxBoostEndsAt()));
    const double taxes = _taxReserve + std::trunc(hours * GetCitizenTaxRate());
    CountTaxesTo(int(std::clamp<double>(taxes, 0, GetTaxMax())));
    SetCanCollectTax(_roomForGold > 0 && _taxes >= LeastTaxes);
}

void TownHallViewModel::CountTaxesTo(int taxes) {
    if (taxes == _taxes) return;
    _taxes = taxes;
    _counting.Renew();
    const float seconds = std::min(float(std::abs(_shownTaxes - taxes)) * 0.0008f + 0.1f, 0.5f);
    _needs.CountLerp.CountTo(
        &_counting,
        [this](int32_t shown) {
            _shownTaxes = shown;
            for (const char* name : {"TaxAmount", "IsTaxMaxed"}) OnPropertyChanged(name);
        },
        _shownTaxes, taxes, seconds);
}

// The page shows at once what does not fit into the store; if the server refuses, all is there again.
void TownHallViewModel::OnCollectButtonPressed() {
    if (std::exchange(_isCollecting, true)) return;
    PlayCollectSound();
    const DateTime calculatedAt = _lastTaxCalculated;
    const int32_t reserve = _taxReserve;
    _taxReserve = std::max(_taxes - _roomForGold, 0);
    _lastTaxCalculated = PalvoTime::UtcNow();
    UpdateTaxes();
    _needs.GreatHall.CollectTax()
        .Catch(this,
               [this, calculatedAt, reserve](const std::exception_ptr& error) {
                   Log::Exception(error, "TownHallViewModel.OnCollectButtonPressed");
                   _lastTaxCalculated = calculatedAt;
                   _taxReserve = reserve;
                   UpdateTaxes();
                   _needs.Notices.ShowWhyNothingCame(error);
               })
        .Then(this, [this] { _isCollecting = false; });
}

void TownHallViewModel::OnCollectRefused() {
    if (_roomForGold <= 0)
        _needs.Notices.Show("ResourceCapacityFull.Gold",
                            "Resources full. Upgrade your treasury to increase gold capacity.");
}

void TownHallViewModel::PlayCollectSound() {
    _needs.Sounds.SoundsEffects().Then(this, [this](const Ref<SoundsEffects>& sounds) {
        _needs.SoundService.PlayEffect(sounds->GoldCollectSound);
    });
}

DateTime TownHallViewModel::TaxBoostEndsAt() const {
    return std::min(_taxBoostStartedAt + LongestBoost, _nextTaxBoostAvailableAt);
}
bool TownHallViewModel::GetTaxesBoosted() const { return PalvoTime::UtcNow() < TaxBoostEndsAt(); }

QString TownHallViewModel::GetTaxBoostTimeLeftText() const {
    return GetTaxesBoosted()
               ? QString::fromStdString(DateTimeExtensions::ToCountdownText(_nextTaxBoostAvailableAt))
               : "Calculating...";
}

void TownHallViewModel::OnWatchAdButtonPressed() {
    _needs.BoostAd.Watch()
        .Then(this,
              [this, here = _needs.StateSignal.Here()] {
                  if (!here.IsLeft()) ShowAlert(true);
              })
        .Catch(this, [](const std::exception&) {}); // whoever has no ad for the player tells them
}

} // namespace Palvo

#include "moc_TownHallViewModel.cpp"
