#include "modules/base/editing/panel/ProductionAdBoost.h"

#include "api/records/inventory/ResourceBoostItem.h"
#include "api/records/shop/Ads.h"
#include "foundation/AttributionEvents.h"
#include "foundation/PalvoTime.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/contracts/IAdBoostConfirmation.h"
#include "modules/base/editing/panel/EditBuildingViewModel.h"
#include "screens/shop/ReadyAd.h"
#include "stores/base/BaseSignals.h"
#include "stores/base/IGreatHallProvider.h"
#include "stores/base/IPlayerProduction.h"
#include "stores/base/ResourceProductionInfo.h"

#include <algorithm>

namespace Palvo {

ProductionAdBoost::ProductionAdBoost(EditBuildingViewModel& panel, IAdBoostConfirmation& confirmation,
                                     IAdProvider& ads, IPlayerProduction& production,
                                     IGreatHallProvider& greatHall, BaseViewStateSignal& stateSignal,
                                     UpdatedActiveBoostsSignal& boostsUpdated, ErrorNotices& notices)
    : _panel(panel), _ads(ads), _production(production), _greatHall(greatHall), _stateSignal(stateSignal),
      _boostsUpdated(boostsUpdated), _notices(notices) {
    confirmation.OnAdBoostButtonClickedEvent.Subscribe(this, &ProductionAdBoost::OnConfirmed);
    boostsUpdated.Subscribe(this, &ProductionAdBoost::OnBoostsUpdated);
}

void ProductionAdBoost::OnConfirmed(ResourceItemTypeEnum resource) {
    WatchForBoost(_ads, this, [this, resource] {
        return FindReadyAd(_ads, _notices, this)
            .Then(this,
                  [this, resource] {
                      if (_panel.GetAdBoostEndsAt() < PalvoTime::UtcNow()) return Watch(resource);
                      _notices.Show("ProductionAlreadyBoosted", "Production Already Boosted!");
                      return Promise<>::Resolved();
                  })
            .Catch(this, [](const UserCanceledException&) {});
    });
}

Promise<> ProductionAdBoost::Watch(ResourceItemTypeEnum resource) {
    return FindActiveBoosts().Then(this, [this, resource, type = _panel.GetAdBoostType(),
                                          here = _stateSignal.Here()](const Boosts& active) {
        // The great hall has a page of its own, which is to know of the boost as well.
        const bool isOfTaxes = type == AdTypeEnum::BoostTaxProduction;
        return (isOfTaxes ? _greatHall.BoostTaxProduction() : _ads.GetAdBoost(type))
            .Then(this,
                  [this, here](const Ref<AdInstance>& ad) {
                      return _ads.ShowAd(ad->AdInstanceId, here).Then(this, [ad] { return ad; });
                  })
            .Then(
                this,
                [this, resource, active, here](const Ref<AdInstance>& ad) {
                    _stateSignal.FireFrom(here, BaseViewState::PlayerBaseView);
                    // The server may name those that ran before as well, with an end that it has moved since.
                    Boosts all = active;
                    std::erase_if(all, [&](const Ref<ResourceBoostItem>& known) {
                        return std::ranges::any_of(ad->UpdatedActiveBoosts,
                                                   [&](const Ref<ResourceBoostItem>& boost) {
                                                       return boost->ResourceType == known->ResourceType &&
                                                              boost->SourceType == known->SourceType;
                                                   });
                    });
                    all.insert(all.end(), ad->UpdatedActiveBoosts.begin(), ad->UpdatedActiveBoosts.end());
                    _boostsUpdated.Fire(all);
                    AttributionEvents::Log("AdBoost");
                    AttributionEvents::Log("AdBoost." + ToString(resource));
                },
                [this, active, isOfTaxes](const std::exception_ptr& error) {
                    _boostsUpdated.Fire(active);
                    if (isOfTaxes) _greatHall.ResetBoostTaxProduction();
                    _production.Setup(); // the server had promised the boost already
                    return Promise<>::Rejected(error);
                })
            .Catch(this, [](const AdClosedException&) {})
            .Catch(this, [this](const std::exception&) {
                _notices.Show("AdNotReady", "Ad failed to load. Please try again.");
            });
    });
}

Promise<ProductionAdBoost::Boosts> ProductionAdBoost::FindActiveBoosts() {
    std::vector<Promise<Boosts>> each;
    for (const auto resource :
         {ResourceItemTypeEnum::Gold, ResourceItemTypeEnum::Wood, ResourceItemTypeEnum::Stone})
        each.push_back(_production.GetProductionInfo(resource)
                           .Then(this,
                                 [](const Ref<ResourceProductionInfo>& info) {
                                     return info->IsBoosted() ? info->ActiveBoosts() : Boosts();
                                 })
                           .Catch(this, [](const std::exception&) { return Boosts(); }));
    return All(each).Then(this, [](const std::vector<Boosts>& lists) {
        Boosts all;
        for (const Boosts& list : lists) all.insert(all.end(), list.begin(), list.end());
        return all;
    });
}

void ProductionAdBoost::OnBoostsUpdated(const Boosts& boosts) {
    DateTime endsAt;
    for (const Ref<ResourceBoostItem>& boost : boosts) {
        const bool isShown = boost->ResourceType != ResourceItemTypeEnum::None &&
                             boost->ResourceType == _panel.GetAdBoostResource() &&
                             int32_t(boost->SourceType) == int32_t(_panel.GetAdBoostType());
        if (!isShown) continue;
        endsAt = boost->BoostEndAt;
        break;
    }
    _panel.SetAdBoostEndsAt(endsAt);
}

} // namespace Palvo
