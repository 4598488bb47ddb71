#include "stores/base/InstallBaseStore.h"

#include "core/Container.h"
#include "stores/base/BaseBuildingRefreshManager.h"
#include "stores/base/BaseLoader.h"
#include "stores/base/BaseProviderBridge.h"
#include "stores/base/BuildingFollowUps.h"
#include "stores/base/FinishReminders.h"

namespace Palvo {

void InstallBaseStore(Container& container) {
    container.Bind<IBaseProvider>().To<BaseProviderBridge>().Eager(); // it must not miss a signal
    container.Bind<IInitializable>().To<BaseBuildingRefreshManager>();
    container.BindEach<BaseLoader, BuildingFollowUps, FinishReminders>();
}

} // namespace Palvo
