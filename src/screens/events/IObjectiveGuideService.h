#pragma once

#include "core/Owned.h"

#include <cstdint>

namespace Palvo::inline Communication::inline Protobuf {
enum class AchievementTypeEnum : int32_t;
}

namespace Palvo {

// Leads the player, button by button, to the place where an objective is reached. It never acts for them.
class IObjectiveGuide {
public:
    virtual ~IObjectiveGuide() = default;
    virtual bool IsRunning() const = 0;
    virtual void Run() = 0;
    virtual void Stop() = 0; // nothing that it has lit stays lit
};

// Makes the guides that lead through modules of the game.
class IObjectiveGuideFactory {
public:
    virtual ~IObjectiveGuideFactory() = default;
    virtual Owned<IObjectiveGuide> Create(AchievementTypeEnum achievementType) = 0; // or none
};

class IObjectiveGuideService {
public:
    virtual ~IObjectiveGuideService() = default;
    virtual bool ObjectiveGuideAvailable(AchievementTypeEnum achievementType) = 0;
    // Starts one in place of the last. None during a tutorial, which the player is told.
    virtual IObjectiveGuide* CreateObjectiveGuide(AchievementTypeEnum achievementType) = 0;
};

} // namespace Palvo
