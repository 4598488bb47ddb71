#include "modules/tutorial/InstallTutorial.h"

#include "core/Container.h"
#include "modules/tutorial/FakeBattleTutorialResourceProvider.h"
#include "modules/tutorial/TutorialMedia.h"
#include "modules/tutorial/TutorialService.h"
#include "modules/tutorial/TutorialViewModel.h"
#include "modules/tutorial/flows/AssetBundleTutorialProvider.h"

namespace Palvo {

void InstallTutorial(Container& container, Scene&) {
    container.BindEach<TutorialViewModel, TutorialMedia>();
    container.Bind<AssetBundleTutorialProvider, ITutorialProvider>().To<AssetBundleTutorialProvider>();
    container.Bind<ITutorialService>().To<TutorialService>();
    container.Bind<ITutorialResourceProvider>().To<FakeBattleTutorialResourceProvider>();
}

} // namespace Palvo
