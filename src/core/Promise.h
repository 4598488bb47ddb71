#pragma once

#include "core/Owner.h"

#include <exception>
#include <functional>
#include <memory>
#include <optional>
#include <type_traits>
#include <utility>
#include <vector>

namespace Palvo {

template <class T> class Promise;

namespace Detail {

// What all promises share, whatever their value. Values are kept behind a pointer, so that a handler costs
// the compiler little.
class PromiseCore : public std::enable_shared_from_this<PromiseCore> {
public:
    enum class State : unsigned char { Pending, Resolved, Rejected };
    using Value = std::shared_ptr<const void>;
    using Pointer = std::shared_ptr<PromiseCore>;
    using Reaction = std::function<void(PromiseCore& settled, PromiseCore& next)>;

    static Pointer Make();
    PromiseCore();
    ~PromiseCore();

    void Resolve(Value value);
    void Reject(std::exception_ptr error);
    void Report(float progress);
    // Settles as `other` does, now or later, and reports its progress.
    void Follow(const Pointer& other);

    // Runs `reaction` once this is settled, at once if it is. What the reaction throws rejects `next`.
    Pointer React(Owner* owner, Reaction reaction);
    void OnProgress(Owner* owner, std::function<void(float)> handler);

    State CurrentState() const { return _state; }
    const Value& Result() const { return _value; }
    const std::exception_ptr& Failure() const { return _error; }
    float Progress() const { return _progress; }

private:
    struct Handler;
    void Settle();
    void Add(std::unique_ptr<Handler> handler);

    std::vector<std::unique_ptr<Handler>> _handlers;
    Value _value;
    std::exception_ptr _error;
    float _progress = 0;
    State _state = State::Pending;
    bool _isObserved = false;
};

template <class T> struct PromisedType { using Type = T; };
template <class T> struct PromisedType<Promise<T>> { using Type = T; };

// The error type that a Catch handler takes.
template <class F> struct CaughtType : CaughtType<decltype(&F::operator())> {};
template <class C, class R, class E> struct CaughtType<R (C::*)(E) const> {
    using Type = std::remove_cvref_t<E>;
};
template <class C, class R, class E> struct CaughtType<R (C::*)(E)> { using Type = std::remove_cvref_t<E>; };

template <class Call> void SettleBy(PromiseCore& next, Call&& call) {
    using Result = std::remove_cvref_t<std::invoke_result_t<Call>>;
    if constexpr (std::is_void_v<Result>) {
        call();
        next.Resolve(nullptr);
    } else if constexpr (!std::is_same_v<typename PromisedType<Result>::Type, Result>) {
        next.Follow(call().Core());
    } else {
        next.Resolve(std::make_shared<const Result>(call()));
    }
}

} // namespace Detail

// A result that arrives later: a value, or an error. It settles once; its handlers run inside the settling
// call in the order in which they were added, or at once if it is settled already. Copies stand for the same
// promise.
//
//     return _api.CollectTax().Then(this, [this](const CollectTax& answer) { ... });
//
// Each handler names its owner and is dropped with it; what waited for the handler then stays pending.
// A rejection that nobody handles is reported to the log and goes no further.
template <class T = void> class Promise {
public:
    Promise() : _core(Detail::PromiseCore::Make()) {}
    explicit Promise(std::shared_ptr<Detail::PromiseCore> core) : _core(std::move(core)) {}

    template <class... V> static Promise Resolved(V&&... value) {
        Promise promise;
        promise.Resolve(std::forward<V>(value)...);
        return promise;
    }
    template <class E> static Promise Rejected(E error) {
        Promise promise;
        promise.Reject(std::move(error));
        return promise;
    }

    void Resolve() const requires std::is_void_v<T> { _core->Resolve(nullptr); }
    template <class V>
    requires(!std::is_void_v<T> && std::is_constructible_v<T, V&&>) void Resolve(V&& value) const {
        _core->Resolve(std::make_shared<const T>(std::forward<V>(value)));
    }
    template <class E> void Reject(E error) const {
        if constexpr (std::is_same_v<E, std::exception_ptr>)
            _core->Reject(std::move(error));
        else
            _core->Reject(std::make_exception_ptr(std::move(error)));
    }
    void ReportProgress(float progress) const { _core->Report(progress); }
    void Follow(const Promise& other) const { _core->Follow(other._core); }

    bool IsPending() const { return _core->CurrentState() == Detail::PromiseCore::State::Pending; }
    bool IsResolved() const { return _core->CurrentState() == Detail::PromiseCore::State::Resolved; }
    bool IsRejected() const { return _core->CurrentState() == Detail::PromiseCore::State::Rejected; }
    const std::exception_ptr& Failure() const { return _core->Failure(); }
    float CurrentProgress() const { return _core->Progress(); }
    // The value of a resolved promise.
    std::add_lvalue_reference_t<const T> Value() const requires(!std::is_void_v<T>) {
        return *static_cast<const T*>(_core->Result().get());
    }

    // Runs after success. The handler takes the value or nothing; it returns nothing, a value or a promise,
    // which the returned promise follows.
    template <class F> auto Then(Owner* owner, F handler) const {
        using Next =
            typename Detail::PromisedType<std::remove_cvref_t<decltype(Apply(handler, nullptr))>>::Type;
        return Promise<Next>(
            _core->React(owner, [handler = std::move(handler)](Detail::PromiseCore& settled,
                                                               Detail::PromiseCore& next) mutable {
                if (settled.CurrentState() == Detail::PromiseCore::State::Rejected)
                    next.Reject(settled.Failure());
                else
                    Detail::SettleBy(next, [&] { return Apply(handler, settled.Result().get()); });
            }));
    }
    template <class F, class G> auto Then(Owner* owner, F onResolved, G onRejected) const {
        return Then(owner, std::move(onResolved)).Catch(owner, std::move(onRejected));
    }

    // Runs after a failure of the type that the handler takes (std::exception for all, std::exception_ptr for
    // the error object itself); other failures pass on. A handler that returns the promised type, or a
    // promise of it, mends the chain; after one that returns nothing the chain goes on without a value.
    template <class F> auto Catch(Owner* owner, F handler) const {
        using E = typename Detail::CaughtType<F>::Type;
        using Result = std::remove_cvref_t<std::invoke_result_t<F&, const E&>>;
        using Next = std::conditional_t<std::is_void_v<Result>, void, T>;
        return Promise<Next>(
            _core->React(owner, [handler = std::move(handler)](Detail::PromiseCore& settled,
                                                               Detail::PromiseCore& next) mutable {
                if (settled.CurrentState() == Detail::PromiseCore::State::Resolved) {
                    next.Resolve(settled.Result());
                    return;
                }
                const auto handle = [&](const E& error) {
                    if constexpr (std::is_void_v<Result> || std::is_same_v<Result, Promise<T>>)
                        Detail::SettleBy(next, [&] { return handler(error); });
                    else
                        Detail::SettleBy(next, [&]() -> T { return handler(error); });
                };
                if constexpr (std::is_same_v<E, std::exception_ptr>) {
                    handle(settled.Failure());
                } else {
                    try {
                        std::rethrow_exception(settled.Failure());
                    } catch (const E& error) {
                        handle(error);
                    }
                }
            }));
    }

    // Runs after success and failure alike, which the returned promise then passes on.
    template <class F> Promise Finally(Owner* owner, F handler) const {
        return Promise(_core->React(owner, [handler = std::move(handler)](Detail::PromiseCore& settled,
                                                                          Detail::PromiseCore& next) mutable {
            handler();
            if (settled.CurrentState() == Detail::PromiseCore::State::Rejected)
                next.Reject(settled.Failure());
            else
                next.Resolve(settled.Result());
        }));
    }

    const Promise& Progress(Owner* owner, std::function<void(float)> handler) const {
        _core->OnProgress(owner, std::move(handler));
        return *this;
    }

    // The same promise for those who do not care about its value.
    Promise<void> WithoutValue() const {
        return Then(nullptr, [] {});
    }

    const std::shared_ptr<Detail::PromiseCore>& Core() const { return _core; }
    bool operator==(const Promise&) const = default; // the same promise

private:
    template <class F> static decltype(auto) Apply(F& handler, const void* value) {
        if constexpr (std::is_void_v<T>)
            return handler();
        else if constexpr (std::is_invocable_v<F&, const T&>)
            return handler(*static_cast<const T*>(value));
        else
            return handler();
    }

    std::shared_ptr<Detail::PromiseCore> _core;
};

// Resolves when all have, and reports their common progress; the first rejection rejects it.
Promise<> All(const std::vector<Promise<>>& promises);

template <class T>
requires(!std::is_void_v<T>) Promise<std::vector<T>> All(const std::vector<Promise<T>>& promises) {
    // The promises themselves must not wait here: those that never settle would keep each other alive.
    const auto arrived = std::make_shared<std::vector<std::optional<T>>>(promises.size());
    std::vector<Promise<>> plain;
    for (size_t i = 0; i < promises.size(); ++i)
        plain.push_back(promises[i].Then(nullptr, [arrived, i](const T& value) { (*arrived)[i] = value; }));
    return All(plain).Then(nullptr, [arrived] {
        std::vector<T> values;
        for (const std::optional<T>& value : *arrived) values.push_back(*value);
        return values;
    });
}

// Starts each step when the one before has resolved.
Promise<> Sequence(Owner* owner, std::vector<std::function<Promise<>()>> steps);

// Hears of each rejection that nobody handled. There is one listener; the log installs it.
void OnUnhandledRejection(std::function<void(const std::exception_ptr&)> listener);

} // namespace Palvo
