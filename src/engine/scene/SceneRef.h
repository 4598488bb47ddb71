#pragma once

#include "core/Errors.h"

#include <memory>
#include <type_traits>

namespace Palvo {

// What scene objects and components have in common: they are destroyed while others still refer to them.
class Mortal {
public:
    // Expires when this is destroyed, whenever its memory is freed. It may be watched from any thread.
    std::weak_ptr<const void> Life() const { return _life; }
    bool IsDestroyed() const { return !_life; }

protected:
    Mortal() : _life(std::make_shared<char>()) {}
    Mortal(const Mortal&) = delete;
    virtual ~Mortal() = default;
    void EndLife() { _life.reset(); }

private:
    std::shared_ptr<const void> _life;
};

struct DestroyedObjectError : Error {
    using Error::Error;
};

// A reference to a scene object, to a component, or to a contract that a component serves. It reads as none
// once its target is destroyed; using it then throws.
template <class T> class SceneRef {
public:
    SceneRef() = default;
    SceneRef(std::nullptr_t) {}
    SceneRef(T& target) : SceneRef(&target) {}
    SceneRef(T* target) : _target(target) {
        if (!target) return;
        if constexpr (std::is_base_of_v<Mortal, T>)
            _life = target->Life();
        else if (const auto* mortal = dynamic_cast<const Mortal*>(target))
            _life = mortal->Life();
        else
            throw InvalidCastError("Only scene objects and their components can be referred to");
    }

    T* Get() const { return _life.expired() ? nullptr : _target; }
    explicit operator bool() const { return Get(); }
    T* operator->() const { return &**this; }
    T& operator*() const {
        if (T* target = Get()) return *target;
        throw DestroyedObjectError(_target ? "The object has been destroyed" : "The reference is empty");
    }

    bool IsEmpty() const { return !_target; } // it never had a target
    bool IsDestroyed() const { return _target && !Get(); }

    // References without a target are equal, as are those with the same one.
    friend bool operator==(const SceneRef& left, const SceneRef& right) { return left.Get() == right.Get(); }

private:
    T* _target = nullptr;
    std::weak_ptr<const void> _life;
};

} // namespace Palvo
