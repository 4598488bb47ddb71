#pragma once

#include "core/Owner.h"
#include "foundation/contracts/ClientExceptions.h"
#include "stores/empire/IEmpireCityService.h"
#include "stores/empire/IEmpireService.h"

namespace Palvo {

// Fetches the player's empire each time.
class EmpireCityStandIn final : public IEmpireCityService, private Owner {
public:
    explicit EmpireCityStandIn(IEmpireService& empireService) : _empireService(empireService) {}

    Promise<Ref<IEmpireServiceEntry>> GetEmpire() override {
        return _empireService.IsPlayerInEmpire()
            .Then(this,
                  [this](bool isInEmpire) {
                      if (!isInEmpire) throw NotInEmpireException();
                      return _empireService.GetPlayerEmpireId();
                  })
            .Then(this, [this](const std::string& id) { return _empireService.GetEmpire(id); });
    }

private:
    IEmpireService& _empireService;
};

} // namespace Palvo
