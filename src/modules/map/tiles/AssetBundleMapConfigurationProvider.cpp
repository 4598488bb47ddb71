#include "modules/map/tiles/AssetBundleMapConfigurationProvider.h"

#include "bundles/Bundle.h"
#include "core/Background.h"
#include "core/Log.h"
#include "foundation/content/AssetBundleExtensions.h"
#include "foundation/contracts/IAssetBundleProvider.h"
#include "modules/map/ground/MapVisualizerConfiguration.h"

#include <QTime>

namespace Palvo {

using Loaded = std::shared_ptr<const MapVisualizerConfiguration>;

std::string AssetBundleMapConfigurationProvider::AssetNameAt(std::chrono::milliseconds localTimeOfDay) {
    using std::chrono::hours;
    const bool isDay = localTimeOfDay >= hours(7) && localTimeOfDay <= hours(19);
    return isDay ? "DayMapConfig0" : "NightMapConfig0";
}

Promise<Loaded> AssetBundleMapConfigurationProvider::Configuration() {
    if (_configuration && !_configuration->IsRejected()) return *_configuration;
    if (_assetName.empty())
        _assetName = AssetNameAt(std::chrono::milliseconds(QTime::currentTime().msecsSinceStartOfDay()));
    _configuration = _assetBundleProvider.Mapping().Then(this, [this](const Ref<const Bundle>& bundle) {
        return InBackground(_worker, _timers, this, [bundle, asset = _assetName]() -> Loaded {
            return ReadMapConfiguration(asset, [&](const std::string& name) {
                return AssetBundleExtensions::FetchAsset(bundle, AssetType::Document, name)->Data;
            });
        });
    });
    _configuration->Catch(this, [](const std::exception& error) {
        Log::Exception(error.what(),
                       "AssetBundleMapConfigurationProvider.SetupMapVisualizerConfiguration() Failed!");
    });
    return *_configuration;
}

} // namespace Palvo
