#include "ui/LoadingViewModel.h"

#include "core/Log.h"

namespace Palvo {

void LoadingViewModel::Run(std::function<Promise<>(Owner* latest)> load) {
    _load = std::move(load);
    OnRetryButtonPressed();
}

void LoadingViewModel::OnRetryButtonPressed() {
    _latest.Renew();
    SetHasFailed(false);
    SetIsLoading(true);
    _load(&_latest).Then(
        &_latest, [this] { SetIsLoading(false); },
        [this](const std::exception_ptr& error) {
            Log::Exception(error, "LoadingViewModel");
            SetIsLoading(false);
            SetHasFailed(true);
        });
}

} // namespace Palvo

#include "moc_LoadingViewModel.cpp"
