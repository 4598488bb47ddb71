/*
 * Describes boards of players and empires in two forms: the Dto structs mirror the documents, and
 * the entry structs put a shared base of name, icon and count under the fields of their own kind.
 * Convert fills the second form from the first. It does not set the time, so a board is complete
 * only after the caller has done so.
 */
#pragma once

#include "core/DateTime.h"
#include "core/Ref.h"
#include "core/Vector2.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace Palvo::inline Api::inline Poco {

// The conversions build entries with positional braces, so moving or inserting a field here
// changes what they fill.
struct BaseLeaderboardEntry {
    std::string Name;
    int32_t IconId = 0;     // the avatar of a player, the flag of an empire
    int32_t CrownCount = 0; // what the board ranks by

    bool operator==(const BaseLeaderboardEntry&) const = default;
};

struct LeaderboardEntry : BaseLeaderboardEntry {
    std::string BaseId;
    Vector2 BaseTileLocation;
    uint32_t BaseParcelId = 0;

    // Without its own comparison the type would fall back on the base's, and entries that differ
    // only in their location would count as equal.
    bool operator==(const LeaderboardEntry&) const = default;
};

struct EmpireLeaderboardEntry : BaseLeaderboardEntry {
    std::string EmpireId;

    bool operator==(const EmpireLeaderboardEntry&) const = default;
};

struct SeasonalLeaderboardEntry : BaseLeaderboardEntry {
    bool operator==(const SeasonalLeaderboardEntry&) const = default;
};

struct TerritoryWarsLeaderboardEntry : EmpireLeaderboardEntry {
    uint32_t OwnedLandSize = 0;

    bool operator==(const TerritoryWarsLeaderboardEntry&) const = default;
};

template <class T> struct Leaderboard {
    DateTime LastUpdatedAt;                           // from the answer's header
    // Unset on a new board until a document with a list is converted; a list without entries makes
    // it set but empty.
    std::optional<std::vector<T>> LeaderboardEntries; // in the order of the document
};

// The documents that the server publishes, read from JSON.

struct LeaderboardEntryDto {
    std::string UserName;
    int32_t Avatar = 0;
    std::string BaseId;
    std::string BaseTileLocation; // "x,y"
    uint32_t BaseParcelId = 0;
    int32_t CrownCount = 0;
};

struct EmpireLeaderboardEntryDto {
    std::string Name;
    int32_t FlagId = 0;
    std::string Id;
    int32_t Crowns = 0;
};

struct SeasonalLeaderboardEntryDto {
    std::string UserName;
    int32_t Avatar = 0;
    // Becomes the CrownCount of the entry, so seasonal boards are read through the same field as
    // the others.
    int32_t Count = 0;
};

struct TerritoryWarsLeaderboardEntryDto {
    std::string Name;
    int32_t FlagId = 0;
    std::string Id;
    int32_t Crowns = 0;
    // Unsigned like the field it fills: the braces of the conversion would reject a signed value
    // as narrowing.
    uint32_t OwnedLandSize = 0;
};

struct LeaderboardDto {
    std::optional<std::vector<LeaderboardEntryDto>> TopCrownPlayers;
};

struct EmpireLeaderboardDto {
    std::optional<std::vector<EmpireLeaderboardEntryDto>> TopCrownEmpires;
};

struct SeasonalLeaderboardDto {
    std::optional<std::vector<SeasonalLeaderboardEntryDto>> TopSeasonalPlayers;
};

struct TerritoryWarsLeaderboardDto {
    std::optional<std::vector<TerritoryWarsLeaderboardEntryDto>> TopTerritoryEmpires;
};

// What To<Ref<Leaderboard<...>>>(document) does; LastUpdatedAt is for the caller to set.
void Convert(const LeaderboardDto& document, Leaderboard<LeaderboardEntry>& board);
void Convert(const EmpireLeaderboardDto& document, Leaderboard<EmpireLeaderboardEntry>& board);
void Convert(const SeasonalLeaderboardDto& document, Leaderboard<SeasonalLeaderboardEntry>& board);
void Convert(const TerritoryWarsLeaderboardDto& document, Leaderboard<TerritoryWarsLeaderboardEntry>& board);

} // namespace Palvo::inline Api::inline Poco
