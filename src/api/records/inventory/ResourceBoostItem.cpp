/*
 * Applies a timed boost to a number, adding or multiplying while the clock is before the end time.
 */
#include "api/records/inventory/ResourceBoostItem.h"

#include "foundation/PalvoTime.h"

namespace Palvo::inline Api::inline Poco {

bool ResourceBoostItem::IsBoostActive() const { return PalvoTime::UtcNow() < BoostEndAt; }

double ResourceBoostItem::ApplyBoostToValue(double baseValue) const {
    if (!IsBoostActive()) return baseValue;
    switch (BoostOperator) {
    case BuffOperatorEnum::Addition:
        return baseValue + BoostValue;
    case BuffOperatorEnum::Multiplier:
        // The boost value is the whole factor: 1.5 turns 100 into 150.
        return baseValue * BoostValue;
    default:
        return baseValue;
    }
}

} // namespace Palvo::inline Api::inline Poco
