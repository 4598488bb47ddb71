#include "stores/inbox/AlertIconService.h"

#include "api/contracts/IApiClientPlayer.h"
#include "api/records/inbox/Alerts.h"
#include "api/records/player/Player.h"
#include "core/Errors.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/SessionSignals.h"

#include <algorithm>

namespace Palvo {

AlertIconService::AlertIconService(IApiClientPlayer& api, PromiseTimerRunner& timers,
                                   LogoutSignal& logoutSignal)
    : Store(timers), _api(api) {
    ForgetSetupAfter(logoutSignal);
    logoutSignal.Subscribe(this, [this] { _dismissedAt.clear(); });
}

Promise<> AlertIconService::Setup() {
    return Reload([this] { return _api.Get(); },
                  [this](const Ref<PlayerRetrieve>& player) { Setup(player->AlertIcons); });
}

void AlertIconService::Setup(const std::vector<Ref<AlertIcon>>& alertIcons) {
    // Kinds that the player's record does not name have no badges.
    OrderedMap<AlertTypeEnum, AlertIcon> all;
    for (const EnumerationTable::Member& member : TableOf<AlertTypeEnum>().Members())
        all.Set(AlertTypeEnum(member.Value), AlertIcon(AlertTypeEnum(member.Value), 0));
    for (const Ref<AlertIcon>& icon : alertIcons) all.Set(icon->AlertType, *icon);
    for (const auto& [type, icon] : all) Update(icon);
    FinishSetup();
}

void AlertIconService::UpdateAlertIcons(const std::vector<Ref<AlertIcon>>& alertIconsToUpdate) {
    for (const Ref<AlertIcon>& icon : alertIconsToUpdate) Update(*icon);
}

void AlertIconService::Update(const AlertIcon& icon) {
    const AlertTypeEnum type = icon.AlertType;
    if (_underDismissal.contains(type)) return; // the server may not have heard of it yet
    const DueBadges* known = _active.Find(type);
    const uint32_t before = known ? known->Total() : 0;

    DueBadges due{{}, icon.AlertCount()};
    std::vector<DateTime> pending;
    const DateTime now = PalvoTime::UtcNow();
    const auto dismissed = _dismissedAt.find(type);
    for (const DateTime time : icon.ActiveAt()) {
        if (dismissed != _dismissedAt.end() && time <= dismissed->second) continue; // an older answer
        (time <= now ? due.Times : pending).push_back(time);
    }
    const uint32_t after = due.Total();
    if (after)
        _active.Set(type, std::move(due));
    else
        _active.Remove(type);
    if (pending.empty())
        _pending.Remove(type);
    else
        _pending.Set(type, std::move(pending));

    if (after > before)
        RaiseLogged("AlertIconService.UpdateAlertIcons.IncreasingActiveIcons", OnAlertIconActivated, type);
    if (after < before)
        RaiseLogged("AlertIconService.UpdateAlertIcons.ReducingActiveIcons", OnAlertIconDeactivated, type);
}

void AlertIconService::Tick() {
    if (_pending.IsEmpty()) return;
    // Whoever hears of a badge may dismiss or add others.
    std::vector<AlertTypeEnum> types;
    for (const auto& [type, times] : _pending) types.push_back(type);
    for (const AlertTypeEnum type : types)
        if (std::vector<DateTime>* times = _pending.Find(type)) Activate(type, *times);
}

void AlertIconService::Activate(AlertTypeEnum type, std::vector<DateTime>& pending) {
    const auto later = std::ranges::stable_partition(
        pending, [now = PalvoTime::UtcNow()](DateTime time) { return time <= now; });
    if (later.begin() == pending.begin()) return;
    std::vector<DateTime>& due = _active[type].Times;
    due.insert(due.end(), pending.begin(), later.begin());
    pending.erase(pending.begin(), later.begin());
    if (pending.empty()) _pending.Remove(type);

    if (_dismissOnActivation.contains(type))
        DismissAlertIcons({type});
    else
        RaiseLogged("AlertIconService.Tick.IncreasingActiveIcons", OnAlertIconActivated, type);
}

Promise<> AlertIconService::DismissAlertIcons(const std::vector<AlertTypeEnum>& alertTypesToDismiss) {
    if (alertTypesToDismiss.empty())
        return Promise<>::Rejected(Error("Given AlertTypeEnum list is null or empty!"));
    std::vector<AlertTypeEnum> dismissed;
    for (const AlertTypeEnum type : alertTypesToDismiss) {
        if (!_active.Remove(type)) continue;
        dismissed.push_back(type);
        RaiseLogged("AlertIconService.UpdateAlertIcons.ReducingActiveIcons", OnAlertIconDeactivated, type);
    }
    if (dismissed.empty()) return Promise<>::Resolved();
    _underDismissal.insert(dismissed.begin(), dismissed.end());
    return _api.Alerts.Deactivate.Put(dismissed)
        .Then(this,
              [this, dismissed, now = PalvoTime::UtcNow()] {
                  for (const AlertTypeEnum type : dismissed) _dismissedAt[type] = now;
              })
        .Finally(this,
                 [this, dismissed] {
                     for (const AlertTypeEnum type : dismissed)
                         _underDismissal.erase(_underDismissal.find(type));
                 })
        .Catch(this, [](const std::exception_ptr& error) {
            Log::Exception(error, "AlertIconService.DismissAlertIcons");
            return Promise<>::Rejected(error);
        });
}

// The map asks before it shows its buttons: those that are known do while they are asked for anew.
Promise<int32_t> AlertIconService::CheckActiveAlertIcons(const std::vector<AlertTypeEnum>& alertTypes) {
    return WhenFilled([this, alertTypes] {
        int32_t count = 0;
        for (const AlertTypeEnum type : alertTypes)
            if (const DueBadges* badges = _active.Find(type)) count += int32_t(badges->Total());
        return count;
    });
}

void AlertIconService::AddToDismissOnActivation(const std::vector<AlertTypeEnum>& alertTypes) {
    _dismissOnActivation.insert(alertTypes.begin(), alertTypes.end());
}

void AlertIconService::RemoveFromDismissOnActivation(const std::vector<AlertTypeEnum>& alertTypes) {
    for (const AlertTypeEnum type : alertTypes) _dismissOnActivation.erase(type);
}

} // namespace Palvo
