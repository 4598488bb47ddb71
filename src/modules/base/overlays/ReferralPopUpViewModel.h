#pragma once

#include "engine/views/ViewModel.h"

namespace Palvo {

class BaseViewStateSignal;
class IFriendsProvider;

// Asks the player to invite friends.
class ReferralPopUpViewModel final : public ViewModel {
    Q_OBJECT
public:
    ReferralPopUpViewModel(BaseViewStateSignal& baseViewStateSignal, IFriendsProvider& friendsProvider)
        : _baseViewStateSignal(baseViewStateSignal), _friendsProvider(friendsProvider) {}

    void OnOpened();
    Q_INVOKABLE void OnInviteButtonPressed();
    Q_INVOKABLE void OnExitButtonPressed();

private:
    BaseViewStateSignal& _baseViewStateSignal;
    IFriendsProvider& _friendsProvider;
};

} // namespace Palvo
