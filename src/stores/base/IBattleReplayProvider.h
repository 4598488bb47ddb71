#pragma once

#include "api/records/base/ParcelBase.h"
#include "core/Promise.h"
#include "core/Ref.h"

#include <string>

namespace Palvo::Battle {
struct BattleInput;
}

namespace Palvo {

// The recording of a finished battle.
class IBattleReplayProvider {
public:
    virtual ~IBattleReplayProvider() = default;
    virtual Promise<> Initialize(const std::string& battleId) = 0; // fetches it; reports the progress
    virtual Promise<> Initialize(const std::string& empireId, const std::string& eventId,
                                 const std::string& battleId) = 0;
    virtual void Deinitialize() = 0; // forgets it

    virtual Ref<Mobile::Modules::Baseview::IBase> BaseFromReplay() = 0; // as it was defended
    virtual Ref<const Battle::BattleInput> BattleInput() = 0;           // empty if there is none to fight
};

} // namespace Palvo
