#pragma once

#include "core/Enumeration.h"
#include "core/Vector2.h"

#include <cstdint>
#include <string>

namespace Palvo::inline Api::inline Poco {

// Why a base is opened.
ENUMERATION(EntryIntentEnum, PlayerBaseView = 0, EnemyBaseView = 1, Matchmaking = 2, Retaliation = 3,
            VisitBase = 4, SkinPreview = 5, FriendsList = 6, BaseSkinShop_Deprecated = 7, Leaderboard = 8,
            UserProfile = 9, Inbox = 10, PlayerSearch = 11, BattleReplay = 12, BuildMenuDefense = 13,
            BuildMenuResource = 14, BuildMenuBase = 15, WebView = 16, ScoutEmpireEventBattleBase = 17,
            StrongHoldWarsBattleReplay = 18)

// Which base of an empire war to open, and what for.
struct StrongholdWarsOptions {
    int32_t Tier = 0;
    bool CanAttack = false;   // else it is only looked at
    bool IsEnemyBase = false; // one that the enemies attack, not the player's empire
    std::string EmpireId;
    std::string EventId;
};

// The base to show next.
struct BaseInfo {
    using EntryIntentEnum = Poco::EntryIntentEnum;
    struct RetaliationOptions {
        std::string InboxId; // of the entry from which the player strikes back
    };

    std::string BaseID; // for replays the battle's identifier
    uint32_t TileX = 0;
    uint32_t TileY = 0;
    uint32_t ParcelID = 0;
    bool IsPlayers = false;
    Poco::EntryIntentEnum EntryIntent{};
    RetaliationOptions RetaliationEntryOptions;
    Poco::StrongholdWarsOptions StrongholdWarsOptions;

    // Of an opponent that matchmaking has found.
    std::string MatchedEmpireName;
    uint32_t MatchedEmpireFlagID = 0;
    float MatchedBaseLong = 0;
    float MatchedBaseLat = 0;
    std::string MatchedCityName;
    std::string MatchedCountry;
    std::string MatchedPlayer;
    uint32_t MatchedAvatar = 0;
};

// The figures of a player's profile.
struct ProfileStats {
    std::string BaseId;
    Vector2 BaseTileLocation;
    uint32_t BaseParcelId = 0;
    uint32_t TotalBattles = 0;
    double BattleWinPercentage = 0; // a fraction of 1
    uint32_t Avatar = 0;
    int32_t TotalCrowns = 0;
    std::string EmpireId; // empty without an empire
};

} // namespace Palvo::inline Api::inline Poco
