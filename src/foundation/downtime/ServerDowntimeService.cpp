/*
 * Keeps the latest announced maintenance window and fires the reset signal when a window is found
 * to have begun or ended. Announcements drive it all: there is no timer, so a change is noticed
 * when the next one comes in. The window is static and outlives the service, while
 * _startTimeIsInFuture begins as false in each new one; together they tell a restarted client that
 * it already knows the window.
 */
#include "foundation/downtime/ServerDowntimeService.h"

#include "foundation/TimeExtensions.h"
#include "foundation/contracts/ITextProvider.h"
#include "foundation/contracts/SessionSignals.h"
#include "foundation/downtime/ServerDowntimeInfoSignal.h"

namespace Palvo {

ServerDowntimeService::ServerDowntimeService(ITextProvider& textProvider,
                                             ServerDowntimeInfoSignal& serverDowntimeInfoSignal,
                                             PlannedResetSignal& resetSignal)
    : _textProvider(textProvider), _resetSignal(resetSignal) {
    serverDowntimeInfoSignal.Subscribe(this, [this](const ServerDowntimeInfo* announced) {
        if (announced)
            OnAnnounced(*announced);
        else
            OnNothingAnnounced();
    });
}

// A window that has not begun stays: not every server knows of it yet.
void ServerDowntimeService::OnNothingAnnounced() {
    if (_serverDowntimeInfo && _serverDowntimeInfo->StartTime <= PalvoTime::UtcNow()) Store({}, true);
}

void ServerDowntimeService::OnAnnounced(const ServerDowntimeInfo& announced) {
    const DateTime now = PalvoTime::UtcNow();
    // A window that is over clears the stored one and resets. One that ends exactly now changes
    // nothing yet.
    if (announced.EndTime <= now) {
        if (_serverDowntimeInfo && announced.EndTime < now) Store({}, true);
        return;
    }
    const bool hasBegun = announced.StartTime < now;
    // News is a window not stored before, or one last stored as still ahead. After a restart the
    // window is there and the flag is false, so the same announcement does not reset again.
    const bool isNews = !_serverDowntimeInfo || _startTimeIsInFuture;
    if (!hasBegun || !isNews) _startTimeIsInFuture = announced.StartTime > now;
    Store(announced, hasBegun && isNews);
}

void ServerDowntimeService::Store(const std::optional<ServerDowntimeInfo>& info, bool resets) {
    _serverDowntimeInfo = info;
    // Fired after storing, so that whoever reacts finds the new state.
    if (resets) _resetSignal.Fire();
}

Promise<DateTime> ServerDowntimeService::GetStartTime() {
    return Promise<DateTime>::Resolved(_serverDowntimeInfo ? _serverDowntimeInfo->StartTime
                                                           : DateTime::MinValue());
}

Promise<DateTime> ServerDowntimeService::GetEndTime() {
    return Promise<DateTime>::Resolved(_serverDowntimeInfo ? _serverDowntimeInfo->EndTime
                                                           : DateTime::MinValue());
}

Promise<std::string> ServerDowntimeService::GetMessage() {
    if (!_serverDowntimeInfo)
        return Promise<std::string>::Resolved("Our servers are currently down for maintenance.\n"
                                              "Don't worry, we'll be back soon!\n"
                                              "This screen will automatically refresh.");
    const std::string& message = _serverDowntimeInfo->Message;
    // A message of nothing but white space counts as none, and the text with the countdown to the
    // end takes its place.
    if (message.find_first_not_of(" \t\r\n") != message.npos) return Promise<std::string>::Resolved(message);
    return _textProvider.GetText(TextWithArgs(
        "ServerMaintenance", {DateTimeExtensions::ToCountdownText(_serverDowntimeInfo->EndTime)}));
}

Promise<bool> ServerDowntimeServiceExtentions::IsCurrentlyInDowntime(IServerDowntimeService& service,
                                                                     DateTime now) {
    // Without a window both times are MinValue, so the end is not after now and the answer is
    // false. The start and the end themselves lie outside.
    return All(std::vector{service.GetStartTime(), service.GetEndTime()})
        .Then(nullptr,
              [now](const std::vector<DateTime>& window) { return window[0] < now && now < window[1]; });
}

} // namespace Palvo
