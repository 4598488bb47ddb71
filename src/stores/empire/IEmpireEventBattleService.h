#pragma once

#include "core/Promise.h"
#include "core/Ref.h"

#include <cstdint>

namespace Palvo::Api::Poco {
struct ScoutEmpireEventBaseRetrieve;
}

namespace Palvo {

using namespace Api::Poco;

// The strongholds that empires fight over.
class IEmpireEventBattleService {
public:
    virtual ~IEmpireEventBattleService() = default;
    // The buildings of a tier: of the player's own empire, or of its enemy.
    virtual Promise<Ref<ScoutEmpireEventBaseRetrieve>> ScoutBase(int32_t tier) = 0;
    virtual Promise<Ref<ScoutEmpireEventBaseRetrieve>> ScoutEnemyBase(int32_t tier) = 0;
};

} // namespace Palvo
