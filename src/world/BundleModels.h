#pragma once

#include "core/Owner.h"
#include "engine/models/MeshPool.h"
#include "engine/models/ModelLibrary.h"
#include "world/IModels.h"

#include <map>
#include <tuple>

namespace Palvo {

class IAssetBundleProvider;

class BundleModels final : public IModels, private Owner {
public:
    explicit BundleModels(IAssetBundleProvider& assetBundleProvider)
        : _assetBundleProvider(assetBundleProvider) {}

    Promise<> Load() override;
    std::shared_ptr<const Mesh> Get(const std::string& recipe, int level, BuildingSkinEnum skin) override;
    std::shared_ptr<const Mesh> GetNode(const std::string& recipe, const std::string& node, int level,
                                        BuildingSkinEnum skin, ModelDetail detail) override;
    const ModelRecipe* Recipe(const std::string& recipe) override { return _library.Find(recipe); }
    Color ColorOf(const std::string& name, BuildingSkinEnum skin) override;

private:
    // Builds what is asked for the first time. The whole model is the node "*".
    std::shared_ptr<const Mesh> Find(const std::string& recipe, const std::string& node, int level,
                                     BuildingSkinEnum skin, ModelDetail detail = ModelDetail::Full);

    IAssetBundleProvider& _assetBundleProvider;
    ModelLibrary _library;
    MeshPool _pool;
    bool _isLoaded = false;
    std::map<std::tuple<std::string, std::string, int, BuildingSkinEnum, ModelDetail>,
             std::shared_ptr<const Mesh>>
        _meshes;
};

} // namespace Palvo
