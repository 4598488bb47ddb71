#pragma once

#include "foundation/contracts/ISettings.h"

#include <string>

namespace Palvo {

class IJwtProvider;
class IPreferences;

// Remembers for each player what the game compares with later.
class PlayerPrefStorage final : public IStorage {
public:
    PlayerPrefStorage(IPreferences& preferences, IJwtProvider& jwtProvider)
        : _preferences(preferences), _jwtProvider(jwtProvider) {}

    int32_t GreatHallLevel() override;
    void SetGreatHallLevel(int32_t value) override;

private:
    std::string GreatHallLevelKey();

    IPreferences& _preferences;
    IJwtProvider& _jwtProvider;
};

} // namespace Palvo
