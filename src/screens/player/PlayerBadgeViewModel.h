#pragma once

#include "engine/views/ViewModel.h"

namespace Palvo {

class IGreatHallProvider;
class IPlayerProfile;

// Who plays, for the screens that show a PlayerBadge.
class PlayerBadgeViewModel : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(QString, PlayerName)
    QUIET_PROPERTY(int, GreatHallLevel, 0)
public:
    void Refresh();

protected:
    PlayerBadgeViewModel(IPlayerProfile& playerProfile, IGreatHallProvider& greatHallProvider);

private:
    IPlayerProfile& _playerProfile;
    IGreatHallProvider& _greatHallProvider;
};

} // namespace Palvo
