#include "ui/services/AssetBundleInterstitialProvider.h"

#include "bundles/Bundle.h"
#include "core/Numbers.h"
#include "foundation/contracts/IAssetBundleProvider.h"
#include "ui/services/BundleSprite.h"

namespace Palvo {
namespace {

std::vector<std::string> SplitAt(char separator, const std::string& text) {
    std::vector<std::string> parts{""};
    for (const char c : text)
        if (c == separator)
            parts.emplace_back();
        else
            parts.back() += c;
    return parts;
}

InterstitialIntent ReadIntent(const std::string& text) {
    int32_t number = 0;
    if (TryParseNumber(text, number) && IsDefined(InterstitialIntent(number)))
        return InterstitialIntent(number);
    return Parse<InterstitialIntent>(text).value_or(InterstitialIntent::None);
}

} // namespace

Promise<std::vector<Ref<InterstitialInfo>>> AssetBundleInterstitialProvider::GetAllInterstitialInfo() {
    const auto bundle = _assetBundleProvider.Interstitials();
    const auto all = bundle.Then(this, [](const Ref<const Bundle>& loaded) {
        std::vector<Ref<InterstitialInfo>> pictures;
        for (const Asset& asset : loaded->Assets) {
            const std::vector<std::string> parts = SplitAt('_', asset.Name);
            if (asset.Type != AssetType::Sprite || parts.size() < 3 || parts.size() > 4) continue;
            const auto picture = std::make_shared<InterstitialInfo>();
            picture->InterstitialImage = SpriteOf(asset);
            TryParseNumber(parts[1], picture->Priority);
            picture->Intent = ReadIntent(parts[2]);
            if (parts.size() == 4) picture->Args = SplitAt(',', parts[3]);
            pictures.push_back(picture);
        }
        return pictures;
    });
    bundle.Progress(this, [all](float progress) { all.ReportProgress(progress); });
    return all;
}

} // namespace Palvo
