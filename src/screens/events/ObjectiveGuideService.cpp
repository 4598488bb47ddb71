#include "screens/events/ObjectiveGuideService.h"

#include "foundation/contracts/ITutorialService.h"
#include "protocol/enumerations/Notifications.h"
#include "ui/ErrorNotices.h"

#include <algorithm>

namespace Palvo {

bool ObjectiveGuideService::ObjectiveGuideAvailable(AchievementTypeEnum achievementType) {
    using enum AchievementTypeEnum;
    constexpr AchievementTypeEnum available[] = {
        FirstResident,     GoldCoffers,   LumberStorage1,          ShopDeals1,
        TreasureFinder,    DealerCaller,  MatchmakingBattleVictor, TurretBuilder,
        AdvancedGreatHall, MortarBuilder, AdvancedBarracks};
    return std::ranges::count(available, achievementType) > 0;
}

IObjectiveGuide* ObjectiveGuideService::CreateObjectiveGuide(AchievementTypeEnum achievementType) {
    if (_tutorial.IsInTutorial()) {
        _notices.Show("TaskListEntryViewModel.InTutorial",
                      "Cannot start objective guide while in the tutorial");
        return nullptr;
    }
    if (_guide && _guide->IsRunning()) _guide->Stop();
    _guide = Make(achievementType);
    _guide->Run();
    return _guide.get();
}

Owned<IObjectiveGuide> ObjectiveGuideService::Make(AchievementTypeEnum achievementType) const {
    for (IObjectiveGuideFactory* factory : _factories)
        if (Owned<IObjectiveGuide> guide = factory->Create(achievementType)) return guide;
    return MakeOwned<DefaultObjectiveGuide>(_notices);
}

void DefaultObjectiveGuide::Run() {
    _notices.Show("ObjectiveGuide.Default", "Finish this objective to get one step closer the prize!");
}

} // namespace Palvo
