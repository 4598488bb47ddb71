/*
 * Serves tutorial flows parsed from the text assets of the tutorial bundle. Lookups first go
 * through SetupTutorialFlows, which fetches the bundle while no flow is held, and Read then fills
 * the map from identifier to flow. The answers come from that map as shared pointers, so a stage
 * set through one of them shows for all other holders.
 */
#include "modules/tutorial/flows/AssetBundleTutorialProvider.h"

#include "core/Errors.h"
#include "core/Log.h"
#include "foundation/content/AssetBundleExtensions.h"
#include "foundation/contracts/IAssetBundleProvider.h"
#include "modules/tutorial/flows/TutorialFlow.h"

namespace Palvo {

Promise<Ref<ITutorialFlow>> AssetBundleTutorialProvider::GetTutorialFlow(const std::string& identifier) {
    return FindFlow(identifier).Then(this, [](const Ref<TutorialFlow>& flow) {
        return Ref<ITutorialFlow>(flow);
    });
}

Promise<Ref<TutorialFlow>> AssetBundleTutorialProvider::FindFlow(const std::string& identifier) {
    return SetupTutorialFlows().Then(this, [this, identifier] {
        const auto flow = _flows.find(identifier);
        if (flow != _flows.end()) return flow->second;
        Log::Trace("Tutorial AssetBundle contains " + std::to_string(_flows.size()) +
                       " tutorial flows in total",
                   "AssetBundleTutorialProvider.GetTutorialFlow Count");
        throw Error("No such tutorial flow with identifier: " + identifier);
    });
}

Promise<std::vector<Ref<TutorialFlow>>> AssetBundleTutorialProvider::GetAllTutorialFlows() {
    return SetupTutorialFlows().Then(this, [this] {
        std::vector<Ref<TutorialFlow>> flows;
        // The map orders them by identifier, not by their place in the bundle.
        for (const auto& [identifier, flow] : _flows) flows.push_back(flow);
        return flows;
    });
}

Promise<> AssetBundleTutorialProvider::SetupTutorialFlows() {
    if (!_flows.empty()) return Promise<>::Resolved();
    // Callers that come during loading share one promise, so the bundle is not read twice at once.
    // An attempt that ended without a flow, whether it failed or found none, is followed by a new
    // one at the next call.
    if (!_loading || !_loading->IsPending())
        _loading = _bundles.Tutorial().Then(this, [this](const Ref<const Bundle>& bundle) { Read(bundle); });
    return *_loading;
}

// A damaged one leaves the others.
void AssetBundleTutorialProvider::Read(const Ref<const Bundle>& bundle) {
    for (const Ref<const Asset>& asset : AssetBundleExtensions::FetchAllAssets(bundle, AssetType::Text)) {
        if (asset->Name == "AssetBundleVersion") continue;
        try {
            const auto flow = std::make_shared<TutorialFlow>(asset->Data);
            // The first flow of an identifier stays; for a second, emplace changes nothing and the
            // throw gets it logged below.
            if (!_flows.emplace(flow->Identifier(), flow).second)
                throw Error("There is another one with the identifier " + flow->Identifier());
        } catch (const std::exception& error) {
            Log::Exception(error.what(), "Failed to deserialize tutorial flow: " + asset->Name);
        }
    }
}

} // namespace Palvo
