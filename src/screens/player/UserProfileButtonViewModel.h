#pragma once

#include "core/Container.h"
#include "ui/AlertIconViewModel.h"

#include <vector>

namespace Palvo {

class IGreatHallProvider;
class IPlayerProfile;
class Navigator;

// Shows who plays and whether something waits for them, and opens their profile.
class UserProfileButtonViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(QString, PlayerName)
    QUIET_PROPERTY(int, GreatHallLevel, 0)
    QUIET_PROPERTY(int, CitizenCount, 0)
    QUIET_PROPERTY(int, AvatarID, 0)
    PROPERTY(bool, IsPointedAt, false) // by a tutorial
    Q_PROPERTY(Palvo::AlertIconViewModel* UserProfileMailIcon READ GetUserProfileMailIcon CONSTANT)
public:
    UserProfileButtonViewModel(IPlayerProfile& profile, IGreatHallProvider& greatHall, Navigator& navigator,
                               const Factory<AlertIconViewModel, std::vector<AlertTypeEnum>>& alertIcons);

    AlertIconViewModel* GetUserProfileMailIcon() const { return _mail.get(); }
    void Refresh();
    Q_INVOKABLE void OnUserProfileButtonPressed();

private:
    IPlayerProfile& _profile;
    IGreatHallProvider& _greatHall;
    Navigator& _navigator;
    const Owned<AlertIconViewModel> _mail;
};

} // namespace Palvo
