#include "modules/base/editing/panel/EditBuilderPassSubscriptionButtonViewModel.h"

#include "api/records/events/Achievements.h"
#include "api/records/shop/Shop.h"
#include "core/Errors.h"
#include "core/Log.h"
#include "foundation/PalvoTime.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "stores/events/IDailyRewardProvider.h"
#include "stores/shop/CollectBuilderHutSubscriptionSignal.h"
#include "stores/shop/ISubscriptionProvider.h"

namespace Palvo {
namespace {

struct BuilderPassEndedError : Error {
    BuilderPassEndedError() : Error("The builder pass has ended") {}
};

} // namespace

EditBuilderPassSubscriptionButtonViewModel::EditBuilderPassSubscriptionButtonViewModel(
    BaseViewStateSignal& stateSignal, ISubscriptionProvider& subscriptions,
    IDailyRewardProvider& dailyRewards, CollectBuilderHutSubscriptionSignal& collected)
    : _stateSignal(stateSignal), _subscriptions(subscriptions), _dailyRewards(dailyRewards),
      _collected(collected) {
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
    if (_isCollecting || !GetCanCollect()) return;
    _isCollecting = true;
    CollectReward()
        .Finally(this, [this] { _isCollecting = false; })
        .Then(this,
              [this](const Ref<DailyRewardData>& reward) {
                  if (reward) _collected.Fire(reward->CanCollectAt);
              })
        .Catch(this, [this](const BuilderPassEndedError&) { SetIsOwned(false); })
        .Catch(this, [](const std::exception& error) {
            Log::Exception(error, "EditBuilderPassSubscriptionButtonViewModel.OnButtonPressed() Failed to "
                                  "collect daily reward!");
        });
}

Promise<Ref<DailyRewardData>> EditBuilderPassSubscriptionButtonViewModel::CollectReward() {
    return _subscriptions.GetSubscriptionItem(SubscriptionTypeEnum::BuilderPass)
        .Catch(this, [](const std::exception&) { return Ref<SubscriptionItem>(); })
        .Then(this, [this](const Ref<SubscriptionItem>& pass) {
            if (!pass || pass->ExpiresAt <= PalvoTime::UtcNow()) throw BuilderPassEndedError();
            return _dailyRewards.CollectDailyReward(RewardTypeEnum::BuilderPass);
        });
}

} // namespace Palvo

#include "moc_EditBuilderPassSubscriptionButtonViewModel.cpp"
