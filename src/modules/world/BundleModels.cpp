#include "modules/world/BundleModels.h"

#include "bundles/Bundle.h"
#include "foundation/contracts/IAssetBundleProvider.h"

namespace Palvo {

Promise<> BundleModels::Load() {
    if (_isLoaded) return Promise<>::Resolved();
    return _assetBundleProvider.Models().Then(this, [this](const Ref<const Bundle>& bundle) {
        if (std::exchange(_isLoaded, true)) return;
        for (const Asset& asset : bundle->Assets)
            if (asset.Type == AssetType::Document) _library.Read(asset.Data);
    });
}

std::shared_ptr<const Mesh> BundleModels::Get(const std::string& recipe, int level, BuildingSkinEnum skin) {
    std::shared_ptr<const Mesh>& mesh = _meshes[{recipe, level, skin}];
    if (mesh || !_library.Find(recipe)) return mesh;
    Mesh built = _library.Build(recipe, level, ToString(skin));
    for (MeshVertex& vertex : built.Vertices)
        for (float& coordinate : vertex.Position) coordinate *= CellSize;
    return mesh = std::make_shared<const Mesh>(std::move(built));
}

Color BundleModels::ColorOf(const std::string& name, BuildingSkinEnum skin) {
    const Palette palette = _library.ColorsOf(ToString(skin));
    const Color* color = palette.Find(name);
    return color ? *color : Color::White();
}

} // namespace Palvo
