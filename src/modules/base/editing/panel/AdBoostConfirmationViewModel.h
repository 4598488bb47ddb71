#pragma once

#include "api/records/inventory/Resource.h"
#include "engine/views/ViewModel.h"
#include "modules/base/contracts/BaseViewState.h"
#include "modules/base/contracts/IAdBoostConfirmation.h"

namespace Palvo {

class BaseViewStateSignal;
class IAdProvider;

// Offers more of a resource for a while, for watching an ad.
class AdBoostConfirmationViewModel final : public ViewModel, public IAdBoostConfirmation {
    Q_OBJECT
    QUIET_PROPERTY(int, Resource)           // ResourceItemTypeEnum
    QUIET_PROPERTY(bool, IsWatching, false) // or about to
public:
    AdBoostConfirmationViewModel(BaseViewStateSignal& stateSignal, IAdProvider& ads);

    void SetAdBoostResource(ResourceItemTypeEnum resource) override { SetResource(int(resource)); }
    void OnOpened();
    Q_INVOKABLE void OnClickConfirmation();
    Q_INVOKABLE void OnClickCancel();

private:
    BaseViewStateSignal& _stateSignal;
    BaseViewState _cameFrom = BaseViewState::PlayerBaseView;
};

} // namespace Palvo
