#pragma once

#include "core/DateTime.h"

#include <optional>
#include <string>

namespace Palvo {

// Reads the date of an HTTP header, "Tue, 22 Dec 2026 10:00:00 GMT". Any other text gives none.
std::optional<DateTime> ReadHttpDate(const std::string& text);

} // namespace Palvo
