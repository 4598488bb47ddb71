#pragma once

#include "core/DateTime.h"
#include "core/Signal.h"
#include "foundation/PalvoTime.h"
#include "stores/CommandNews.h"

#include <exception>
#include <functional>
#include <map>
#include <string>

namespace Palvo {

// The player has asked for the same thing twice, and the first time is not over. That is no failure, and no
// std::exception either: whoever tells the player of failures does not catch it. What has to happen in any
// case stands in a `Finally`.
struct StillUnderWayException {};

// For those who handle errors of any kind.
inline bool IsStillUnderWay(const std::exception_ptr& error) {
    if (!error) return false;
    try {
        std::rethrow_exception(error);
    } catch (const StillUnderWayException&) {
        return true;
    } catch (...) {
        return false;
    }
}

// What a service has sent and has no answer to yet. It stands in the service's interface, beside its events,
// and each page shows by it whether a button is free: the player may have pressed it on another page, or on
// an earlier visit.
//
//     UnderWay Orders;                                                     // in the interface
//     PaidCommand<Ref<Order>> _orders{Orders};                             // in the service
//     needs.Shop.Orders.Show(this, [this](bool is) { SetIsSending(is); }); // in a page
class UnderWay {
public:
    Event<> OnChanged;

    bool Has(const std::string& what) const { return _since.contains(what); }
    bool HasAny() const { return !_since.empty(); }
    // Tells whether there is any, now and at each change.
    void Show(Owner* owner, std::function<void(bool)> show) {
        show(HasAny());
        OnChanged.Subscribe(owner, [this, show = std::move(show)] { show(HasAny()); });
    }
    // ... or whether this is.
    void Show(Owner* owner, const std::string& what, std::function<void(bool)> show) {
        show(Has(what));
        OnChanged.Subscribe(owner, [this, what, show = std::move(show)] { show(Has(what)); });
    }

    // Calls whoever shows what these commands change, when the last of them has ended: also one that had
    // failed, as the player was told, and was carried out after all.
    void WhenEnded(Owner* owner, std::function<void()> refresh) {
        OnChanged.Subscribe(owner, [this, refresh] {
            if (!HasAny()) refresh();
        });
        CommandNews::Instance().DoneAfterAll.Subscribe(owner, std::move(refresh));
    }

    // False if it is under way already.
    bool Begin(const std::string& what) {
        const DateTime now = PalvoTime::UtcNow();
        const auto [begun, isNew] = _since.emplace(what, now);
        if (isNew)
            OnChanged.Raise();
        else if ((now - begun->second).TotalSeconds() > SecondsOfTwoTaps)
            CommandNews::Instance().StillUnderWay.Raise();
        return isNew;
    }
    void End(const std::string& what) {
        if (_since.erase(what)) OnChanged.Raise();
    }

private:
    static constexpr double SecondsOfTwoTaps = 1;

    std::map<std::string, DateTime> _since;
};

} // namespace Palvo
