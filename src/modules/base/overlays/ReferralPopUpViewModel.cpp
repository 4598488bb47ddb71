#include "modules/base/overlays/ReferralPopUpViewModel.h"

#include "foundation/AttributionEvents.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "stores/social/IFriendsProvider.h"

namespace Palvo {

void ReferralPopUpViewModel::OnOpened() { AttributionEvents::Log("ReferralPopupShown"); }

void ReferralPopUpViewModel::OnInviteButtonPressed() {
    _friendsProvider.SendReferralLink();
    AttributionEvents::Log("FriendInvited");
}

void ReferralPopUpViewModel::OnExitButtonPressed() {
    _baseViewStateSignal.Fire(BaseViewState::PlayerBaseView);
}

} // namespace Palvo

#include "moc_ReferralPopUpViewModel.cpp"
