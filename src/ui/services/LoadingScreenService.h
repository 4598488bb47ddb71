#pragma once

#include "core/OrderedMap.h"
#include "ui/contracts/ILoadingScreenService.h"

namespace Palvo {

// Folds the progress of all steps into a total that never falls when a step is added: what was missing then
// is shared out over the work that all steps still have to do.
class LoadingScreenService final : public ILoadingScreenService {
public:
    float TotalProgress() override { return _totalProgress; }
    int LoadingScreenAmount() override { return int(_allLoadingScreens.Count()); }
    std::vector<std::string> AllLoadingScreens() override;
    bool IsActive() override { return !_allLoadingScreens.IsEmpty(); }
    void Create(const std::string& loadingScreenName) override;
    void ReportProgress(const std::string& loadingScreenName, float newProgress) override;
    float GetProgress(const std::string& loadingScreenName) override;
    bool HasLoadingScreen(const std::string& loadingScreenName) override;

private:
    struct ActiveLoadingScreen {
        float Progress = 0;
        float LastInitProgress = 0; // its progress when a step was last added or removed
    };
    void RemoveFinished();
    void SetNewBase();
    void UpdateTotal();

    OrderedMap<std::string, ActiveLoadingScreen> _allLoadingScreens;
    float _totalProgress = 0;
    float _initProgress = 0; // the total when a step was last added or removed
};

} // namespace Palvo
