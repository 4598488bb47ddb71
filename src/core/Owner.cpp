#include "core/Owner.h"

namespace Palvo {

void Bond::Tie(Owner* owner) {
    Untie();
    if (!owner) return;
    if (owner->_hasEnded) {
        OnOwnerEnded();
        return;
    }
    _owner = owner;
    _next = owner->_first;
    if (_next) _next->_previous = this;
    owner->_first = this;
}

void Bond::Untie() {
    if (!_owner) return;
    if (_previous)
        _previous->_next = _next;
    else
        _owner->_first = _next;
    if (_next) _next->_previous = _previous;
    _owner = nullptr;
    _previous = _next = nullptr;
}

void Owner::EndOwned() {
    _hasEnded = true;
    DropOwned();
}

void Owner::DropOwned() {
    while (_first) {
        Bond* bond = _first;
        bond->Untie();
        bond->OnOwnerEnded();
    }
}

} // namespace Palvo
