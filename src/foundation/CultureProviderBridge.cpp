#include "foundation/CultureProviderBridge.h"

#include <algorithm>
#include <iterator>

namespace Palvo {
namespace {

struct SupportedCulture {
    ApplicationLanguage Language;
    Culture Rules;
};
const SupportedCulture SupportedCultures[] = {{ApplicationLanguage::English, {}}}; // the first is the default

} // namespace

Promise<Culture> CultureProviderBridge::GetCulture() {
    const auto found =
        std::find_if(std::begin(SupportedCultures), std::end(SupportedCultures),
                     [language = _application.SystemLanguage()](const SupportedCulture& culture) {
                         return culture.Language == language;
                     });
    return Promise<Culture>::Resolved(
        (found == std::end(SupportedCultures) ? SupportedCultures : found)->Rules);
}

std::string Culture::ToCurrency(Decimal amount, int decimals) const {
    const bool isNegative = amount < Decimal(0);
    std::string text = (isNegative ? -amount : amount).RoundAwayFromZero(decimals).ToString();
    const size_t point = std::min(text.find('.'), text.size());
    std::string behindPoint = text.substr(std::min(point + 1, text.size()));
    behindPoint.resize(size_t(decimals), '0');
    text.resize(point);
    for (size_t i = point; i > 3; i -= 3) text.insert(i - 3, GroupSeparator);
    return (isNegative ? "-" : "") + CurrencySymbol + text + (decimals > 0 ? DecimalSeparator : "") +
           behindPoint;
}

std::string Culture::ToWhole(int64_t amount) const {
    Culture plain = *this;
    plain.CurrencySymbol.clear();
    return plain.ToCurrency(Decimal(amount), 0);
}

} // namespace Palvo
