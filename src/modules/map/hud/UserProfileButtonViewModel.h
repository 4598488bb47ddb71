#pragma once

#include "screens/player/PlayerBadgeViewModel.h"

namespace Palvo {

class MappingStateSignal;

// Shows who plays, and opens their profile.
class UserProfileButtonViewModel final : public PlayerBadgeViewModel {
    Q_OBJECT
    PROPERTY(bool, IsPointedAt, false) // by a tutorial
public:
    UserProfileButtonViewModel(MappingStateSignal& mappingStateSignal, IPlayerProfile& playerProfile,
                               IGreatHallProvider& greatHallProvider)
        : PlayerBadgeViewModel(playerProfile, greatHallProvider), _mappingStateSignal(mappingStateSignal) {}
    Q_INVOKABLE void OnUserProfileButtonPressed();

private:
    MappingStateSignal& _mappingStateSignal;
};

} // namespace Palvo
