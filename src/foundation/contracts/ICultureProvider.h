#pragma once

#include "core/Decimal.h"
#include "core/Promise.h"

#include <string>

namespace Palvo {

// A language and region, with the way in which it writes prices.
struct Culture {
    std::string Name = "en-US";
    std::string CurrencySymbol = "$";
    std::string GroupSeparator = ",";
    std::string DecimalSeparator = ".";

    std::string ToCurrency(Decimal amount, int decimals) const; // $1,234.50
    std::string ToWhole(int64_t amount) const;                  // 1,234
};

// The culture of the game's texts.
class ICultureProvider {
public:
    virtual ~ICultureProvider() = default;
    virtual Promise<Culture> GetCulture() = 0;
};

} // namespace Palvo
