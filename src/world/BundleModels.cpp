#include "world/BundleModels.h"

#include "bundles/Bundle.h"
#include "foundation/contracts/IAssetBundleProvider.h"

#include <algorithm>
#include <functional>
#include <vector>

namespace Palvo {
namespace {

constexpr const char* whole = "*";
constexpr size_t mostUnused = 12 << 20; // bytes

size_t SizeOf(const Mesh& mesh) {
    return mesh.Vertices.size() * sizeof(mesh.Vertices[0]) + mesh.Indices.size() * sizeof(mesh.Indices[0]);
}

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
                                                  int level, BuildingSkinEnum skin) {
    return Find(recipe, node, level, skin);
}

std::shared_ptr<const Mesh> BundleModels::Find(const std::string& recipe, const std::string& node, int level,
                                               BuildingSkinEnum skin) {
    const ModelRecipe* found = _library.Find(recipe);
    if (!found) return nullptr;
    const auto [place, isNew] = _built.try_emplace({recipe, node, level, skin});
    Built& wanted = place->second;
    wanted.Asked = ++_asked;
    if (!isNew) return wanted.Model;
    const Palette colors = _library.ColorsOf(ToString(skin));
    Mesh built = node == whole ? found->Build(level, colors) : found->BuildNode(node, level, colors);
    if (built.Vertices.empty()) return nullptr;
    for (MeshVertex& vertex : built.Vertices) {
        for (float& coordinate : vertex.Position) coordinate *= CellSize;
        for (const int axis : {0, 2}) {
            vertex.Position[axis] *= -1;
            vertex.Normal[axis] *= -1;
        }
    }
    const auto model = wanted.Model = std::make_shared<const Mesh>(std::move(built));
    LetGoOfUnused();
    return model;
}

void BundleModels::LetGoOfUnused() {
    std::vector<decltype(_built)::iterator> unused;
    for (auto one = _built.begin(); one != _built.end(); ++one)
        if (one->second.Model.use_count() == 1) unused.push_back(one);
    std::ranges::sort(unused, std::greater(), [](const auto& one) { return one->second.Asked; });
    size_t kept = 0;
    for (const auto& one : unused) {
        kept += SizeOf(*one->second.Model);
        if (kept > mostUnused) _built.erase(one);
    }
}

Color BundleModels::ColorOf(const std::string& name, BuildingSkinEnum skin) {
    const Palette palette = _library.ColorsOf(ToString(skin));
    const Color* color = palette.Find(name);
    return color ? *color : Color::White();
}

} // namespace Palvo
