/*
 * Decides whether an alert badge shows now: a count wins at once, else the earliest time must have
 * come.
 */
#include "api/records/inbox/Alerts.h"

#include "foundation/PalvoTime.h"

#include <algorithm>

namespace Palvo::inline Api::inline Poco {

bool AlertIcon::IsActive() const {
    if (_alertCount) return true;
    // The empty test must come first, since min_element would return end, which cannot be
    // dereferenced.
    return !_activeAt.empty() && *std::min_element(_activeAt.begin(), _activeAt.end()) <= PalvoTime::UtcNow();
}

} // namespace Palvo::inline Api::inline Poco
