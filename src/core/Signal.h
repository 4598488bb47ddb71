#pragma once

#include "core/Owner.h"

#include <cstring>
#include <functional>
#include <memory>
#include <stdexcept>
#include <type_traits>
#include <vector>

namespace Palvo {
namespace Detail {

// Tells listeners apart: an object and the bytes of one of its method pointers. A lambda has no identity.
struct ListenerIdentity {
    const void* Object = nullptr;
    unsigned char Method[2 * sizeof(void*)] = {};

    template <class C, class M> static ListenerIdentity Of(const C* object, M method) {
        static_assert(sizeof(M) <= sizeof(Method));
        ListenerIdentity identity{object};
        std::memcpy(identity.Method, &method, sizeof(M));
        return identity;
    }
    bool operator==(const ListenerIdentity&) const = default;
};

struct Listener : Bond {
    Listener(Owner* owner, const ListenerIdentity& identity) : Identity(identity) { Tie(owner); }
    void OnOwnerEnded() override { HasLeft = true; }
    virtual ~Listener() = default;
    ListenerIdentity Identity;
    bool HasLeft = false;
};

class ListenerList {
public:
    using Pointer = std::shared_ptr<Listener>;
    void Add(Pointer listener);
    // Removes the first listener of this identity; false if there is none.
    bool Remove(const ListenerIdentity& identity);
    void Clear();
    bool Contains(const ListenerIdentity& identity) const;
    size_t Count() const;
    // The listeners of now. One that leaves meanwhile still hears this firing, unless its owner ends.
    std::vector<Pointer> Snapshot();

private:
    std::vector<Pointer> _listeners;
};

} // namespace Detail

// Something that others listen to. Listeners run inside the call, in the order in which they were added; one
// that is added meanwhile hears the next call, one that throws ends this one.
template <class... Args> class Listeners {
public:
    // Subscribe(this, &Mine::OnChanged), which Unsubscribe can take back, or Subscribe(this, [this](...) {
    // ... }), which ends with its owner. A method may take fewer arguments than are sent: none.
    template <class C, class D, class R, class... P> void Subscribe(C* object, R (D::*method)(P...)) {
        Add((Owner*)object, Detail::ListenerIdentity::Of(object, method), [object, method](Args... args) {
            if constexpr (sizeof...(P) == 0)
                (object->*method)();
            else
                (object->*method)(args...);
        });
    }
    template <class F>
    requires(!std::is_member_function_pointer_v<F>) void Subscribe(Owner* owner, F handler) {
        Add(owner, {}, [handler = std::move(handler)](Args... args) mutable {
            if constexpr (std::is_invocable_v<F&, Args...>)
                handler(args...);
            else
                handler();
        });
    }
    template <class C, class M> bool IsSubscribed(const C* object, M method) const {
        return _list.Contains(Detail::ListenerIdentity::Of(object, method));
    }
    size_t ListenerCount() const { return _list.Count(); }
    void UnsubscribeAll() { _list.Clear(); }

protected:
    // Those of a signal hold each method of an object at most once.
    explicit Listeners(bool isEachOnce) : _isEachOnce(isEachOnce) {}
    Listeners(const Listeners&) = delete;
    ~Listeners() = default;

    void Call(Args... args) {
        for (const Detail::ListenerList::Pointer& listener : _list.Snapshot())
            if (!listener->HasLeft) static_cast<Typed&>(*listener).Run(args...);
    }
    Detail::ListenerList _list;

private:
    const bool _isEachOnce;

    struct Typed final : Detail::Listener {
        Typed(Owner* owner, const Detail::ListenerIdentity& identity, std::function<void(Args...)> run)
            : Listener(owner, identity), Run(std::move(run)) {}
        std::function<void(Args...)> Run;
    };
    void Add(Owner* owner, const Detail::ListenerIdentity& identity, std::function<void(Args...)> run) {
        if (_isEachOnce && identity.Object && _list.Contains(identity))
            throw std::logic_error("This listener was added to the signal already");
        _list.Add(std::make_shared<Typed>(owner, identity, std::move(run)));
    }
};

// A message between parts of the game that do not know each other. Each signal is a class of its own,
//     struct GoldValueSignal : Signal<const Resource&> {};
// and the container holds one instance of it. A signal holds each method of an object at most once.
template <class... Args> class Signal : public Listeners<Args...> {
public:
    Signal() : Listeners<Args...>(true) {}
    void Fire(Args... args) { this->Call(args...); }

    template <class C, class M> void Unsubscribe(const C* object, M method) {
        if (!this->_list.Remove(Detail::ListenerIdentity::Of(object, method)))
            throw std::logic_error("This listener was not added to the signal");
    }

};

// What an object tells those who know it. An event may hold a handler twice, which then runs twice.
template <class... Args> class Event : public Listeners<Args...> {
public:
    Event() : Listeners<Args...>(false) {}
    void Raise(Args... args) { this->Call(args...); }

    // Takes back one subscription of the method, if there is one.
    template <class C, class M> void Unsubscribe(const C* object, M method) {
        this->_list.Remove(Detail::ListenerIdentity::Of(object, method));
    }
};

} // namespace Palvo
