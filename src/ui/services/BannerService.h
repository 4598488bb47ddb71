#pragma once

#include "core/Owner.h"
#include "foundation/contracts/IBannerService.h"

#include <string>
#include <unordered_set>

namespace Palvo {

class GameStateSignal;
class IDialogService;
class ILoadingScreenService;
class ITextProvider;
class ITutorialService;
class PromiseTimerRunner;
struct IApiClientPlayer;

// Shows banners as achievement toasts, one at a time. One whose time has not come waits for it; a due one
// waits for its screen.
class BannerService final : public IBannerService, private Owner {
public:
    BannerService(IDialogService& dialogService, ITextProvider& textProvider,
                  ILoadingScreenService& loadingScreenService, IApiClientPlayer& apiClient,
                  ITutorialService& tutorialService, GameStateSignal& gameStateSignal,
                  PromiseTimerRunner& timers);

    bool CanShowBanners() override { return _canShowBanners; }
    void SetCanShowBanners(bool canShowBanners) override { _canShowBanners = canShowBanners; }
    Promise<> UseBanner(const Ref<BannerItem>& bannerItem) override;
    Promise<> UseBanners(const std::vector<Ref<BannerItem>>& bannerItems) override;

private:
    struct Waiting {
        Ref<BannerItem> Banner;
        Promise<> Used;
    };
    Promise<> Schedule(const Ref<BannerItem>& banner);
    void RestartSchedule();
    void TakeFromSchedule(const std::string& bannerId, const Promise<>& successor);

    Promise<> WhenItFits(const Ref<BannerItem>& banner);
    bool FitsTheScreen(const BannerItem& banner);
    Promise<std::string> TextOf(const BannerItem& banner);
    Promise<> Show(const Ref<BannerItem>& banner, const std::string& text);

    IDialogService& _dialogService;
    ITextProvider& _textProvider;
    ILoadingScreenService& _loadingScreenService;
    IApiClientPlayer& _apiClient;
    ITutorialService& _tutorialService;
    GameStateSignal& _gameStateSignal;
    PromiseTimerRunner& _timers;

    bool _canShowBanners = true;
    bool _isShowing = false;
    std::unordered_set<std::string> _usedBannerIds; // due and on their way to the screen
    std::vector<Waiting> _waitingBanners;           // as they arrived
    Scope _schedule;                                // holds the wait for the earliest of them
};

} // namespace Palvo
