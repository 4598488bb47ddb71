/*
 * Declares the variant of ConstructionService that takes the number of builders from a
 * subscription instead of from huts. It supplies the steps for getting a builder and for
 * finishing, and leaves counting to the base class.
 */
#pragma once

#include "modules/base/data/construction/ConstructionService.h"

namespace Palvo {

class BaseViewStateSignal;
class ISubscriptionProvider;

// The player has one builder, and a second one with the builder pass.
class BuilderPassSubscriptionConstructionService final : public ConstructionService {
public:
    BuilderPassSubscriptionConstructionService(ISubscriptionProvider& subscriptionProvider,
                                               IBaseProvider& baseProvider, Lazy<IBaseViewer> baseViewer,
                                               ITextProvider& textProvider, IDialogService& dialogService,
                                               ErrorNotices& notices,
                                               BaseViewStateSignal& baseViewStateSignal,
                                               PromiseTimerRunner& timers);

private:
    void AskForBuilders();
    // A maximum of 1 means that the pass is still to be had. At 2 there is nothing more to offer,
    // so NotEnoughBuildersPopup goes straight to finishing.
    bool CanGetBuilder(ParcelBuildingTypeEnum, bool) override { return MaxConstructionCount() == 1; }
    void GetBuilder() override;
    Promise<Result> FinishConstruction() override;

    ISubscriptionProvider& _subscriptionProvider;
    BaseViewStateSignal& _baseViewStateSignal;
};

} // namespace Palvo
