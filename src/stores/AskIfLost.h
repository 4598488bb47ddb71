#pragma once

#include "core/Promise.h"
#include "foundation/contracts/ApiExceptions.h"

#include <optional>
#include <type_traits>

namespace Palvo {

// For a change that costs nothing, so that the next one may follow at once: when its answer is lost, the
// function asks the server once what has become of it. It gives true or false, or for a change with a result,
// that result or nothing.
//
//     return AskIfLost(this, _api.Base.Skins.Put(skin), [this, skin] { return IsWorn(skin); });
//
// What pays is sent by a PaidCommand, which asks until it knows.
template <class T, class FindOut>
Promise<T> AskIfLost(Owner* owner, const Promise<T>& answer, FindOut findOut) {
    using Found = std::conditional_t<std::is_void_v<T>, bool, std::optional<T>>;
    return answer.Catch(owner, [=](const std::exception_ptr& error) {
        if (!MayBeDone(error)) return Promise<T>::Rejected(error);
        return findOut()
            .Catch(owner, [](const std::exception&) { return Found(); })
            .Then(owner, [error](const Found& found) {
                if (!found) std::rethrow_exception(error);
                if constexpr (!std::is_void_v<T>) return *found;
            });
    });
}

} // namespace Palvo
