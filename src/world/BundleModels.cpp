#include "world/BundleModels.h"

#include "bundles/Bundle.h"
#include "foundation/contracts/IAssetBundleProvider.h"

namespace Palvo {
namespace {

constexpr const char* whole = "*";

} // namespace

Promise<> BundleModels::Load() {
    if (_isLoaded) return Promise<>::Resolved();
    return _assetBundleProvider.Models().Then(this, [this](const Ref<const Bundle>& bundle) {
        if (std::exchange(_isLoaded, true)) return;
        for (const Asset& asset : bundle->Assets)
            if (asset.Type == AssetType::Document) _library.Read(asset.Data);
    });
}

std::shared_ptr<const Mesh> BundleModels::Get(const std::string& recipe, int level, BuildingSkinEnum skin) {
    return Find(recipe, whole, level, skin);
}

std::shared_ptr<const Mesh> BundleModels::GetNode(const std::string& recipe, const std::string& node,
                                                  int level, BuildingSkinEnum skin, ModelDetail detail) {
    return Find(recipe, node, level, skin, detail);
}

std::shared_ptr<const Mesh> BundleModels::Find(const std::string& recipe, const std::string& node, int level,
                                               BuildingSkinEnum skin, ModelDetail detail) {
    const ModelRecipe* found = _library.Find(recipe);
    if (!found) return nullptr;
    const auto [place, isNew] = _meshes.try_emplace({recipe, node, level, skin, detail});
    if (!isNew) return place->second;
    const Palette colors = _library.ColorsOf(ToString(skin));
    Mesh built = node == whole ? found->Build(level, colors) : found->BuildNode(node, level, colors, detail);
    if (built.Vertices.empty()) return nullptr;
    for (MeshVertex& vertex : built.Vertices) {
        for (float& coordinate : vertex.Position) coordinate *= CellSize;
        for (const int axis : {0, 2}) {
            vertex.Position[axis] *= -1;
            vertex.Normal[axis] *= -1;
        }
    }
    return place->second = _pool.Share(std::move(built));
}

Color BundleModels::ColorOf(const std::string& name, BuildingSkinEnum skin) {
    const Palette palette = _library.ColorsOf(ToString(skin));
    const Color* color = palette.Find(name);
    return color ? *color : Color::White();
}

} // namespace Palvo
