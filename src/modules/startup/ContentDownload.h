#pragma once

#include "core/Owned.h"
#include "core/Promise.h"

#include <string>
#include <vector>

namespace Palvo {

class Frames;
class IAssetBundleProvider;
class ILoadingScreenService;
class ITime;
class PromiseTimerRunner;
class TimedLoadingScreen;

// Downloads all bundles, with a watch over the progress.
class ContentDownload final {
public:
    struct Needs {
        IAssetBundleProvider& Bundles;
        ILoadingScreenService& Loading;
        PromiseTimerRunner& Timers;
        ITime& Time;
        Frames& Loop;
    };
    explicit ContentDownload(const Needs& needs);
    ~ContentDownload();

    // Fills this share of a loading task. Rejected when a bundle that the game needs cannot be had, or when
    // nothing has moved for long.
    Promise<> Run(const std::string& task, float share);

private:
    struct Group {
        float Weight;
        bool IsNeeded;
        float Progress = 0; // weighted
        bool IsDone = false;
    };
    void Request();
    void Watch();
    void End();

    const Needs _needs;
    std::string _task;
    float _share = 0;
    std::vector<Group> _groups;
    Promise<> _end;
    std::exception_ptr _failure;
    float _secondsSinceCheck = 0;
    float _lastCheckedProgress = 0;
    Owned<TimedLoadingScreen> _start; // moves the bar while the downloads start
    Scope _waits;
};

} // namespace Palvo
