#include "stores/base/GreatHallProviderBridge.h"

#include "api/contracts/IApiClientPlayer.h"
#include "api/records/base/ParcelBuilding.h"
#include "api/records/player/Player.h"
#include "core/PromiseTimer.h"
#include "foundation/AttributionEvents.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/SessionSignals.h"
#include "protocol/messages/Inventory.h"
#include "protocol/messages/Shop.h"
#include "stores/Lists.h"
#include "stores/base/BaseSignals.h"
#include "stores/base/IPlayerProduction.h"
#include "stores/inventory/IPlayerInventory.h"

namespace Palvo {

GreatHallProviderBridge::GreatHallProviderBridge(IApiClientPlayer& api, LogoutSignal& logoutSignal,
                                                 IPlayerInventory& playerInventory,
                                                 ParcelBuildingUpdateSignal& parcelBuildingUpdateSignal,
                                                 RefreshBaseBuildingSignal& refreshBaseBuildingSignal,
                                                 IPlayerProduction& playerProduction,
                                                 PromiseTimerRunner& timers)
    : Store(timers), _api(api), _playerInventory(playerInventory),
      _parcelBuildingUpdateSignal(parcelBuildingUpdateSignal),
      _refreshBaseBuildingSignal(refreshBaseBuildingSignal), _playerProduction(playerProduction) {
    ForgetSetupAfter(logoutSignal);
    playerInventory.OnResourceItemsChanged.Subscribe(this, &GreatHallProviderBridge::OnResourcesUpdated);
}

void GreatHallProviderBridge::Setup(const GreatHallInfo& info) {
    SetNextCitizenAvailableAt(info.NextCitizenAvailableAt);
    _nextCitizenStartAt.Set(info.NextCitizenStartAt);
    SetGreatHallLevel(info.GreatHallLevel, info.GreatHallLevelAvailable);
    _citizenTaxRate.Set(info.CitizenTaxRate);
    _taxBoostMultiplier = info.TaxBoostMultiplier;
    _taxLastCollectedAt.Set(info.TaxLastCollectedAt);
    _taxReserve.Set(info.TaxReserve);
    _taxMaxDuration = info.TaxMaxDuration;
    _nextTaxBoostAvailableAt.Set(info.NextTaxBoostAvailableAt);
    _taxBoostStartedAt.Set(info.TaxBoostStartedAt);
    _scoutCost.Set(info.ScoutCost);
    FinishSetup();
}

Promise<> GreatHallProviderBridge::Setup() {
    return Reload([this] { return _api.Get(); },
                  [this](const Ref<PlayerRetrieve>& player) { Setup(*player->GreatHallInfo); });
}

// The level

bool GreatHallProviderBridge::IsUnderConstruction() const {
    return _greatHallLevelConstruction > PalvoTime::UtcNow();
}

uint32_t GreatHallProviderBridge::PublishedLevel() const {
    return _greatHallLevel - (_greatHallLevel > 0 && IsUnderConstruction());
}

bool GreatHallProviderBridge::SetGreatHallLevel(uint32_t newLevel, DateTime levelAvailableAfter) {
    const bool isNews = newLevel > _greatHallLevel ||
                        (newLevel == _greatHallLevel && levelAvailableAfter < _greatHallLevelConstruction &&
                         IsUnderConstruction());
    if (!isNews) return false;
    _greatHallLevelConstruction = levelAvailableAfter;
    _greatHallLevel = newLevel;
    _construction.Renew();
    AnnounceLevel();
    if (IsUnderConstruction())
        _timers.Until(&_construction, levelAvailableAfter).Then(&_construction, [this] { AnnounceLevel(); });
    return true;
}

void GreatHallProviderBridge::AnnounceLevel() {
    RaiseLogged("GreatHallProviderBridge.OnGreatHallLevelChanged Invoke Failed", OnGreatHallLevelChanged,
                PublishedLevel());
}

Promise<uint32_t> GreatHallProviderBridge::GetGreatHallLevel() {
    return WhenSetup([this] { return PublishedLevel(); });
}

Promise<bool> GreatHallProviderBridge::PlayerHasGreatHall() {
    return WhenSetup([this] { return PublishedLevel() > 0; });
}

// Citizens

void GreatHallProviderBridge::SetNextCitizenAvailableAt(DateTime nextCitizenAvailableAt) {
    // A second later, so that the claim never comes before the server allows it.
    _nextCitizenAvailableAt.Set(nextCitizenAvailableAt + TimeSpan::FromSeconds(1));
}

bool GreatHallProviderBridge::SetNextCitizenStartAt(DateTime nextCitizenStartAt) {
    if (nextCitizenStartAt == DateTime::MinValue()) return true;
    const DateTime known = _nextCitizenStartAt.Get();
    const bool hadRoom = known != DateTime::MaxValue();
    if (hadRoom && nextCitizenStartAt < known) return false; // that one has been welcomed since
    _nextCitizenStartAt.Set(nextCitizenStartAt);
    return true;
}

Promise<uint32_t> GreatHallProviderBridge::GetCitizenCount() {
    return _playerInventory.GetResourceItem(ResourceItemTypeEnum::Citizen)
        .Then(this, [](const Resource& citizens) { return uint32_t(citizens.ResourceValue); });
}

void GreatHallProviderBridge::OnResourcesUpdated(const std::vector<Resource>& updatedResources) {
    const Resource* citizens =
        FindBy(updatedResources, &Resource::ResourceType, ResourceItemTypeEnum::Citizen);
    if (!citizens || uint32_t(citizens->ResourceValue) == _citizenCount.Get()) return;
    _citizenCount.Set(uint32_t(citizens->ResourceValue));
    // The first update only tells what the player had before.
    if (_citizenCount.Get() == 1 && !_isFirstResourceUpdate) AttributionEvents::Log("FirstCitizen");
    _isFirstResourceUpdate = false;
}

Promise<> GreatHallProviderBridge::CreateCitizen() {
    const auto send = [this] {
        return Changing(_api.Citizen.Put()).Then(this, [this](const Ref<ClaimCitizenInfo>& claimed) {
            if (SetNextCitizenStartAt(claimed->NextCitizenStartAt))
                SetNextCitizenAvailableAt(claimed->NextCitizenAvailableAt);
            _citizenTaxRate.Set(claimed->TaxProductionRate);
            _playerProduction.UpdateProductionRate(ResourceItemTypeEnum::Gold,
                                                   int32_t(_citizenTaxRate.Get()));
            _scoutCost.Set(claimed->ScoutCost);
            SettleTaxes(*claimed->UpdatedGreatHall); // they pay from now on, not for what was before
            _parcelBuildingUpdateSignal.Fire(claimed->UpdatedGreatHall);
        });
    };
    return _claim.Run(this, "citizen", send, [this, next = _nextCitizenAvailableAt.Get()] {
        return Setup().Then(this, [this, next] {
            const bool isWelcomed = _nextCitizenAvailableAt.Get() > next;
            if (isWelcomed) _refreshBaseBuildingSignal.Fire(); // the great hall collects more from now on
            return isWelcomed;
        });
    });
}

// Taxes

Promise<uint32_t> GreatHallProviderBridge::GetTaxBoostMultiplier() {
    return WhenSetup([this] { return _taxBoostMultiplier; });
}

Promise<float> GreatHallProviderBridge::GetTaxMaxDuration() {
    return WhenSetup([this] { return _taxMaxDuration; });
}

void GreatHallProviderBridge::SettleTaxes(const ParcelBuilding& greatHall) {
    _taxReserve.Set(greatHall.ResourceReserve.ResourceValue);
    _taxLastCollectedAt.Set(greatHall.ReservesLastCalculatedAt.value_or(PalvoTime::UtcNow()));
}

Promise<> GreatHallProviderBridge::CollectTax() {
    const std::string taxes = "taxes";
    if (!Payments.Has(taxes)) Payments.Begin(taxes); // another request brings nothing more
    return Changing(_api.Base.Resources.Put(ItemTypeEnum::Gold))
        .Then(this,
              [this](const Ref<CollectResourcesProduced>& collected) {
                  const Ref<ParcelBuilding>* greatHall =
                      FindBy(collected->UpdatedBuildings, &ParcelBuilding::ParcelBuildingType,
                             ParcelBuildingTypeEnum::CenterTower);
                  if (greatHall) {
                      SettleTaxes(**greatHall);
                      _parcelBuildingUpdateSignal.Fire(*greatHall);
                  } else {
                      Setup(); // they were collected already, by a request whose answer was lost
                  }
                  AttributionEvents::Log("TaxCollected");
              })
        .Finally(this, [this, taxes] { Payments.End(taxes); })
        .Catch(this, [this](const std::exception_ptr& error) {
            // They may lie in the treasury all the same.
            _playerInventory.Setup();
            Setup();
            return Promise<>::Rejected(error);
        });
}

Promise<Ref<AdInstance>> GreatHallProviderBridge::BoostTaxProduction() {
    _beforeTaxBoost.reset(); // if this boost fails, the one before it stays
    const auto boosted = Changing(_api.Ad.Post(AdTypeEnum::BoostTaxProduction, {}));
    return boosted.Then(this, [this](const Ref<AdInstance>& ad) {
        _beforeTaxBoost = TaxBoost{_taxBoostStartedAt.Get(), _nextTaxBoostAvailableAt.Get(),
                                   _taxBoostMultiplier, _taxLastCollectedAt.Get(), _taxReserve.Get()};
        SetTaxBoost({ad->TaxBoostStartAt, ad->TaxBoostEndAt, ad->TaxBoostMultiplier, ad->TaxLastCollectedAt,
                     ad->TaxReserve});
        return ad;
    });
}

void GreatHallProviderBridge::ResetBoostTaxProduction() {
    if (_beforeTaxBoost) SetTaxBoost(*_beforeTaxBoost);
}

void GreatHallProviderBridge::SetTaxBoost(const TaxBoost& boost) {
    _taxBoostStartedAt.Set(boost.StartedAt);
    _nextTaxBoostAvailableAt.Set(boost.NextAvailableAt);
    _taxBoostMultiplier = boost.Multiplier;
    _taxLastCollectedAt.Set(boost.TaxLastCollectedAt);
    _taxReserve.Set(boost.TaxReserve);
}

} // namespace Palvo
