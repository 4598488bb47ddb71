#include "screens/Navigator.h"

#include "core/Log.h"
#include "engine/views/Writing.h"

namespace Palvo {

IScreenHost* Navigator::Host() const {
    for (IScreenHost* host : _hosts)
        if (host->Module() == _gameState.CurrentState()) return host;
    return nullptr;
}

void Navigator::Open(std::string_view screen) {
    IScreenHost* host = Host();
    if (!host || !host->Open(screen))
        Log::Trace(ToString(_gameState.CurrentState()) + " has no screen " + std::string(screen),
                   "Navigator");
}

void Navigator::Back(std::string_view otherwise) {
    IScreenHost* host = Host();
    if (!host) return;
    if (otherwise.empty() || host->HasWayBack() || !host->Open(otherwise)) host->GoBack();
}

void Navigator::ReturnTo(std::string_view screen) {
    if (IScreenHost* host = Host()) host->ReturnTo(screen);
}

void Navigator::Home() {
    if (IScreenHost* host = Host()) host->GoHome();
}

bool Navigator::MayLeave() const {
    const IScreenHost* host = Host();
    return !host || host->MayLeave();
}

bool Navigator::MayBeInterrupted() const { return MayLeave() && !IsPlayerWriting(); }

bool Navigator::MayBeLedAway() const {
    const IScreenHost* host = Host();
    return MayBeInterrupted() && !(host && host->HoldsSomething());
}

bool Navigator::IsFighting() const {
    const IScreenHost* host = Host();
    return host && host->IsFighting();
}

std::string Navigator::CurrentScreen() const {
    const IScreenHost* host = Host();
    return host ? host->CurrentScreen() : "";
}

} // namespace Palvo
