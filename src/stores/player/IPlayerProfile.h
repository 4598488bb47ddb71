#pragma once

#include "core/Promise.h"
#include "core/Signal.h"
#include "engine/contracts/Sprite.h"

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

namespace Palvo::inline Api::inline Poco {
struct PlayerInfo;
struct Resource;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

// How other players see this one: name, picture and crowns; and the gifts that wait for whoever comes back.
class IPlayerProfile {
public:
    virtual ~IPlayerProfile() = default;
    Event<const std::string&> OnDisplayNameChanged;
    Event<const std::pair<int32_t, Sprite>&> OnProfilePicChanged;
    Event<const std::vector<Resource>&> OnNicknameChageCostChanged;
    Event<int32_t> OnTotalCrownsChanged;

    virtual Promise<std::string> GetDisplayName() = 0;
    virtual Promise<std::pair<int32_t, Sprite>> GetProfilePic() = 0; // with its id
    virtual Promise<std::vector<Resource>> GetNicknameChangeCost() = 0;
    virtual Promise<int32_t> GetTotalCrowns() = 0;
    virtual Promise<std::vector<Resource>> GetLoyaltyRewards() = 0;
    virtual Promise<> UpdateTotalCrowns() = 0; // asks the server
    virtual Promise<> SetTotalCrowns(int32_t totalCrownCount) = 0;
    virtual Promise<> SetProfilePic(int32_t id) = 0;
    virtual Promise<> SetNickname(const std::string& newName) = 0;
    virtual void Setup(const PlayerInfo& playerInfo) = 0;
    virtual Promise<> Setup() = 0; // asks the server
};

} // namespace Palvo
