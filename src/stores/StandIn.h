#pragma once

#include "core/Errors.h"
#include "stores/Store.h"

#include <algorithm>

// Small stores that keep what they are given and answer from it, until the real ones are bound.
namespace Palvo {

// What a stand-in cannot do.
struct NotAvailable {
    template <class T> operator Promise<T>() const {
        return Promise<T>::Rejected(Error("This is not available yet"));
    }
};

} // namespace Palvo
