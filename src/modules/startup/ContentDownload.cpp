/*
 * Runs six bundle downloads at once and turns their progress into one share of a loading task. Run
 * resets the state, sends the requests and starts two watches; the handlers of the requests only
 * record progress, completion or failure in the members. The watches read those members and call
 * End, which settles the promise that Run returned.
 */
#include "modules/startup/ContentDownload.h"

#include "core/Errors.h"
#include "core/ITime.h"
#include "core/PromiseTimer.h"
#include "foundation/contracts/IAssetBundleProvider.h"
#include "screens/loading/TimedLoadingScreen.h"
#include "ui/contracts/ILoadingScreenService.h"

#include <algorithm>

namespace Palvo {

ContentDownload::ContentDownload(const Needs& needs) : _needs(needs) {}
ContentDownload::~ContentDownload() = default;

Promise<> ContentDownload::Run(const std::string& task, float share) {
    _task = task;
    _share = share;
    // The weights add up to 1, and only the last group may fail. With the second group half done
    // and a share of 0.8, it adds 0.5 * 0.55 * 0.8 = 0.22 to the task.
    _groups = {{0.04f, true}, {0.55f, true}, {0.34f, true}, {0.02f, true}, {0.03f, true}, {0.02f, false}};
    _end = {};
    _failure = nullptr;
    _secondsSinceCheck = _lastCheckedProgress = 0;
    _start = MakeOwned<TimedLoadingScreen>(20.f, _needs.Loading, _needs.Loop, _needs.Time);
    _waits.Renew();
    Request();
    _start->Start();
    Watch();
    return _end;
}

void ContentDownload::Request() {
    IAssetBundleProvider& bundles = _needs.Bundles;
    // The order must match _groups, since the index pairs each request with its weight.
    const std::function<IAssetBundleProvider::BundlePromise()> requests[] = {
        [&] { return bundles.Mapping(); },  [&] { return bundles.Models(); },
        [&] { return bundles.Sounds(); },   [&] { return bundles.Text(); },
        [&] { return bundles.Tutorial(); }, [&] { return bundles.Interstitials(); }};
    for (size_t i = 0; i < _groups.size(); ++i) {
        Group& group = _groups[i];
        requests[i]()
            .Progress(&_waits,
                      [this, &group](float progress) {
                          group.Progress = progress * group.Weight;
                          float total = 0;
                          for (const Group& one : _groups) total += one.Progress;
                          _needs.Loading.ReportProgress(_task, total * _share);
                      })
            .Then(&_waits, [&group] { group.IsDone = true; })
            .Catch(&_waits, [this, &group](const std::exception_ptr& error) {
                if (group.IsNeeded)
                    _failure = error;
                else
                    group.IsDone = true;
            });
    }
}

void ContentDownload::Watch() {
    _needs.Timers
        .Until(&_waits,
               [this] {
                   _secondsSinceCheck += _needs.Time.DeltaTime();
                   if (_secondsSinceCheck < 30) return false;
                   _secondsSinceCheck = 0;
                   // Compares with the total of the previous check and stores the new one. If it
                   // reads 0.4 after 30 seconds and still 0.4 after 60, the run fails; any change
                   // at all keeps it going.
                   return _needs.Loading.TotalProgress() ==
                          std::exchange(_lastCheckedProgress, _needs.Loading.TotalProgress());
               })
        .Then(&_waits, [this] {
            _failure = std::make_exception_ptr(Error("The download stands still"));
            End();
        });
    // A failure ends the run at once, without waiting for the remaining groups.
    _needs.Timers.Until(&_waits, [this] { return _failure || std::ranges::all_of(_groups, &Group::IsDone); })
        .Then(&_waits, [this] { End(); });
}

void ContentDownload::End() {
    // Renewed first, so that the other watch and late bundle answers no longer act on a finished
    // run.
    _waits.Renew();
    _start->FinishNow();
    if (_failure) return _end.Reject(_failure);
    // A failed optional group can leave part of its weight unreported, so the full share is set
    // here.
    _needs.Loading.ReportProgress(_task, _share);
    _end.Resolve();
}

} // namespace Palvo
