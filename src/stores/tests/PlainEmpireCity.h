#pragma once

#include "core/Owner.h"
#include "foundation/contracts/ClientExceptions.h"
#include "stores/empire/IEmpireCityService.h"
#include "stores/empire/IEmpireService.h"
#include "stores/empire/IEmpireServiceEntry.h"

namespace Palvo {

// Fetches the player's empire each time, for tests without a city.
class PlainEmpireCity final : public IEmpireCityService, private Owner {
public:
    explicit PlainEmpireCity(IEmpireService& empireService) : _empireService(empireService) {}

    Promise<Ref<IEmpireServiceEntry>> GetEmpire() override {
        return _empireService.IsPlayerInEmpire()
            .Then(this,
                  [this](bool isInEmpire) {
                      if (!isInEmpire) throw NotInEmpireException();
                      return _empireService.GetPlayerEmpireId();
                  })
            .Then(this, [this](const std::string& id) { return _empireService.GetEmpire(id); })
            .Then(this, [this](const Ref<IEmpireServiceEntry>& empire) {
                _empireService.NotifyActiveEventUpdated(empire->ActiveEvent(), empire->EmpireId());
                return empire;
            });
    }

private:
    IEmpireService& _empireService;
};

} // namespace Palvo
