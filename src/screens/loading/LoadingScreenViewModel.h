#pragma once

#include "ui/ComponentViewModel.h"
#include "ui/contracts/ILoadingScreenArt.h"

#include <cstdint>

namespace Palvo {

class ButtonLock;
class ICountLerpController;
class ILoadingScreenService;
class ITextProvider;
class PromiseTimerRunner;

// Covers the game while anything loads: a bar that counts to the common progress, and a line that describes
// the newest step, or gives a tip.
class LoadingScreenViewModel final : public ComponentViewModel, public ILoadingScreenArt {
    Q_OBJECT
    OWN_PROPERTY(bool, IsActive, false)
    QUIET_PROPERTY(bool, ShowFade, false)
    OWN_PROPERTY(float, LoadingScreenPercentage, 0) // from 0 to 100
    QUIET_PROPERTY(bool, IsEnding, false)           // all is there, and only the bar still counts
    QUIET_PROPERTY(QString, Tooltip, "Welcome to the world of Veyra Realms!")
    QUIET_PROPERTY(int, BackgroundArt, 0) // a LoadingScreenArtType
    PROPERTY(bool, BlockInputs, false)
    PROPERTY(bool, ShouldShowClouds, false)
    PROPERTY(bool, ShouldShowMatchmakingTransitionClouds, false)
    TRIGGER(Leaving) // what the player sees is about to go
    TRIGGER(LoopingFinished)
    TRIGGER(StartCloudsAnimationTrigger)
public:
    LoadingScreenViewModel(ILoadingScreenService& loadingScreenService,
                           ICountLerpController& countLerpController, ITextProvider& textProvider,
                           PromiseTimerRunner& timers, ButtonLock& buttonLock);

    void ShowArt(LoadingScreenArtType art) override;

    // The view's animations call these at their ends.
    Q_INVOKABLE void CloudLoadFinished() { SetShouldShowClouds(false); }
    Q_INVOKABLE void MatchmakingCloudLoadFinished() { SetShouldShowMatchmakingTransitionClouds(false); }
    Q_INVOKABLE void StartZoomFromSky();
    // Raised then, for the map's camera.
    Event<> OnZoomFromSky;

protected:
    void Awake() override;
    void Start() override;

private:
    void OnLoadingScreenAdded();
    void OnProgressChanged(const std::string& name, float progress);
    void EndWhenFull();
    void SetProgress(float newPercentage);
    void UpdateTooltip();
    Promise<std::string> LatestDescription();
    Promise<std::string> DescriptionOf(const std::string& task);
    Promise<std::string> RandomTip();
    Promise<int> CountTips(int known);

    ILoadingScreenService& _loadingScreenService;
    ICountLerpController& _countLerpController;
    ITextProvider& _textProvider;
    PromiseTimerRunner& _timers;
    ButtonLock& _buttonLock;
    bool _isUsingLoadingScreenDescription = true;
    uint32_t _latestChange = 0;
    int _tipCount = -1; // not counted yet
};

} // namespace Palvo
