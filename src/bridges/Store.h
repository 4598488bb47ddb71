#pragma once

#include "core/Log.h"
#include "core/Owner.h"
#include "core/Promise.h"
#include "core/Signal.h"

#include <functional>
#include <string>
#include <type_traits>
#include <utility>

namespace Palvo {

class PromiseTimerRunner;

// A value that tells of each setting, also of an equal value.
template <class T> class Watched {
public:
    // The name under which the log knows listeners that fail.
    explicit Watched(std::string name, T value = T()) : _name(std::move(name)), _value(std::move(value)) {}

    const T& Get() const { return _value; }
    void Set(T value) {
        _value = std::move(value);
        RaiseLogged(_name, Changed, _value);
    }
    Event<const T&> Changed;

private:
    std::string _name;
    T _value;
};

// Base of the stores of the player's and the world's state. A store is filled by a set-up; until then its
// queries wait. It keeps its last good data while it is refreshed, and when that fails.
//
//     Promise<uint32_t> GreatHallProviderBridge::GetGreatHallLevel() {
//         return WhenSetup([this] { return PublishedLevel(); });
//     }
class Store : protected virtual Owner {
public:
    bool IsSetup() const { return _isSetup; }

protected:
    explicit Store(PromiseTimerRunner& timers) : _timers(timers) {}
    ~Store() = default;

    // The last step of every set-up: answers the queries that wait.
    void FinishSetup();
    // Queries wait for the next set-up from now on.
    void ForgetSetup();

    // The answer, which may be a promise: now, or once the store is set up.
    template <class F> auto WhenSetup(F answer) {
        return (_isSetup ? Promise<>::Resolved() : _setup).Then(this, std::move(answer));
    }

    // Fetches the store's data and applies it, unless a newer refresh was started meanwhile. A failure
    // rejects this promise alone: a store that was set up answers from what it has, any other tries again
    // after a while.
    template <class Fetch, class Apply> Promise<> Refresh(Fetch fetch, Apply apply) {
        return RunRefresh([this, fetch, apply](std::function<bool()> isLatest) {
            return fetch().Then(this, [apply, isLatest](const auto& data) {
                if (isLatest()) apply(data);
            });
        });
    }

    // Changes a value before the server has agreed, and back if it refuses. Newer changes stay.
    template <class T, class Answer>
    Promise<Answer> SetUnlessRefused(Watched<T>& value, T wanted, const Promise<Answer>& request) {
        const T before = value.Get();
        value.Set(wanted);
        return request.Then(
            this, [](const auto&... answer) { return (answer, ...); },
            [this, &value, wanted, before, request](const std::exception_ptr&) {
                if (value.Get() == wanted) value.Set(before);
                return request;
            });
    }

    PromiseTimerRunner& _timers;

private:
    using Refreshing = std::function<Promise<>(std::function<bool()> isLatest)>;
    Promise<> RunRefresh(Refreshing refresh);
    void TryAgainLater(Refreshing refresh);

    static constexpr float SecondsBetweenTries = 5;

    bool _isSetup = false;
    Promise<> _setup;
    unsigned _latestRefresh = 0;
};

} // namespace Palvo
