#include "screens/events/InstallEvents.h"

#include "screens/Screen.h"
#include "screens/events/ContestPrizeDetailsViewModel.h"
#include "screens/events/ObjectiveButtonViewModel.h"
#include "screens/events/ObjectiveGuideService.h"
#include "screens/events/ObjectivesViewModel.h"
#include "screens/events/SeasonalContestDetailsViewModel.h"
#include "screens/events/SeasonalContestRewardCashPrizePopupViewModel.h"
#include "screens/events/ShownObjectiveLogger.h"

namespace Palvo {

void InstallEvents(Container& container) {
    container.Bind<IObjectiveGuideService>().To<ObjectiveGuideService>();
    container.BindEach<ObjectiveButtonViewModel, TaskListEntryViewModel::Needs, ShownObjectiveLogger>();
    BindScreen<SeasonalContestDetailsViewModel>(container, "SeasonalContestDetails");
    BindScreen<TerritoryWarsLearnMorePopupViewModel>(container, "TerritoryWarsDetails");
    BindScreen<ContestPrizeDetailsViewModel>(container, "PrizePayoutDetails");
    BindScreen<SeasonalContestRewardCashPrizePopupViewModel>(container, "SeasonalContestRewardPopup");
    BindScreen<ObjectivesViewModel>(container, "Objectives");
}

} // namespace Palvo
