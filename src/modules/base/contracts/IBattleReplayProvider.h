#pragma once

#include "api/records/base/ParcelBase.h"
#include "core/Promise.h"
#include "core/Ref.h"

#include <string>

namespace Palvo {

// The recording of a finished battle.
class IBattleReplayProvider {
public:
    virtual ~IBattleReplayProvider() = default;
    virtual Promise<> Initialize(const std::string& battleId) = 0; // fetches it; reports the progress
    virtual Promise<> Initialize(const std::string& empireId, const std::string& eventId,
                                 const std::string& battleId) = 0;
    virtual Ref<Mobile::Modules::Baseview::IBase> BaseFromReplay() = 0; // as it was defended
};

} // namespace Palvo
