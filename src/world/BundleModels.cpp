#include "world/BundleModels.h"

#include "bundles/Bundle.h"
#include "core/Background.h"
#include "engine/models/MeshGeometry.h"
#include "foundation/contracts/IAssetBundleProvider.h"

#include <functional>

namespace Palvo {
namespace {

constexpr const char *whole = "*", *fromAfar = "~";
constexpr size_t mostUnused = 12 << 20; // bytes

size_t SizeOf(const Mesh& mesh) {
    return mesh.Vertices.size() * sizeof(MeshVertex) + mesh.Indices.size() * sizeof(uint32_t) +
           (mesh.WhenSmall ? SizeOf(*mesh.WhenSmall) : 0);
}

} // namespace

Promise<> BundleModels::Load() {
    if (_isLoaded) return Promise<>::Resolved();
    return _assetBundleProvider.Models().Then(this, [this](const Ref<const Bundle>& bundle) {
        if (std::exchange(_isLoaded, true)) return;
        _palettes.clear();
        for (const Asset& asset : bundle->Assets)
            if (asset.Type == AssetType::Document) _library.Read(asset.Data);
    });
}

Promise<> BundleModels::Prepare(const std::string& recipe) {
    if (_meshes.contains({recipe, whole, 1, {}})) return Promise<>::Resolved();
    return Load()
        .Then(this,
              [this, recipe] {
                  return InBackground(_worker, _timers, this, [&library = _library, recipe] {
                      Meshes meshes;
                      const auto add = [&](const std::string& node) {
                          const Key key{recipe, node, 1, {}};
                          if (const Mesh mesh = Build(library, key); !mesh.Vertices.empty())
                              meshes[key] = HoldOnce(mesh);
                      };
                      if (const ModelRecipe* found = library.Find(recipe)) {
                          for (const char* node : {whole, ""}) add(node);
                          for (const auto& [node, place] : found->Nodes) add(node);
                      }
                      return meshes;
                  });
              })
        .Then(this, [this](const Meshes& meshes) { _meshes.insert(meshes.begin(), meshes.end()); });
}

std::shared_ptr<const Mesh> BundleModels::Get(const std::string& recipe, int level, BuildingSkinEnum skin) {
    return Find({recipe, whole, level, skin});
}

std::shared_ptr<const Mesh> BundleModels::GetFromAfar(const std::string& recipe, int level,
                                                      BuildingSkinEnum skin) {
    const auto large = Find({recipe, fromAfar, level, skin});
    return large ? large : Get(recipe, level, skin);
}

std::shared_ptr<const Mesh> BundleModels::GetNode(const std::string& recipe, const std::string& node,
                                                  int level, BuildingSkinEnum skin) {
    return Find({recipe, node, level, skin});
}

Mesh BundleModels::Build(const ModelLibrary& library, const Key& key, ModelDetail detail) {
    const auto& [recipe, node, level, skin] = key;
    const ModelRecipe* found = library.Find(recipe);
    if (!found) return {};
    const Palette colors = library.ColorsOf(ToString(skin));
    Mesh built = node == fromAfar ? found->Build(level, colors, ModelDetail::Tiny)
                 : node == whole  ? found->Build(level, colors, detail)
                                  : found->BuildNode(node, level, colors, detail);
    for (MeshVertex& vertex : built.Vertices) {
        for (float& coordinate : vertex.Position) coordinate *= CellSize;
        for (const int axis : {0, 2}) {
            vertex.Position[axis] *= -1;
            vertex.Normal[axis] *= -1;
        }
    }
    return built;
}

std::shared_ptr<const Mesh> BundleModels::Find(const Key& key) {
    if (!_library.Find(std::get<0>(key))) return nullptr;
    const auto [place, isNew] = _meshes.try_emplace(key);
    if (isNew)
        if (Mesh built = Build(_library, key); !built.Vertices.empty()) {
            Mesh small = Build(_library, key, ModelDetail::Small);
            if (small.TriangleCount() < built.TriangleCount())
                built.WhenSmall = _pool.Share(std::move(small));
            place->second = _pool.Share(std::move(built));
        }
    const std::shared_ptr<const Mesh> found = place->second;
    if (found) _asked[found.get()] = ++_questions;
    if (isNew) LetGoOfUnused();
    return found;
}

void BundleModels::LetGoOfUnused() {
    std::map<const Mesh*, long> holders; // here
    for (const auto& [key, mesh] : _meshes)
        if (mesh) ++holders[mesh.get()];
    // Those that were asked for last come first. What was prepared waits for its place.
    std::map<uint64_t, const Mesh*, std::greater<>> unused;
    for (const auto& [key, mesh] : _meshes)
        if (mesh && !mesh->Packed && mesh.use_count() == holders[mesh.get()])
            unused[_asked[mesh.get()]] = mesh.get();
    size_t size = 0;
    for (const auto& [asked, mesh] : unused) {
        size += SizeOf(*mesh);
        if (size <= mostUnused) continue;
        _asked.erase(mesh);
        std::erase_if(_meshes, [mesh](const auto& entry) { return entry.second.get() == mesh; });
    }
}

Color BundleModels::ColorOf(const std::string& name, BuildingSkinEnum skin) {
    const auto [palette, isNew] = _palettes.try_emplace(skin);
    if (isNew) palette->second = _library.ColorsOf(ToString(skin));
    const Color* color = palette->second.Find(name);
    return color ? *color : Color::White();
}

} // namespace Palvo
