#include "ui/services/MatchmakingInterstitialService.h"

#include "core/Errors.h"
#include "core/Numbers.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/IRemoteSettings.h"
#include "foundation/contracts/ISettings.h"
#include "stores/base/ISkinProvider.h"

#include <algorithm>

namespace Palvo {
namespace {

// The skin that a picture advertises; none if it advertises something else.
std::optional<BuildingSkinEnum> SkinOf(const InterstitialInfo& picture) {
    int32_t skin = 0;
    const bool hasSkin = picture.Intent == InterstitialIntent::PreviewSkin && !picture.Args.empty() &&
                         TryParseNumber(picture.Args[0], skin);
    return hasSkin ? std::optional(BuildingSkinEnum(skin)) : std::nullopt;
}

} // namespace

MatchmakingInterstitialService::MatchmakingInterstitialService(IRemoteSettings& remoteSettings,
                                                               IInterstitialProvider& interstitialProvider,
                                                               ISkinProvider& skinProvider,
                                                               ISettings& settings)
    : _interstitialProvider(interstitialProvider), _skinProvider(skinProvider), _settings(settings),
      _lastShownInterstitial(settings.LastInterstitialShownAt()) {
    _skinProvider.OnOwnedSkinsChanged.Subscribe(this, [this](const std::vector<BuildingSkinEnum>& owned) {
        std::erase_if(_interstitials, [&](const auto& picture) {
            const auto skin = SkinOf(*picture);
            return skin && std::find(owned.begin(), owned.end(), *skin) != owned.end();
        });
    });
    remoteSettings.MatchmakingInterstitialsEnabled()
        .Then(this, [this](bool isEnabled) { _isEnabledRemotely = isEnabled; })
        .Catch(this, [](const std::exception&) {})
        .Then(this, [this] {
            if (_isEnabledRemotely) SetupInterstitials();
        });
    remoteSettings.MatchmakingInterstitialsReshowDelay().Then(this,
                                                              [this](float hours) { _reShowDelay = hours; });
    remoteSettings.MatchmakingInterstitialsTriggerAmount().Then(
        this, [this](int32_t amount) { _triggerAmount = amount; });
}

bool MatchmakingInterstitialService::CanShowInterstitial() {
    const double hours = (PalvoTime::UtcNow() - _lastShownInterstitial).TotalHours();
    return _isEnabledRemotely && !_interstitials.empty() && _currentTriggerCount >= _triggerAmount &&
           hours >= double(_reShowDelay);
}

void MatchmakingInterstitialService::IncrementTrigger() {
    if (_isEnabledRemotely) ++_currentTriggerCount;
}

void MatchmakingInterstitialService::ResetTrigger() {
    if (_isEnabledRemotely) _currentTriggerCount = 0;
}

Promise<Ref<InterstitialInfo>> MatchmakingInterstitialService::GetInterstitial() {
    using Result = Promise<Ref<InterstitialInfo>>;
    if (!_isEnabledRemotely) return Result::Rejected(Error("Interstitials disabled"));
    if (!CanShowInterstitial()) return Result::Rejected(Error("Cannot show interstitial"));
    if (_hasLoadedInterstitials.IsPending())
        return _hasLoadedInterstitials.Then(this, [this] { return GetInterstitial(); });

    _currentTriggerCount = 0;
    _lastShownInterstitial = PalvoTime::UtcNow();
    _settings.SetLastInterstitialShownAt(_lastShownInterstitial);
    std::rotate(_interstitials.begin(), _interstitials.begin() + 1, _interstitials.end());
    return Result::Resolved(_interstitials.back());
}

void MatchmakingInterstitialService::SetupInterstitials() {
    _interstitialProvider.GetAllInterstitialInfo().Then(
        this, [this](std::vector<Ref<InterstitialInfo>> pictures) {
            std::stable_sort(pictures.begin(), pictures.end(), [](const auto& a, const auto& b) {
                return std::pair(a->Priority == 0, a->Priority) < std::pair(b->Priority == 0, b->Priority);
            });
            std::vector<std::function<Promise<>()>> offers;
            for (const auto& picture : pictures) offers.push_back([this, picture] { return Offer(picture); });
            _hasLoadedInterstitials.Follow(Sequence(this, std::move(offers)));
        });
}

Promise<> MatchmakingInterstitialService::Offer(const Ref<InterstitialInfo>& picture) {
    const auto skin = SkinOf(*picture);
    if (!skin) {
        if (picture->Intent != InterstitialIntent::PreviewSkin) _interstitials.push_back(picture);
        return Promise<>::Resolved();
    }
    return _skinProvider.OwnsSkin(*skin)
        .Then(this,
              [this, picture](bool isOwned) {
                  if (!isOwned) _interstitials.push_back(picture);
              })
        .Catch(this, [](const std::exception&) {}); // it is left out
}

} // namespace Palvo
