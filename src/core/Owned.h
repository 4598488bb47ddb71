#pragma once

#include "core/Owner.h"

#include <memory>
#include <type_traits>
#include <utility>

namespace Palvo {

// Deletes an object as the class that it was made as, after ending what it owns.
// A class with a Retire() operation deletes itself there.
class Ending {
public:
    Ending() = default;
    template <class T> static Ending Of(T* object) {
        return Ending(object, [](void* erased, bool onlyEnd) {
            T* typed = static_cast<T*>(erased);
            // The C cast is meant: it reaches a private base.
            if constexpr (std::is_base_of_v<Owner, T>) ((Owner*)typed)->EndOwned();
            if (onlyEnd) return;
            if constexpr (requires { typed->Retire(); })
                typed->Retire();
            else
                delete typed;
        });
    }

    void EndOwned() const {
        if (_end) _end(_object, true);
    }
    template <class T> void operator()(T*) const {
        if (_end) _end(_object, false);
    }

private:
    using End = void (*)(void* object, bool onlyEnd);
    Ending(void* object, End end) : _object(object), _end(end) {}

    void* _object = nullptr;
    End _end = nullptr;
};

// The one pointer that owns an object.
template <class T> using Owned = std::unique_ptr<T, Ending>;

template <class T, class... Args> Owned<T> MakeOwned(Args&&... args) {
    T* object = new T(std::forward<Args>(args)...);
    return Owned<T>(object, Ending::Of(object));
}

} // namespace Palvo
