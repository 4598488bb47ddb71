#pragma once

#include "core/Owner.h"
#include "core/WorkerPool.h"
#include "modules/map/tiles/IMapConfigurationProvider.h"

#include <chrono>
#include <optional>
#include <string>

namespace Palvo {

class IAssetBundleProvider;
class PromiseTimerRunner;

// Chooses by the device's clock when the map first opens, and stays with that: the look does not change under
// the player's eyes.
class AssetBundleMapConfigurationProvider final : public IMapConfigurationProvider, private Owner {
public:
    AssetBundleMapConfigurationProvider(IAssetBundleProvider& assetBundleProvider, PromiseTimerRunner& timers)
        : _assetBundleProvider(assetBundleProvider), _timers(timers) {}

    // A failed load is tried again when somebody next asks.
    Promise<std::shared_ptr<const MapVisualizerConfiguration>> Configuration() override;

    static std::string AssetNameAt(std::chrono::milliseconds localTimeOfDay);

private:
    IAssetBundleProvider& _assetBundleProvider;
    PromiseTimerRunner& _timers;
    std::string _assetName;
    std::optional<Promise<std::shared_ptr<const MapVisualizerConfiguration>>> _configuration;
    WorkerPool _worker{1};
};

} // namespace Palvo
