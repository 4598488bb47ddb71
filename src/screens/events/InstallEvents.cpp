#include "screens/events/InstallEvents.h"

#include "screens/Screen.h"
#include "screens/events/ObjectiveButtonViewModel.h"
#include "screens/events/ObjectivesViewModel.h"

namespace Palvo {

void InstallEvents(Container& container) {
    container.BindEach<ObjectiveButtonViewModel, TaskListEntryViewModel::Needs>();
    BindScreen<ObjectivesViewModel>(container, "Objectives");
}

} // namespace Palvo
