#include "modules/base/editing/panel/EditBuilderPassSubscriptionButtonViewModel.h"

#include "api/records/events/Achievements.h"
#include "api/records/shop/Shop.h"
#include "core/Log.h"
#include "foundation/PalvoTime.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "screens/shop/BuilderPass.h"
#include "stores/PaidCommand.h"
#include "stores/events/IDailyRewardProvider.h"
#include "stores/shop/CollectBuilderHutSubscriptionSignal.h"
#include "stores/shop/ISubscriptionProvider.h"

namespace Palvo {

EditBuilderPassSubscriptionButtonViewModel::EditBuilderPassSubscriptionButtonViewModel(
    BaseViewStateSignal& stateSignal, ISubscriptionProvider& subscriptions,
    IDailyRewardProvider& dailyRewards, BuilderPassRunes& runes,
    CollectBuilderHutSubscriptionSignal& collected)
    : _stateSignal(stateSignal), _subscriptions(subscriptions), _dailyRewards(dailyRewards), _runes(runes) {
    OnSubscriptionUpdated(SubscriptionTypeEnum::BuilderPass);
    subscriptions.OnSubscriptionUpdated.Subscribe(
        this, &EditBuilderPassSubscriptionButtonViewModel::OnSubscriptionUpdated);
    collected.Subscribe(this, [this](DateTime canCollectAt) { SetCanCollectAt(canCollectAt); });
}

void EditBuilderPassSubscriptionButtonViewModel::OnSubscriptionUpdated(SubscriptionTypeEnum type) {
    if (type != SubscriptionTypeEnum::BuilderPass) return;
    _subscriptions.HasSubscription(type).Then(this, [this](bool isOwned) {
        SetIsOwned(isOwned);
        if (!isOwned) return;
        _dailyRewards.GetDailyRewardData(RewardTypeEnum::BuilderPass)
            .Then(this,
                  [this](const Ref<DailyRewardData>& reward) {
                      if (reward) SetCanCollectAt(reward->CanCollectAt);
                  })
            .Catch(this, [](const std::exception& error) {
                Log::Exception(error, "SubscriptionProvider_OnSubscriptionUpdated GetDailyRewards Failed");
            });
    });
}

void EditBuilderPassSubscriptionButtonViewModel::Refresh() {
    SetCanCollect(GetIsOwned() && GetCanCollectAt() < PalvoTime::UtcNow());
}

void EditBuilderPassSubscriptionButtonViewModel::OnButtonPressed() {
    if (!GetIsOwned()) return _stateSignal.Fire(BaseViewState::BuilderPassInfo);
    Refresh();
    if (!GetCanCollect()) return;
    _runes.Collect()
        .Catch(this, [this](const BuilderPassEndedError&) { SetIsOwned(false); })
        .Catch(this, [](const std::exception& error) {
            Log::Exception(error, "EditBuilderPassSubscriptionButtonViewModel.OnButtonPressed() Failed to "
                                  "collect daily reward!");
        });
}

} // namespace Palvo

#include "moc_EditBuilderPassSubscriptionButtonViewModel.cpp"
