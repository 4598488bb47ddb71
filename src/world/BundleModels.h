#pragma once

#include "core/Owner.h"
#include "engine/models/ModelLibrary.h"
#include "world/IModels.h"

#include <cstdint>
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
                                        BuildingSkinEnum skin) override;
    const ModelRecipe* Recipe(const std::string& recipe) override { return _library.Find(recipe); }
    Color ColorOf(const std::string& name, BuildingSkinEnum skin) override;

private:
    // Builds what is not there. The whole model is the node "*".
    std::shared_ptr<const Mesh> Find(const std::string& recipe, const std::string& node, int level,
                                     BuildingSkinEnum skin);

    // Of what nobody shows any more, keeps what was asked for last: a player soon comes back to a place.
    void LetGoOfUnused();

    struct Built {
        std::shared_ptr<const Mesh> Model; // empty if there is nothing to see
        uint64_t Asked = 0;                // greater than that of all that were asked for before
    };

    IAssetBundleProvider& _assetBundleProvider;
    ModelLibrary _library;
    bool _isLoaded = false;
    std::map<std::tuple<std::string, std::string, int, BuildingSkinEnum>, Built> _built;
    uint64_t _asked = 0;
};

} // namespace Palvo
