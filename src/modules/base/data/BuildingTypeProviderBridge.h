#pragma once

#include "core/Lifecycle.h"
#include "core/Owner.h"
#include "stores/base/IBuildingTypeProvider.h"

namespace Palvo {

class IAssetBundleProvider;

// Joins the kinds that the server allows with the recipes of the "models" bundle that draw them. A recipe
// bears the name of its kind.
class BuildingTypeProviderBridge final : public IBuildingTypeProvider, public IInitializable, private Owner {
public:
    explicit BuildingTypeProviderBridge(IAssetBundleProvider& assetBundleProvider)
        : _assetBundleProvider(assetBundleProvider) {}

    void Initialize() override; // has the models fetched before the first base needs them
    const Entries& BuildingTypes() override { return _buildingTypes; }
    void SetBuildingTypes(Entries buildingTypes) override { _buildingTypes = std::move(buildingTypes); }
    Promise<Entries> InitializeBuildingTypes(const Ref<BaseInfo>& curBaseInfo,
                                             const Entries& listToUse) override;

private:
    IAssetBundleProvider& _assetBundleProvider;
    Entries _buildingTypes;
};

} // namespace Palvo
