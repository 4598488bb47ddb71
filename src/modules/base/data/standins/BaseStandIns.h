#pragma once

#include "modules/base/contracts/IBattleReplayProvider.h"
#include "stores/StandIn.h"

namespace Palvo {

class NoBattleReplays final : public IBattleReplayProvider {
public:
    Promise<> Initialize(const std::string&) override { return NotAvailable(); }
    Promise<> Initialize(const std::string&, const std::string&, const std::string&) override {
        return NotAvailable();
    }
    Ref<Mobile::Modules::Baseview::IBase> BaseFromReplay() override { return nullptr; }
};

} // namespace Palvo
