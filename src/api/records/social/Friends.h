#pragma once

#include "core/DateTime.h"
#include "core/Ref.h"
#include "core/Vector2.h"

#include <cstdint>
#include <string>
#include <vector>

namespace Palvo::inline Api::inline Poco {

struct FriendItem {
    std::string ItemId; // of the friendship
    std::string UserName;
    int32_t Avatar = 0;
    std::string BaseCityName;
    std::string BaseId;
    Vector2 BaseTileLocation;
    uint32_t BaseParcelId = 0;
    DateTime FriendRequestAcceptedAt;
};

struct FriendsRetrieve {
    std::vector<Ref<FriendItem>> FriendsList;
};

struct SearchedPlayerItem {
    std::string UserName;
    uint32_t Avatar = 0;
    std::string PlayerId;
    bool FriendRequestAlreadySent = false;
};

// A found player as a friend, as far as the search tells.
inline void Convert(const SearchedPlayerItem& player, FriendItem& record) {
    record.ItemId = player.PlayerId;
    record.UserName = player.UserName;
    record.Avatar = int32_t(player.Avatar);
}

struct InitiateFriendRequest {
    std::string FriendRequestLink;
};

struct ReferralLinkRetrieve {
    std::string ReferralLink;
    std::string ReferralTextId; // ends the key of the text that goes with the link
};

} // namespace Palvo::inline Api::inline Poco
