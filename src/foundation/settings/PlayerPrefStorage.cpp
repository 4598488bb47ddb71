#include "foundation/settings/PlayerPrefStorage.h"

#include "engine/contracts/IPreferences.h"
#include "foundation/contracts/IJwtProvider.h"

namespace Palvo {

std::string PlayerPrefStorage::GreatHallLevelKey() {
    return "PlayerStorage.GHlvl." + _jwtProvider.PlayerId().value_or("");
}

int32_t PlayerPrefStorage::GreatHallLevel() {
    return _jwtProvider.HasJwt() ? _preferences.GetInt(GreatHallLevelKey(), 0) : 0;
}

void PlayerPrefStorage::SetGreatHallLevel(int32_t value) {
    if (_jwtProvider.HasJwt()) _preferences.SetInt(GreatHallLevelKey(), value);
}

} // namespace Palvo
