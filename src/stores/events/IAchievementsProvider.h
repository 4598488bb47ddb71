/*
 * Sets out what can be asked about achievements and objectives, and how a provider is filled with
 * them. The getters give promises, so a caller may ask before the record is there.
 */
#pragma once

#include "core/DateTime.h"
#include "core/OrderedMap.h"
#include "core/Promise.h"
#include "core/Ref.h"
#include "core/Signal.h"

#include <cstdint>
#include <optional>
#include <vector>

namespace Palvo::inline Communication::inline Protobuf {
// The fixed underlying type lets this header use the enum without its definition, which has to
// name the same type.
enum class AchievementTypeEnum : int32_t;
} // namespace Palvo::inline Communication::inline Protobuf

namespace Palvo::inline Api::inline Poco {
struct Achievement;
struct CollectedReward;
struct PlayerAchievements;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

// The player's achievements and objectives.
class IAchievementsProvider {
public:
    virtual ~IAchievementsProvider() = default;
    // Carries the type and the new record of a single achievement.
    Event<AchievementTypeEnum, const Ref<Achievement>&> OnAchievementUpdated;
    Event<> OnAchievementsReset;

    virtual Promise<OrderedMap<AchievementTypeEnum, Ref<Achievement>>> GetAllAchievments() = 0;
    virtual Promise<Ref<Achievement>> GetAchievement(AchievementTypeEnum achievementType) = 0;
    virtual Promise<bool> HasCheckedAchievement(AchievementTypeEnum achievementType) = 0;
    // Empty if no reset time is set.
    virtual Promise<std::optional<DateTime>> GetResetAt() = 0;
    virtual Promise<DateTime> GetActiveAt() = 0;
    virtual Promise<Ref<CollectedReward>> CollectReward() = 0;
    virtual Promise<> CheckAchievements(const std::vector<AchievementTypeEnum>& achievementTypes) = 0;
    virtual Promise<> UpdateAchievement(AchievementTypeEnum achievementType,
                                        const Ref<Achievement>& newAchievement) = 0;
    // Takes a record that the caller already has, which saves a request.
    virtual void Setup(const Ref<PlayerAchievements>& playerAchievements) = 0;
    virtual Promise<> Setup() = 0; // asks the server
};

} // namespace Palvo
