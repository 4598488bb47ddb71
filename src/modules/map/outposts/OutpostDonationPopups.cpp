#include "modules/map/outposts/OutpostDonationPopups.h"

#include "api/records/map/MapBuildings.h"
#include "api/records/map/MapEntity.h"
#include "api/records/shop/Ads.h"
#include "foundation/AttributionEvents.h"
#include "foundation/PalvoTime.h"
#include "stores/inventory/IPlayerInventory.h"
#include "stores/map/IOutpostService.h"
#include "stores/shop/IAdProvider.h"
#include "ui/ErrorNotices.h"

#include <algorithm>

namespace Palvo {

OutpostDonationPopupViewModel::OutpostDonationPopupViewModel(IOutpostService& outposts,
                                                             IPlayerInventory& inventory,
                                                             ErrorNotices& notices)
    : _outposts(outposts), _inventory(inventory), _notices(notices) {
    inventory.OnResourceItemsChanged.Subscribe(this, &OutpostDonationPopupViewModel::CountOwned);
    outposts.Donations.OnChanged.Subscribe(this, [this] { OnPropertyChanged("IsSending"); });
}

void OutpostDonationPopupViewModel::OnPropertyChanged(const std::string& propertyName) {
    OutpostFillViewModel::OnPropertyChanged(propertyName);
    if (propertyName == "SelectedTokenCount" || propertyName == "IsSending")
        OutpostFillViewModel::OnPropertyChanged("CanConfirm");
}

bool OutpostDonationPopupViewModel::GetCanConfirm() const {
    return GetSelectedTokenCount() > 0 && !GetIsSending();
}

bool OutpostDonationPopupViewModel::GetIsSending() const {
    return _outpost && _outposts.Donations.Has(_outpost->EntityId);
}

void OutpostDonationPopupViewModel::CountOwned(const std::vector<Resource>& changed) {
    const auto tokens = std::ranges::find(changed, ResourceItemTypeEnum::Token, &Resource::ResourceType);
    if (tokens == changed.end()) return;
    const int chosen = GetIsActive() ? GetSelectedTokenCount() : 0;
    SetOwnedTokenCount(std::max(0, tokens->ResourceValue - chosen));
}

void OutpostDonationPopupViewModel::Open(const Ref<MapEntity>& outpost) {
    _opening.Renew();
    _outpost = outpost;
    SetTokenRequirements(RequirementsOf(*outpost));
    SetCurrentTokenCount(int(outpost->TokenCount));
    SetSelectedTokenCount(0);
    OnPropertyChanged("IsSending"); // to another outpost
    SetIsActive(true);
    CountTokens();
}

void OutpostDonationPopupViewModel::Refresh(const Ref<MapEntity>& outpost) {
    if (!GetIsActive() || GetIsSending()) return;
    if (!outpost) return OnCloseButtonPressed();
    _outpost = outpost;
    const int given = int(outpost->TokenCount), chosen = GetSelectedTokenCount();
    SetCurrentTokenCount(given + chosen);
    const int tooMany = std::min(chosen, GetCurrentTokenCount() - GetTierFourTokenRequirement());
    if (tooMany > 0) Choose(-tooMany);
}

void OutpostDonationPopupViewModel::CountTokens() {
    _inventory.GetResourceItem(ResourceItemTypeEnum::Token)
        .Then(this, [this](const Resource& tokens) { CountOwned({tokens}); })
        .Catch(this, [](const std::exception&) {}); // the last known ones stay
}

void OutpostDonationPopupViewModel::Choose(int change) {
    SetSelectedTokenCount(GetSelectedTokenCount() + change);
    SetCurrentTokenCount(GetCurrentTokenCount() + change);
    SetOwnedTokenCount(GetOwnedTokenCount() - change);
}

void OutpostDonationPopupViewModel::OnAdditionButtonPressed() {
    if (GetCurrentTokenCount() >= GetTierFourTokenRequirement())
        return _notices.Show("OutpostView.OutpostFullError", "Outpost already at max level");
    if (!GetIsSending() && GetOwnedTokenCount() > 0) Choose(1);
}

void OutpostDonationPopupViewModel::OnMinusButtonPressed() {
    if (!GetIsSending() && GetSelectedTokenCount() > 0) Choose(-1);
}

void OutpostDonationPopupViewModel::OnConfirmButtonPressed() {
    if (!GetCanConfirm()) return;
    if (_outpost->BuildingExpiresAt.value_or(DateTime()) <= PalvoTime::UtcNow()) {
        OnCloseButtonPressed();
        return _notices.Show("Outposts.Sharing.Expired", "This outpost is expired.");
    }
    const MapEntity& to = *_outpost;
    const auto donation =
        _outposts.Donate(int32_t(to.Location.X), int32_t(to.Location.Y), int32_t(to.ParcelId), to.EntityId,
                         uint32_t(GetSelectedTokenCount()));
    donation.Then(
        &_opening, [this] { OnCloseButtonPressed(); },
        [this](const std::exception&) { OnCloseButtonPressed(); });
    donation.Then(
        this,
        [this, id = to.EntityId](const Ref<OutpostTokenDonationTransaction>& donation) {
            OnDonated.Raise(id, donation->OutpostSlotId);
        },
        [this](const std::exception_ptr& error) {
            const ApiResponseException* refusal = RefusalIn(error);
            const ErrorTypeEnum reason = refusal ? refusal->ApiErrorType : ErrorTypeEnum{};
            if (reason == ErrorTypeEnum::InsufficientTokensForDonationException)
                _notices.Show("InsufficientTokensForDonation", "You do not have enough tokens to donate!");
            else if (reason == ErrorTypeEnum::AttemptingToDonateToNewOutpostWithNoFreeSlotsException)
                _notices.Show("OutpostDonationCapped", "Can only donate to 4 active Outposts!");
            else
                _notices.ShowReason(error);
        });
}

void OutpostDonationPopupViewModel::OnCloseButtonPressed() {
    _opening.Renew();
    SetIsActive(false);
    SetSelectedTokenCount(0);
    CountTokens();
}

OutpostNoTokensPopupViewModel::OutpostNoTokensPopupViewModel(const Needs& needs)
    : AdOfferViewModel(needs.Verification, needs.Notices), _needs(needs) {
    needs.Ads.GetAdBonusTypeStats(AdTypeEnum::GenerateTokens)
        .Then(this, [this](const AdBonusTypeStats& bonus) { SetTokenRewardCount(int(bonus.BonusValue)); });
    needs.Outposts.GetGenerateTokensAdRewardRespawnsAt().Then(
        this, [this](DateTime date) { SetCanWatchAdAtTime(date); });
    needs.Outposts.OnGenerateTokensAdRewardRespawnsAtUpdated.Subscribe(this, [this](DateTime date) {
        SetCanWatchAdAtTime(date);
        OnPropertyChanged("SecondsLeft");
    });
}

double OutpostNoTokensPopupViewModel::GetSecondsLeft() const {
    return std::max(0., (GetCanWatchAdAtTime() - PalvoTime::UtcNow()).TotalSeconds());
}

void OutpostNoTokensPopupViewModel::SetIsActive(bool const& isActive) {
    if (_valueIsActive == isActive) return;
    _valueIsActive = isActive;
    OnPropertyChanged("IsActive");
    if (!isActive) return;
    OnPropertyChanged("SecondsLeft");
    AttributionEvents::Log("NoTokensShown");
    if (GetSecondsLeft() > 0)
        AttributionEvents::Log("NoTokensShownWithoutAd");
    else
        LookForAd();
}

void OutpostNoTokensPopupViewModel::OnAdButtonPressed() {
    WatchOnce([this] { return Watch(); });
}

Promise<> OutpostNoTokensPopupViewModel::Watch() {
    return _needs.Outposts.CreateGenerateTokensAd()
        .Then(this, [this, here = _needs.Ads.Here()](
                        const Ref<AdInstance>& ad) { return _needs.Ads.ShowAd(ad->AdInstanceId, here); })
        .Then(
            this,
            [this] {
                SetIsActive(false);
                AttributionEvents::Log("TokenAdWatched");
            },
            [this](const std::exception_ptr& error) {
                _needs.Outposts.Setup(); // the next one may wait no longer
                return Promise<>::Rejected(error);
            })
        .Finally(this, [this] { _needs.Inventory.Setup(); }) // only the server knows what it brought
        .Catch(this, [](const AdClosedException&) {})
        .Catch(this, [this](const std::exception&) { _needs.Notices.Show("AdNotReady", "Ad not ready!"); });
}

} // namespace Palvo

#include "moc_OutpostDonationPopups.cpp"
