#include "ui/services/BannerService.h"

#include "api/contracts/IApiClientPlayer.h"
#include "api/records/events/Achievements.h"
#include "core/Errors.h"
#include "core/Log.h"
#include "core/OrderedMap.h"
#include "core/PromiseTimer.h"
#include "foundation/AttributionEvents.h"
#include "foundation/IntExtensions.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/GameState.h"
#include "foundation/contracts/IDialogService.h"
#include "foundation/contracts/ITextProvider.h"
#include "foundation/contracts/ITutorialService.h"
#include "ui/Texts.h"
#include "ui/contracts/ILoadingScreenService.h"

#include <algorithm>

namespace Palvo {
namespace {

void LogAchievement(const AchievementUnlockedBannerArgs& unlocked) {
    try {
        AttributionEvents::Log("Achievement." + ToString(unlocked.AchievementType) + "." +
                               std::to_string(unlocked.TierUnlocked));
    } catch (...) {
        Log::Exception(MessageOf(std::current_exception()),
                       "BannerService.OnAchievementBannerReceived() - Failed to log achievement event!");
    }
}

} // namespace

BannerService::BannerService(IDialogService& dialogService, ITextProvider& textProvider,
                             ILoadingScreenService& loadingScreenService, IApiClientPlayer& apiClient,
                             ITutorialService& tutorialService, GameStateSignal& gameStateSignal,
                             PromiseTimerRunner& timers)
    : _dialogService(dialogService), _textProvider(textProvider), _loadingScreenService(loadingScreenService),
      _apiClient(apiClient), _tutorialService(tutorialService), _gameStateSignal(gameStateSignal),
      _timers(timers) {}

Promise<> BannerService::UseBanner(const Ref<BannerItem>& bannerItem) {
    if (_usedBannerIds.contains(bannerItem->BannerId)) return Promise<>::Resolved();
    if (bannerItem->ShowBannerAt > PalvoTime::UtcNow()) return Schedule(bannerItem);

    _usedBannerIds.insert(bannerItem->BannerId);
    const Promise<> used;
    TakeFromSchedule(bannerItem->BannerId, used);
    if (bannerItem->BannerType == BannerTypeEnum::AchievementUnlocked)
        LogAchievement(bannerItem->AchievementUnlocked);
    used.Follow(WhenItFits(bannerItem)
                    .Then(this, [this, bannerItem] { return TextOf(*bannerItem); })
                    .Then(this, [this, bannerItem](std::string text) { return Show(bannerItem, text); })
                    .Finally(this, [this] { _isShowing = false; }));
    return used;
}

Promise<> BannerService::UseBanners(const std::vector<Ref<BannerItem>>& bannerItems) {
    OrderedMap<int32_t, std::vector<std::function<Promise<>()>>> steps;
    for (const Ref<BannerItem>& banner : bannerItems)
        steps[int32_t(banner->CallToAction)].push_back([this, banner] { return UseBanner(banner); });
    std::vector<Promise<>> groups;
    for (auto& [callToAction, group] : steps) groups.push_back(Sequence(this, std::move(group)));
    return All(groups);
}

Promise<> BannerService::Schedule(const Ref<BannerItem>& banner) {
    const Waiting waiting{banner, {}};
    TakeFromSchedule(banner->BannerId, waiting.Used);
    _waitingBanners.push_back(waiting);
    RestartSchedule();
    return waiting.Used;
}

void BannerService::RestartSchedule() {
    _schedule.Renew();
    const auto next =
        std::min_element(_waitingBanners.begin(), _waitingBanners.end(), [](const auto& a, const auto& b) {
            return a.Banner->ShowBannerAt < b.Banner->ShowBannerAt;
        });
    if (next == _waitingBanners.end()) return;
    _timers.Until(&_schedule, next->Banner->ShowBannerAt).Then(this, [this, id = next->Banner->BannerId] {
        const auto due = std::find_if(_waitingBanners.begin(), _waitingBanners.end(),
                                      [&](const Waiting& one) { return one.Banner->BannerId == id; });
        const Waiting taken = *due;
        _waitingBanners.erase(due);
        taken.Used.Follow(UseBanner(taken.Banner));
        RestartSchedule();
    });
}

// A newer copy of a banner takes the place of one that waits, and settles its promise too.
void BannerService::TakeFromSchedule(const std::string& bannerId, const Promise<>& successor) {
    const size_t removed = std::erase_if(_waitingBanners, [&](const Waiting& waiting) {
        if (waiting.Banner->BannerId != bannerId) return false;
        waiting.Used.Follow(successor);
        return true;
    });
    if (removed) RestartSchedule();
}

// Where the player has been for a moment, not where they are just leaving.
Promise<> BannerService::WhenItFits(const Ref<BannerItem>& banner) {
    return _timers.Until(this, [this, banner] { return FitsTheScreen(*banner); })
        .Then(this, [this] { return _timers.Wait(this, 1); })
        .Then(this, [this, banner] {
            if (!FitsTheScreen(*banner)) return WhenItFits(banner);
            _isShowing = true;
            return Promise<>::Resolved();
        });
}

bool BannerService::FitsTheScreen(const BannerItem& banner) {
    const GameState state = _gameStateSignal.CurrentState();
    if (banner.CallToAction == CallToActionTypeEnum::BaseView && state != GameState::BaseView) return false;
    if (banner.CallToAction == CallToActionTypeEnum::MapView && state != GameState::MappingView) return false;
    return !_isShowing && _canShowBanners && !_loadingScreenService.IsActive() &&
           !_tutorialService.IsInTutorial();
}

Promise<std::string> BannerService::TextOf(const BannerItem& banner) {
    const AchievementUnlockedBannerArgs& unlocked = banner.AchievementUnlocked;
    const int32_t value = unlocked.ObjectiveValueRequired;
    const bool isAchievement = banner.BannerType == BannerTypeEnum::AchievementUnlocked;
    const std::string key = isAchievement
                                ? "Achievement." + std::to_string(int32_t(unlocked.AchievementType)) +
                                      (value >= 2 ? "" : ".Singular")
                                : "BannerTypeEnum." + std::to_string(int32_t(banner.BannerType));
    const std::string name = isAchievement ? ToString(unlocked.AchievementType) : ToString(banner.BannerType);
    const bool isOrdinal = unlocked.ValueTextType == ValueTextTypeEnum::Ordinal;
    return GetTextOr(_textProvider, this,
                     TextWithArgs(key, {isOrdinal ? IntExtensions::ToOrdinal(value) : std::to_string(value)}),
                     ToWords(name));
}

Promise<> BannerService::Show(const Ref<BannerItem>& banner, const std::string& text) {
    std::string upperCase = text;
    for (char& c : upperCase)
        if (c >= 'a' && c <= 'z') c += 'A' - 'a'; // also where the device speaks Turkish
    _apiClient.Banners.ShowAt.Put({banner->BannerId}).Catch(this, [](const std::exception& error) {
        Log::Exception(error, "BannerService.UseBanner Failed to send ShowAt PUT!");
    });
    const bool isAchievement = banner->BannerType == BannerTypeEnum::AchievementUnlocked;
    return _dialogService
        .ShowAchievement(upperCase, isAchievement ? banner->AchievementUnlocked.TierUnlocked : 3, 2.8f)
        .Then(this, [this, banner](bool isPressed) {
            _usedBannerIds.erase(banner->BannerId);
            if (isPressed) OnBannerButtonPressed.Raise();
        });
}

} // namespace Palvo
