#include "modules/base/data/tests/BaseFixture.h"

namespace Palvo {

void BaseFixture::Install() {
    Services.Bind<IBaseViewer>().ToInstance(Viewer);
    Services.Bind<IAssetBundleProvider>().ToInstance(Bundles);
    Services.Bind<IDialogService>().ToInstance(Dialogs);
    Services.Bind<ILoadingScreenService>().ToInstance(LoadingScreens);
    InstallBaseData(Services);
    Services.Bind<IBaseViewPlatform, IBaseViewBackground>().To<NoScenery>().StandIn();
    Services.Bind<IUpgradeProvider>().To<ChosenBuilding>().StandIn();
}

} // namespace Palvo
