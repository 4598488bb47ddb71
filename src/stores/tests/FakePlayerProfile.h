#pragma once

#include "api/records/inventory/Resource.h"
#include "stores/player/IPlayerProfile.h"

namespace Palvo {

// Knows the player's name.
struct FakePlayerProfile : IPlayerProfile {
    std::string Name = "Ada";

    Promise<std::string> GetDisplayName() override { return Promise<std::string>::Resolved(Name); }

    Promise<std::pair<int32_t, Sprite>> GetProfilePic() override { return {}; }
    Promise<std::vector<Resource>> GetNicknameChangeCost() override { return {}; }
    Promise<int32_t> GetTotalCrowns() override { return {}; }
    Promise<std::vector<Resource>> GetLoyaltyRewards() override {
        return Promise<std::vector<Resource>>::Resolved(std::vector{Resource{ResourceItemTypeEnum::Rune, 10}});
    }
    Promise<> UpdateTotalCrowns() override { return {}; }
    Promise<> SetTotalCrowns(int32_t) override { return {}; }
    Promise<> SetProfilePic(int32_t) override { return {}; }
    Promise<> SetNickname(const std::string&) override { return {}; }
    void Setup(const PlayerInfo&) override {}
    Promise<> Setup() override { return {}; }
};

} // namespace Palvo
