#pragma once

#include "core/LaterTries.h"
#include "core/Log.h"
#include "core/Owner.h"
#include "core/Promise.h"
#include "core/Signal.h"

#include <algorithm>
#include <functional>
#include <list>
#include <optional>
#include <string>
#include <type_traits>
#include <utility>

namespace Palvo {

class PromiseTimerRunner;
struct LogoutSignal;

// How events send a value: small ones by copy.
template <class T>
using Sent = std::conditional_t<std::is_trivially_copyable_v<T> && sizeof(T) <= sizeof(void*), T, const T&>;

// A value that raises an event at each setting, also of an equal value.
//
//     Watched<int32_t> _taxReserve{OnTaxReserveChanged, "GreatHall.OnTaxReserveChanged Invoke Failed"};
template <class T> class Watched {
public:
    // Under this name the log knows listeners that fail.
    Watched(Event<Sent<T>>& changed, const char* name, T value = T())
        : _changed(changed), _name(name), _value(std::move(value)) {}

    const T& Get() const { return _value; }
    void Set(T value) {
        SetSilently(std::move(value));
        Announce();
    }
    // For values that listeners must not see apart: set all of them, then announce each.
    void SetSilently(T value) { _value = std::move(value); }
    void Announce() {
        // A listener may set it anew.
        RaiseLogged(_name, _changed, T(_value));
    }

    // Where each change leads back to that the server has yet to allow.
    std::list<T> Fallbacks;

private:
    Event<Sent<T>>& _changed;
    const char* _name;
    T _value;
};

// A request that everybody shares who asks for it while it is under way.
class SharedRequest {
public:
    template <class Send> Promise<> Run(Owner* owner, Send send) {
        if (_underWay) return *_underWay;
        const Promise<> answer;
        _underWay = answer;
        answer.Follow(send().Finally(owner, [this] { _underWay.reset(); }));
        return answer;
    }
    bool IsUnderWay() const { return _underWay.has_value(); }

private:
    std::optional<Promise<>> _underWay;
};

// Base of the stores of the player's and the world's state. A store is filled by a set-up; until then its
// queries wait. It keeps its last good data while it is refreshed, and when that fails.
//
//     Promise<uint32_t> GreatHallProviderBridge::GetGreatHallLevel() {
//         return WhenSetup([this] { return PublishedLevel(); });
//     }
class Store : protected virtual Owner {
public:
    bool IsSetup() const { return _hasData && !_isReloading; }

protected:
    explicit Store(PromiseTimerRunner& timers) : _timers(timers) {}
    ~Store() = default;

    bool HasData() const { return _hasData; }
    // The last step of every set-up: answers the queries that wait.
    void FinishSetup();
    // For stores whose queries can do without the data of a refresh that failed.
    void MakeDo();
    // Queries wait for the next set-up from now on, and answers that are still on their way are dropped.
    void ForgetSetup();
    // At the first log-out; the client's reset makes all stores anew.
    void ForgetSetupAfter(LogoutSignal& logoutSignal);

    // The answer, which may be a promise: now, or once the store is set up.
    template <class F> auto WhenSetup(F answer) {
        return (IsSetup() ? Promise<>::Resolved() : _setup).Then(this, std::move(answer));
    }

    // For changes that come from outside: they count at once, also during a reload.
    template <class F> auto WhenFilled(F change) {
        return (_hasData ? Promise<>::Resolved() : _setup).Then(this, std::move(change));
    }

    // Fetches the store's data and applies it, unless that of a later refresh has come before. A failure
    // rejects this promise alone: a store that was set up goes on answering from what it has. It tries again
    // until it is up to date, after longer and longer pauses.
    template <class Fetch, class Apply> Promise<> Refresh(Fetch fetch, Apply apply) {
        return BeginRefresh([this, fetch, apply](std::function<bool()> isNews) {
            return fetch().Then(this, [apply, isNews](const auto& data) {
                if (isNews()) apply(data);
            });
        });
    }
    // A refresh for whose end queries wait: the data at hand is known to be outdated. If no answer comes, it
    // is better than none.
    template <class Fetch, class Apply> Promise<> Reload(Fetch fetch, Apply apply) {
        BeginReload();
        return Refresh(std::move(fetch), std::move(apply));
    }

    // For a command that changes what the store holds: a refresh that was asked for before its answer came
    // may not know of it. What that tells is dropped, and asked for again.
    //
    //     return Changing(_api.Citizen.Put()).Then(this, ...)
    template <class Answer> Answer Changing(const Answer& command) {
        NoteChange();
        return command.Finally(this, [this] { NoteChange(); });
    }
    void NoteChange() { ++_changes; } // that another answer has told of

    // Changes a value before the server is asked, and back if it refuses. Newer changes stay, and don't lead
    // back to what was refused, either.
    template <class T, class Request> auto SetUnlessRefused(Watched<T>& value, T wanted, Request request) {
        const auto fallback = value.Fallbacks.insert(value.Fallbacks.end(), value.Get());
        value.Set(wanted);
        const auto answer = Changing(request());
        using Answer = std::remove_const_t<decltype(answer)>;
        return answer
            .Catch(this,
                   [&value, wanted, fallback](const std::exception_ptr& error) {
                       const T before = *fallback;
                       std::ranges::replace(value.Fallbacks, wanted, before);
                       if (value.Get() == wanted) value.Set(before);
                       return Answer::Rejected(error);
                   })
            .Finally(this, [&value, fallback] { value.Fallbacks.erase(fallback); });
    }

    PromiseTimerRunner& _timers;

private:
    using Refreshing = std::function<Promise<>(std::function<bool()> isNews)>;
    void BeginReload();
    void EndReload();
    Promise<> BeginRefresh(const Refreshing& refresh);
    Promise<> RunRefresh(const Refreshing& refresh);
    void AnswerWaiting();

    static constexpr float LongestReload = 10; // seconds, for those who wait

    bool _hasData = false;
    bool _isReloading = false;
    Scope _reload;
    LaterTries _tries; // since a refresh failed
    Promise<> _setup;
    unsigned _lastBegun = 0;   // by somebody, not by the tries
    unsigned _lastStarted = 0; // refreshes are numbered
    unsigned _lastApplied = 0;
    unsigned _changes = 0; // by commands
    Scope _untilLogout;
};

} // namespace Palvo
