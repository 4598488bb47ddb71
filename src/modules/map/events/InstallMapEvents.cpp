/*
 * Registers the events provider, the list, the popups and their signal with the container. The
 * provider and the popup are created eagerly because they listen to signals, and one fired before
 * they exist would pass them by.
 */
#include "modules/map/events/InstallMapEvents.h"

#include "modules/map/events/EventPopupScreen.h"
#include "modules/map/events/EventsProviderBridge.h"
#include "modules/map/events/EventsViewModel.h"
#include "modules/map/events/StrongholdWarLearnMorePopupViewModel.h"
#include "screens/Screen.h"
#include "stores/events/EventPopupSignal.h"

namespace Palvo {

void InstallMapEvents(Container& container) {
    container.Bind<IEventsProvider>().To<EventsProviderBridge>().Eager(); // hears of the first tile
    // The needs of the entries are bound as well, since EventsViewModel takes them by reference.
    container.BindEach<EventPopupSignal, EventsListEntryViewModel::Needs>();
    BindScreen<EventsViewModel>(container, "Events", ScreenLook::WithResources);
    container.Bind<EventPopupViewModel>().To<EventPopupViewModel>().Eager(); // hears which event opens
    container.Bind<IMapScreen>().To<EventPopupScreen>();
    BindScreen<StrongholdWarLearnMorePopupViewModel>(container, "StrongholdWarLearnMorePopup");
}

} // namespace Palvo
