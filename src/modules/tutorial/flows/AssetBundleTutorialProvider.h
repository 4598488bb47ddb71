/*
 * Loads the tutorial flows at the first lookup and keeps them by identifier for the later ones.
 */
#pragma once

#include "core/Owner.h"
#include "foundation/contracts/ITutorialProvider.h"

#include <map>
#include <optional>
#include <vector>

namespace Palvo {

class IAssetBundleProvider;
class TutorialFlow;
struct Bundle;

// The tutorials of the content. They are read once; everybody gets the same flow.
class AssetBundleTutorialProvider final : public ITutorialProvider, private Owner {
public:
    explicit AssetBundleTutorialProvider(IAssetBundleProvider& bundles) : _bundles(bundles) {}

    Promise<Ref<ITutorialFlow>> GetTutorialFlow(const std::string& identifier) override;
    Promise<Ref<TutorialFlow>> FindFlow(const std::string& identifier);
    Promise<std::vector<Ref<TutorialFlow>>> GetAllTutorialFlows();

private:
    Promise<> SetupTutorialFlows();
    void Read(const Ref<const Bundle>& bundle);

    // Must outlive this object, which keeps no share in it.
    IAssetBundleProvider& _bundles;
    // While this is empty, a lookup starts or joins a loading.
    std::map<std::string, Ref<TutorialFlow>> _flows;
    // The latest attempt; none before the first lookup.
    std::optional<Promise<>> _loading;
};

} // namespace Palvo
