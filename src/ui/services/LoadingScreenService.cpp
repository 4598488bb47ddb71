#include "ui/services/LoadingScreenService.h"

#include "core/Log.h"

#include <algorithm>

namespace Palvo {

std::vector<std::string> LoadingScreenService::AllLoadingScreens() {
    std::vector<std::string> names;
    for (const auto& [name, screen] : _allLoadingScreens) names.push_back(name);
    return names;
}

void LoadingScreenService::Create(const std::string& loadingScreenName) {
    if (HasLoadingScreen(loadingScreenName)) return;
    _allLoadingScreens.Add(loadingScreenName, {});
    SetNewBase();
    UpdateTotal();
    RaiseLogged("LoadingScreenService.OnLoadingScreenAdded event Failed!", OnLoadingScreenAdded);
}

void LoadingScreenService::ReportProgress(const std::string& loadingScreenName, float newProgress) {
    ActiveLoadingScreen* screen = _allLoadingScreens.Find(loadingScreenName);
    if (!screen || !(newProgress > screen->Progress)) return;
    screen->Progress = std::min(newProgress, 1.f);
    UpdateTotal();
    RaiseLogged("LoadingScreenService.OnProgressChanged event Failed!", OnProgressChanged, loadingScreenName,
                std::min(newProgress, 1.f));
    if (_totalProgress >= 1) RemoveFinished();
}

float LoadingScreenService::GetProgress(const std::string& loadingScreenName) {
    const ActiveLoadingScreen* screen = _allLoadingScreens.Find(loadingScreenName);
    return screen ? screen->Progress : 0;
}

bool LoadingScreenService::HasLoadingScreen(const std::string& loadingScreenName) {
    return _allLoadingScreens.Contains(loadingScreenName);
}

// A step that a listener added as the last one ended has its work before it, and stays.
void LoadingScreenService::RemoveFinished() {
    decltype(_allLoadingScreens) unfinished;
    for (const auto& [name, screen] : _allLoadingScreens)
        if (screen.Progress < 1) unfinished.Add(name, screen);
    _allLoadingScreens = std::move(unfinished);
    _totalProgress = 0;
    SetNewBase();
}

void LoadingScreenService::SetNewBase() {
    for (auto& [name, screen] : _allLoadingScreens) screen.LastInitProgress = screen.Progress;
    _initProgress = _totalProgress;
}

void LoadingScreenService::UpdateTotal() {
    float missing = 0, missingAtBase = 0;
    for (const auto& [name, screen] : _allLoadingScreens) {
        missing += 1 - screen.Progress;
        missingAtBase += 1 - screen.LastInitProgress;
    }
    _totalProgress = missingAtBase > 0 ? 1 - (1 - _initProgress) * (missing / missingAtBase) : 1;
}

} // namespace Palvo
