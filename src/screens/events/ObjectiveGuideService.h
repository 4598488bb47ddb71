#pragma once

#include "core/Container.h"
#include "screens/events/IObjectiveGuideService.h"

namespace Palvo {

class ErrorNotices;
class ITutorialService;

class ObjectiveGuideService final : public IObjectiveGuideService {
public:
    ObjectiveGuideService(ITutorialService& tutorial, ErrorNotices& notices,
                          Every<IObjectiveGuideFactory> factories)
        : _tutorial(tutorial), _notices(notices), _factories(std::move(factories)) {}

    bool ObjectiveGuideAvailable(AchievementTypeEnum achievementType) override;
    IObjectiveGuide* CreateObjectiveGuide(AchievementTypeEnum achievementType) override;

private:
    Owned<IObjectiveGuide> Make(AchievementTypeEnum achievementType) const;

    ITutorialService& _tutorial;
    ErrorNotices& _notices;
    const Every<IObjectiveGuideFactory> _factories;
    Owned<IObjectiveGuide> _guide; // the last one, running or not
};

// For objectives that are reached anywhere: a word of encouragement.
class DefaultObjectiveGuide final : public IObjectiveGuide {
public:
    explicit DefaultObjectiveGuide(ErrorNotices& notices) : _notices(notices) {}

    bool IsRunning() const override { return false; } // it has said all at once
    void Run() override;
    void Stop() override {}

private:
    ErrorNotices& _notices;
};

} // namespace Palvo
