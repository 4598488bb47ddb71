#pragma once

#include "core/Owner.h"
#include "engine/models/ModelLibrary.h"
#include "modules/world/IModels.h"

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
    Color ColorOf(const std::string& name, BuildingSkinEnum skin) override;

private:
    IAssetBundleProvider& _assetBundleProvider;
    ModelLibrary _library;
    bool _isLoaded = false;
    std::map<std::tuple<std::string, int, BuildingSkinEnum>, std::shared_ptr<const Mesh>> _meshes;
};

} // namespace Palvo
