#pragma once

#include "core/Owned.h"
#include "core/Promise.h"
#include "engine/views/ViewModel.h"

#include <functional>

// Declares what loads a page, as its LoadNotice reads it: `LOADED_BY(_loading)`, then `_loading->Run(...)`.
#define LOADED_BY(loading)                                                                                   \
    Q_PROPERTY(Palvo::LoadingViewModel* Loading READ GetLoading CONSTANT)                                    \
public:                                                                                                      \
    Palvo::LoadingViewModel* GetLoading() const { return loading.get(); }                                    \
                                                                                                             \
private:                                                                                                     \
    const Palvo::Owned<Palvo::LoadingViewModel> loading = Palvo::MakeOwned<Palvo::LoadingViewModel>();

namespace Palvo {

// Loads what a page shows, and tells how far that is: a LoadNotice says so while the page has nothing else,
// and lets the player try again.
//
//     _loading->Run([this](Owner* latest) {
//         return _service.GetWares().Then(latest, [this](const Wares& wares) { Show(wares); });
//     });
class LoadingViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(bool, IsLoading, false)
    QUIET_PROPERTY(bool, HasFailed, false)
public:
    // Only the latest load counts, which owns its steps.
    void Run(std::function<Promise<>(Owner* latest)> load);
    Q_INVOKABLE void OnRetryButtonPressed();

private:
    std::function<Promise<>(Owner* latest)> _load;
    Scope _latest;
};

} // namespace Palvo
