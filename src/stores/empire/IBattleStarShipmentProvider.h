#pragma once

#include "core/Promise.h"
#include "core/Ref.h"
#include "stores/UnderWay.h"

#include <string>

namespace Palvo::inline Api::inline Poco {
struct AdInstance;
struct BattleStarShipment;
struct PrizeWheelTransaction;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

// The stars that the members of the player's empire win in battles. A full shipment pays for spins of a prize
// wheel.
class IBattleStarShipmentProvider {
public:
    virtual ~IBattleStarShipmentProvider() = default;
    UnderWay Spins;

    virtual Promise<Ref<BattleStarShipment>> GetCurrentBattleStarShipment() = 0;
    virtual Promise<Ref<PrizeWheelTransaction>> CollectBattleStarShipmentReward() = 0; // spins the wheel
    // The ad that pays for another spin.
    virtual Promise<Ref<AdInstance>> GetBonus(const std::string& transactionId) = 0;
};

} // namespace Palvo
