/*
 * Derives the phase of an event, the tiers reached and the player's share from the stored event
 * data. EventItem answers for one entry of the event list, EventDetails for the full event with
 * its participants. The phases compare against PalvoTime and split time without gaps: upcoming
 * before the start, over from the end on, happening in between. The figures about the player go
 * through FindPlayer and fall back to zero or false when the player is not among the participants.
 */
#include "api/records/events/Events.h"
#include "api/records/empire/EmpireEvents.h"

#include "foundation/PalvoTime.h"

#include <algorithm>

namespace Palvo::inline Api::inline Poco {
namespace {

// The result points into the given vector, so it holds only while that vector is unchanged; null
// when no participant is the player.
const EventParticipant* FindPlayer(const std::vector<EventParticipant>& participants) {
    const auto player =
        std::find_if(participants.begin(), participants.end(),
                     [](const EventParticipant& participant) { return participant.IsPlayer; });
    return player == participants.end() ? nullptr : &*player;
}

} // namespace

bool EventItem::IsActivated() const { return ActivatedAt && PalvoTime::UtcNow() > *ActivatedAt; }
// Without an expiry there is no activation to claim, so the answer is false; IsAvailable treats a
// missing end the other way round.
bool EventItem::IsClaimable() const {
    return ActivationExpiresAt && PalvoTime::UtcNow() < *ActivationExpiresAt;
}
bool EventItem::IsAvailable() const { return !EndAt || DateTime::SystemUtcNow() < *EndAt; }
bool EventItem::IsUpcoming() const { return PalvoTime::UtcNow() < StartAt; }
// The start belongs to the event and the end does not: at exactly EndAt the event is over.
bool EventItem::IsHappeningNow() const { return !IsUpcoming() && !IsEventOver(); }
bool EventItem::IsEventOver() const { return EndAt && *EndAt <= PalvoTime::UtcNow(); }

// Relies on -1 as the mark for no tier, so a tier numbered 0 counts as a prize.
bool EventItem::IsPrizeClaimable() const { return EventPrizeTier() >= 0; }

int32_t EventItem::EventPrizeTier() const {
    // Tiers are climbed one by one, from the lowest up to the first that is out of reach.
    std::vector<std::pair<uint32_t, int32_t>> tiers(DonationChestTiers.begin(), DonationChestTiers.end());
    // Pairs sort by tier number first, and the loop's early break depends on that order. With 100,
    // 300 and 500 for tiers 1 to 3, a contribution of 350 passes two and stops at the third,
    // giving 2.
    std::sort(tiers.begin(), tiers.end());
    int32_t reached = -1;
    for (const auto& [tier, contribution] : tiers) {
        if (PlayerContributionAmount < contribution) break;
        reached = int32_t(tier);
    }
    return reached;
}

bool EventDetails::IsUpcoming() const { return PalvoTime::UtcNow() < StartAt; }
bool EventDetails::IsHappeningNow() const { return !IsUpcoming() && !IsEventOver(); }
bool EventDetails::IsEventOver() const { return EndAt <= PalvoTime::UtcNow(); }

// Returns a position, not a tier's key: the number of entries before the first whose amount is
// above the total. With 100, 300 and 500, a total of 300 gives 2, and 500 or more gives 3.
int32_t EventDetails::GetTier() const {
    const auto beyond =
        std::find_if(DonationChestTiers.begin(), DonationChestTiers.end(),
                     [this](const auto& tier) { return int64_t(tier.second) > TotalDonationAmount; });
    return int32_t(beyond - DonationChestTiers.begin());
}

// Takes the amount of the highest-numbered tier, not the largest amount; 0 without tiers.
uint32_t EventDetails::MaxDonationAmount() const {
    const auto highest = std::max_element(DonationChestTiers.begin(), DonationChestTiers.end(),
                                          [](const auto& a, const auto& b) { return a.first < b.first; });
    return highest == DonationChestTiers.end() ? 0 : highest->second;
}

uint32_t EventDetails::TotalAmountDonatedByPlayer() const {
    const EventParticipant* player = FindPlayer(Participants);
    return player ? uint32_t(player->TotalDonationAmount) : 0;
}

// Stays false while the event still runs, however much the player has given.
bool EventDetails::HasNonzeroTotalDonationAmount() const {
    const EventParticipant* player = FindPlayer(Participants);
    return player && player->TotalDonationAmount > 0 && IsEventOver();
}

// The tier to fight now is the lowest with a base below full destruction, where 1 is full. With
// tier 1 at 1, tier 2 at 0.4 and tier 3 at 0 the answer is 2.
uint32_t EventDetails::GetStrongholdWarTier(const OrderedMap<uint32_t, EmpireEventBaseStats>& progress) {
    if (progress.IsEmpty()) return 1;
    uint32_t highest = 0;
    uint32_t lowestStanding = UINT32_MAX;
    for (const auto& [tier, base] : progress) {
        highest = std::max(highest, tier);
        if (base.TotalDestructionPercentage < 1) lowestStanding = std::min(lowestStanding, tier);
    }
    // When no base stands, lowestStanding is still UINT32_MAX and the highest tier is the result.
    return std::min(lowestStanding, highest);
}

// The highest number counts: an attack that broke off has one as well.
int32_t EventDetails::BattleAttemptsLeft() const {
    int32_t used = 0;
    if (const EventParticipant* player = FindPlayer(Participants))
        for (const auto& [number, attempt] : player->BattleAttempts) used = std::max(used, number);
    // With 3 attempts allowed and only number 2 on record, 1 is left; the floor of 0 covers
    // numbers above the maximum.
    return std::max(0, MaxBattleAttempts - used);
}

// Null when nothing is claimable or the tier reached has no prizes; otherwise the table still
// belongs to this event, so callers must not outlive it.
const OrderedMap<uint32_t, PrizeCrateItem>* EventDetails::StrongholdWarPrizesObtained() const {
    return IsPrizeClaimable ? EventPrizes.Find(StrongholdWarPlayerTierReached()) : nullptr;
}

} // namespace Palvo::inline Api::inline Poco
