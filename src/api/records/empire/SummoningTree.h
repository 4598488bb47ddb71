#pragma once

#include "core/DateTime.h"
#include "core/Ref.h"
#include "protocol/enumerations/Army.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

// The summoning tree of an empire, where members ask for troops and others give them.
namespace Palvo::inline Api::inline Poco {

struct BarrackUnit;

struct SummonedTroopItem {
    std::string Id;
    TroopTypeEnum TroopType{};
    uint32_t Level = 0;
};

struct TroopSummonRequest {
    std::string Id;
    std::string Username;
    uint32_t Avatar = 0;
    bool IsPlayer = false;
    int32_t CurrentArmySpace = 0; // filled so far
    int32_t TotalArmySpace = 0;
    std::vector<SummonedTroopItem> SummonedTroops;
};

struct SummoningTreeRetrieve {
    std::vector<Ref<TroopSummonRequest>> TroopSummonRequests;
    std::optional<DateTime> NextBattleEventStartAt; // of the empire
};

struct SummoningTreeDonation {
    Ref<TroopSummonRequest> UpdatedSummonRequest;
    std::vector<Ref<BarrackUnit>> AvailableTroopUnits; // of the donor
    std::vector<Ref<BarrackUnit>> TrainingTroopsUnits;
};

} // namespace Palvo::inline Api::inline Poco
