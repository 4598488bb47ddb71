#include "screens/player/PlayerBadgeViewModel.h"

#include "stores/base/IGreatHallProvider.h"
#include "stores/player/IPlayerProfile.h"

namespace Palvo {

PlayerBadgeViewModel::PlayerBadgeViewModel(IPlayerProfile& playerProfile,
                                           IGreatHallProvider& greatHallProvider)
    : _playerProfile(playerProfile), _greatHallProvider(greatHallProvider) {
    playerProfile.OnDisplayNameChanged.Subscribe(this, &PlayerBadgeViewModel::Refresh);
    greatHallProvider.OnGreatHallLevelChanged.Subscribe(this, &PlayerBadgeViewModel::Refresh);
}

void PlayerBadgeViewModel::Refresh() {
    _playerProfile.GetDisplayName().Then(
        this, [this](const std::string& name) { SetPlayerName(QString::fromStdString(name)); });
    _greatHallProvider.GetGreatHallLevel().Then(this,
                                                [this](uint32_t level) { SetGreatHallLevel(int(level)); });
}

} // namespace Palvo
