/*
 * Fills the container for the base tests. The fakes are members of the fixture and are bound as
 * instances; InstallBaseData adds the real services, and NoScenery and ChosenBuilding come last.
 */
#include "modules/base/data/tests/BaseFixture.h"

#include "ui/ErrorNotices.h"

namespace Palvo {

void BaseFixture::Install() {
    Services.Bind<IBaseViewer>().ToInstance(Viewer);
    Services.Bind<IAssetBundleProvider>().ToInstance(Bundles);
    Services.Bind<IDialogService>().ToInstance(Dialogs);
    Services.Bind<ILoadingScreenService>().ToInstance(LoadingScreens);
    Services.BindSelf<ErrorNotices>();
    InstallBaseData(Services);
    Services.Bind<IBaseViewPlatform, IBaseViewBackground>().To<NoScenery>().StandIn();
    Services.Bind<IUpgradeProvider>().To<ChosenBuilding>().StandIn();
}

} // namespace Palvo
