#pragma once

#include "core/Signal.h"

#include <string>
#include <vector>

namespace Palvo {

// The long steps that run now. While there is one, the loading screen shows their common progress.
class ILoadingScreenService {
public:
    virtual ~ILoadingScreenService() = default;
    Event<> OnLoadingScreenAdded;
    Event<const std::string&, float> OnProgressChanged; // name and progress

    virtual float TotalProgress() = 0; // from 0 to 1
    virtual int LoadingScreenAmount() = 0;
    virtual std::vector<std::string> AllLoadingScreens() = 0; // the oldest first
    virtual bool IsActive() = 0;
    virtual void Create(const std::string& loadingScreenName) = 0;
    // Progress only grows. The steps end together, when all have come to 1.
    virtual void ReportProgress(const std::string& loadingScreenName, float newProgress) = 0;
    virtual float GetProgress(const std::string& loadingScreenName) = 0;
    virtual bool HasLoadingScreen(const std::string& loadingScreenName) = 0;
};

} // namespace Palvo
