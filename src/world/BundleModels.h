#pragma once

#include "core/Owner.h"
#include "core/WorkerPool.h"
#include "engine/models/MeshPool.h"
#include "engine/models/ModelLibrary.h"
#include "world/IModels.h"

#include <cstdint>
#include <map>
#include <tuple>

namespace Palvo {

class IAssetBundleProvider;
class PromiseTimerRunner;

class BundleModels final : public IModels, private Owner {
public:
    BundleModels(IAssetBundleProvider& assetBundleProvider, PromiseTimerRunner& timers)
        : _assetBundleProvider(assetBundleProvider), _timers(timers) {}

    Promise<> Load() override;
    Promise<> Prepare(const std::string& recipe) override;
    std::shared_ptr<const Mesh> Get(const std::string& recipe, int level, BuildingSkinEnum skin) override;
    std::shared_ptr<const Mesh> GetFromAfar(const std::string& recipe, int level,
                                            BuildingSkinEnum skin) override;
    std::shared_ptr<const Mesh> GetNode(const std::string& recipe, const std::string& node, int level,
                                        BuildingSkinEnum skin) override;
    const ModelRecipe* Recipe(const std::string& recipe) override { return _library.Find(recipe); }
    Color ColorOf(const std::string& name, BuildingSkinEnum skin) override;

private:
    // A recipe, its node, level and skin. The whole model is the node "*", and "~" from afar.
    using Key = std::tuple<std::string, std::string, int, BuildingSkinEnum>;
    using Meshes = std::map<Key, std::shared_ptr<const Mesh>>;

    static Mesh Build(const ModelLibrary& library, const Key& key, ModelDetail detail = ModelDetail::Full);
    // Builds what is not there.
    std::shared_ptr<const Mesh> Find(const Key& key);
    // Of what nobody shows any more, keeps what was asked for last: a player soon comes back to a place.
    void LetGoOfUnused();

    IAssetBundleProvider& _assetBundleProvider;
    PromiseTimerRunner& _timers;
    ModelLibrary _library; // does not change once it is loaded
    bool _isLoaded = false;
    std::map<BuildingSkinEnum, Palette> _palettes; // that were asked for a colour
    MeshPool _pool;
    Meshes _meshes;
    std::map<const Mesh*, uint64_t> _asked; // when, as a number that grows
    uint64_t _questions = 0;
    WorkerPool _worker{1};
};

} // namespace Palvo
