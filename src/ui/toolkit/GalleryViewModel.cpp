#include "ui/toolkit/GalleryViewModel.h"

#include "bundles/Bundle.h"
#include "core/Container.h"
#include "engine/GameWindow.h"
#include "engine/scene/Scene.h"
#include "engine/views/Views.h"
#include "ui/adapters/ViewServices.h"
#include "ui/services/AssetBundleTextProvider.h"
#include "ui/toolkit/SampleBundles.h"

namespace Palvo {
namespace {

struct Gallery final : Component {
    explicit Gallery(Container& container)
        : Texts(container.Create<AssetBundleTextProvider>(Bundles)),
          Services(container.Create<ViewServices>(static_cast<ITextProvider&>(*Texts))) {
        Texts->Initialize();
        container.Resolve<GameWindow>().Layer(0).Show({ViewModel.get()});
    }

    SampleBundles Bundles;
    Owned<AssetBundleTextProvider> Texts;
    Owned<ViewServices> Services;
    Owned<GalleryViewModel> ViewModel = MakeOwned<GalleryViewModel>();
};

} // namespace

void ShowGallery(Container& container, Scene& scene) { scene.Add("Gallery").Add<Gallery>(container); }

} // namespace Palvo

#include "moc_GalleryViewModel.cpp"
