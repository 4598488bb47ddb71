/*
 * Ties the number of builders to the builder pass: two with it, one without. The subscription is
 * asked about at the start and again whenever an update names the pass, and the answer sets the
 * maximum that the shared checks use. When all builders are busy, the player is sent to the view
 * of the pass or to the speed-up view.
 */
#include "modules/base/data/construction/BuilderPassSubscriptionConstructionService.h"

#include "core/Log.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "protocol/enumerations/Items.h"
#include "stores/shop/ISubscriptionProvider.h"
#include "ui/ErrorNotices.h"

namespace Palvo {

BuilderPassSubscriptionConstructionService::BuilderPassSubscriptionConstructionService(
    ISubscriptionProvider& subscriptionProvider, IBaseProvider& baseProvider, Lazy<IBaseViewer> baseViewer,
    ITextProvider& textProvider, IDialogService& dialogService, ErrorNotices& notices,
    BaseViewStateSignal& baseViewStateSignal, PromiseTimerRunner& timers)
    : ConstructionService(baseProvider, std::move(baseViewer), dialogService, textProvider, notices, timers),
      _subscriptionProvider(subscriptionProvider), _baseViewStateSignal(baseViewStateSignal) {
    subscriptionProvider.OnSubscriptionUpdated.Subscribe(this, [this](SubscriptionTypeEnum subscriptionType) {
        if (subscriptionType == SubscriptionTypeEnum::BuilderPass) AskForBuilders();
    });
    // The event tells of updates only, so the state at the start has to be asked for.
    AskForBuilders();
}

void BuilderPassSubscriptionConstructionService::AskForBuilders() {
    // The answer may come later. If the question fails, the error is logged and the maximum stays
    // as it was.
    _subscriptionProvider.HasSubscription(SubscriptionTypeEnum::BuilderPass)
        .Then(
            this, [this](bool hasPass) { SetMaxConstructionCount(hasPass ? 2 : 1); },
            [](const std::exception_ptr& error) {
                Log::Exception(error, "BuilderPassSubscriptionConstructionService.SubscriptionProvider_"
                                      "OnSubscriptionUpdated() Failed!");
            });
}

void BuilderPassSubscriptionConstructionService::GetBuilder() {
    // This only opens a view. The maximum rises later, when an update of the subscription arrives.
    _baseViewStateSignal.Fire(BaseViewState::BuilderPassInfo);
}

Promise<NotEnoughBuildersPopupResult> BuilderPassSubscriptionConstructionService::FinishConstruction() {
    // The construction may have ended while the player was choosing; then there is nothing to
    // speed up, and a notice says so.
    if (FirstToFinish()) {
        _baseViewStateSignal.Fire(BaseViewState::ApplySpeedUpTimer);
        return Promise<Result>::Resolved(Result::SentToSpeedUpMenu);
    }
    _notices.Show("NotEnoughBuilders.BuildingComplete", "You no longer need to speed up a building!");
    return Promise<Result>::Resolved(Result::Canceled);
}

} // namespace Palvo
