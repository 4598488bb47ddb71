#include "core/Signal.h"

#include <algorithm>

namespace Palvo::Detail {
namespace {
bool ListenerHasLeft(const ListenerList::Pointer& listener) { return listener->HasLeft; }
} // namespace

void ListenerList::Add(Pointer listener) {
    // Those who have left go before the list grows: one that nobody calls would keep them all.
    if (const size_t most = _listeners.capacity(); _listeners.size() == most) {
        std::erase_if(_listeners, ListenerHasLeft);
        if (_listeners.size() > most / 2) _listeners.reserve(2 * most);
    }
    _listeners.push_back(std::move(listener));
}

bool ListenerList::Remove(const ListenerIdentity& identity) {
    const auto found = std::find_if(_listeners.begin(), _listeners.end(),
                                    [&](const Pointer& l) { return !l->HasLeft && l->Identity == identity; });
    if (found == _listeners.end()) return false;
    _listeners.erase(found);
    return true;
}

void ListenerList::Clear() { _listeners.clear(); }

bool ListenerList::Contains(const ListenerIdentity& identity) const {
    return std::any_of(_listeners.begin(), _listeners.end(),
                       [&](const Pointer& l) { return !l->HasLeft && l->Identity == identity; });
}

size_t ListenerList::Count() const {
    return size_t(
        std::count_if(_listeners.begin(), _listeners.end(), [](const Pointer& l) { return !l->HasLeft; }));
}

std::vector<ListenerList::Pointer> ListenerList::Snapshot() {
    std::erase_if(_listeners, ListenerHasLeft);
    return _listeners;
}

} // namespace Palvo::Detail
