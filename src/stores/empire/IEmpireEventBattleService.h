#pragma once

#include "core/Promise.h"
#include "core/Ref.h"

#include <cstdint>
#include <string>

namespace Palvo::inline Communication::inline Protobuf {
struct ValidateEmpireEventBattleProtoRequest;
}

namespace Palvo::inline Api::inline Poco {
struct CreateEmpireEventBattleRetrieve;
struct ScoutEmpireEventBaseRetrieve;
struct ValidateEmpireEventBattleRetrieve;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

// The strongholds that empires fight over.
class IEmpireEventBattleService {
public:
    virtual ~IEmpireEventBattleService() = default;
    // The buildings of a tier: of the player's own empire, or of its enemy.
    virtual Promise<Ref<ScoutEmpireEventBaseRetrieve>> ScoutBase(int32_t tier) = 0;
    virtual Promise<Ref<ScoutEmpireEventBaseRetrieve>> ScoutEnemyBase(int32_t tier) = 0;
    // Against the enemy's first base that still stands. If that is no longer the one of this tier, which the
    // player has scouted, it is refused.
    virtual Promise<Ref<CreateEmpireEventBattleRetrieve>> StartBattle(int32_t tier) = 0;
    virtual Promise<Ref<ValidateEmpireEventBattleRetrieve>>
    ValidateBattle(const std::string& battleId, const ValidateEmpireEventBattleProtoRequest& requestDto) = 0;
};

} // namespace Palvo
