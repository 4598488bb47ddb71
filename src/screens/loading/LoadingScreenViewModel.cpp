#include "screens/loading/LoadingScreenViewModel.h"

#include "core/Errors.h"
#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "foundation/contracts/ITextProvider.h"
#include "ui/Texts.h"
#include "ui/contracts/ICountLerpController.h"
#include "ui/contracts/ILoadingScreenService.h"
#include "ui/toolkit/ButtonLock.h"

#include <algorithm>
#include <random>

namespace Palvo {

LoadingScreenViewModel::LoadingScreenViewModel(ILoadingScreenService& loadingScreenService,
                                               ICountLerpController& countLerpController,
                                               ITextProvider& textProvider, PromiseTimerRunner& timers,
                                               ButtonLock& buttonLock)
    : _loadingScreenService(loadingScreenService), _countLerpController(countLerpController),
      _textProvider(textProvider), _timers(timers), _buttonLock(buttonLock) {}

void LoadingScreenViewModel::Awake() {
    UpdateTooltip();
    SetLoadingScreenPercentage(_loadingScreenService.TotalProgress() * 100);
    _loadingScreenService.OnLoadingScreenAdded.Subscribe(this, &LoadingScreenViewModel::OnLoadingScreenAdded);
    _loadingScreenService.OnProgressChanged.Subscribe(this, &LoadingScreenViewModel::OnProgressChanged);
    SetIsActive(_loadingScreenService.IsActive());
}

void LoadingScreenViewModel::Start() { SetIsActive(_loadingScreenService.IsActive()); }

void LoadingScreenViewModel::SetIsActive(const bool& isActive) {
    if (_valueIsActive == isActive) return;
    _valueIsActive = isActive;
    OnPropertyChanged("IsActive");
    if (isActive) {
        _buttonLock.UnlockButtons(); // whoever left the last screen locked them
        _isUsingLoadingScreenDescription = true;
        UpdateTooltip();
    } else {
        SetLoadingScreenPercentage(0);
    }
}

void LoadingScreenViewModel::SetLoadingScreenPercentage(const float& percentage) {
    const float clamped = std::clamp(percentage, 0.f, 100.f);
    if (_valueLoadingScreenPercentage == clamped) return;
    _valueLoadingScreenPercentage = clamped;
    OnPropertyChanged("LoadingScreenPercentage");
}

void LoadingScreenViewModel::ShowArt(LoadingScreenArtType art) {
    SetBackgroundArt(int(art));
    if (!GetIsActive()) SetLeaving(true);
}

void LoadingScreenViewModel::StartZoomFromSky() {
    SetIsActive(false);
    OnZoomFromSky.Raise();
}

void LoadingScreenViewModel::SetProgress(float newPercentage) {
    // A newer count takes over from an older one in silence.
    const uint32_t change = ++_latestChange;
    const auto store = [this, change](float percentage) {
        if (change == _latestChange) SetLoadingScreenPercentage(percentage);
    };
    _countLerpController
        .CountTo(
            this, [store](Decimal percentage) { store(float(percentage.ToDouble())); },
            Decimal(GetLoadingScreenPercentage()), Decimal(newPercentage), 0.35f)
        .Then(this, [store, newPercentage] { store(newPercentage); });
}

void LoadingScreenViewModel::OnLoadingScreenAdded() {
    SetIsEnding(false);
    try {
        SetIsActive(_loadingScreenService.IsActive());
        SetProgress(_loadingScreenService.TotalProgress() * 100);
    } catch (const std::exception& error) {
        Log::Exception(error, "LoadingScreenViewModel.LoadingScreenServiceOnLoadingScreenAdded Failed!");
    }
    UpdateTooltip();
}

void LoadingScreenViewModel::OnProgressChanged(const std::string&, float progress) {
    try {
        if (progress >= 1) UpdateTooltip();
        const float total = _loadingScreenService.TotalProgress();
        SetProgress(total * 100);
        if (total >= 1) EndWhenFull();
    } catch (const std::exception& error) {
        Log::Exception(error, "LoadingScreenViewModel.LoadingScreenServiceOnProgressChanged() Failed!");
    }
}

void LoadingScreenViewModel::EndWhenFull() {
    // While the clouds show, their animation ends the screen.
    const bool withClouds = GetShouldShowClouds();
    SetIsEnding(true);
    _timers.Until(this, [this] { return GetLoadingScreenPercentage() >= 100; })
        .Then(this, [this] { return _timers.Wait(this, 0.4f); })
        .Then(this, [this, withClouds] {
            if (withClouds) {
                SetLoopingFinished(true);
                return;
            }
            SetShowFade(false);
            SetIsActive(_loadingScreenService.IsActive());
            if (GetShouldShowMatchmakingTransitionClouds()) SetStartCloudsAnimationTrigger(true);
        });
}

void LoadingScreenViewModel::UpdateTooltip() {
    const auto show = [this](const std::string& text) { SetTooltip(QString::fromStdString(text)); };
    LatestDescription()
        .Then(this,
              [this, show](const std::string& description) {
                  _isUsingLoadingScreenDescription = true;
                  show(description);
              })
        .Catch(this, [this, show](const std::exception&) {
            if (!std::exchange(_isUsingLoadingScreenDescription, false)) return;
            RandomTip().Then(this, show).Catch(this, [](const std::exception&) {});
        });
}

Promise<std::string> LoadingScreenViewModel::LatestDescription() {
    std::vector<Promise<std::string>> descriptions;
    for (const std::string& name : _loadingScreenService.AllLoadingScreens())
        descriptions.push_back(DescriptionOf(name));
    return All(descriptions).Then(this, [](const std::vector<std::string>& texts) {
        const auto latest =
            std::find_if(texts.rbegin(), texts.rend(), [](const auto& text) { return !text.empty(); });
        if (latest == texts.rend()) throw Error("No result found");
        return *latest;
    });
}

// The same task can lead to different places.
Promise<std::string> LoadingScreenViewModel::DescriptionOf(const std::string& task) {
    const std::string key = "LoadingScreen_" + task + "_Description";
    const std::string place = ToString(LoadingScreenArtType(GetBackgroundArt()));
    return _textProvider.GetText(key + "." + place).Catch(this, [this, key](const std::exception&) {
        return GetTextOr(_textProvider, this, key, "");
    });
}

Promise<std::string> LoadingScreenViewModel::RandomTip() {
    const Promise<int> count = _tipCount >= 0 ? Promise<int>::Resolved(_tipCount) : CountTips(0);
    return count.Then(this, [this](int tips) {
        _tipCount = tips;
        static std::mt19937 random{std::random_device()()};
        const int tip = std::uniform_int_distribution(1, std::max(1, tips))(random);
        return _textProvider.GetText("Tooltip" + std::to_string(tip));
    });
}

Promise<int> LoadingScreenViewModel::CountTips(int known) {
    return _textProvider.GetText("Tooltip" + std::to_string(known + 1))
        .Then(this, [this, known] { return CountTips(known + 1); })
        .Catch(this, [known](const std::exception&) { return known; });
}

} // namespace Palvo

#include "moc_LoadingScreenViewModel.cpp"
