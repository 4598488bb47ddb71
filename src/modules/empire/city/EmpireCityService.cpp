#include "modules/empire/city/EmpireCityService.h"

#include "core/Errors.h"
#include "engine/scene/SceneObject.h"
#include "foundation/contracts/ClientExceptions.h"
#include "foundation/contracts/GameState.h"
#include "modules/empire/EmpireCitySignals.h"
#include "modules/empire/buildings/ImperialCity.h"
#include "stores/empire/EmpireSignals.h"
#include "stores/empire/IEmpireService.h"
#include "stores/empire/IEmpireServiceEntry.h"
#include "world/IModels.h"
#include "world/WorldObjects.h"

namespace Palvo {

EmpireCityService::EmpireCityService(SceneObject& land, const Needs& needs) : _land(land), _needs(needs) {
    needs.Updated.Subscribe(this, [this](const std::string& empireId) {
        if (_asked) _isOutdated = true;
        if (_empire && _empire->EmpireId() == empireId) _empire = nullptr;
        GetEmpire().Catch(this, [](const std::exception&) {}); // tells of its event
    });
    needs.SetEmpire.Subscribe(this, [this](const Entry& empire) { _empire = empire; });
}

Promise<EmpireCityService::Entry> EmpireCityService::GetEmpire() {
    if (_asked) return *_asked;
    const Promise<Entry> asked;
    _asked = asked;
    Fetch().Then(
        this,
        [this, asked](const Entry& empire) {
            if (_needs.GameState.CurrentState() == GameState::EmpireCityView) _empire = empire;
            // Those who hear of the event may ask for the empire: they get this answer.
            _needs.Empires.NotifyActiveEventUpdated(empire->ActiveEvent(), empire->EmpireId());
            asked.Resolve(empire);
            _asked.reset();
        },
        [this, asked](const std::exception_ptr& error) {
            _asked.reset();
            asked.Reject(error);
        });
    return asked;
}

Promise<EmpireCityService::Entry> EmpireCityService::Fetch() {
    _isOutdated = false;
    return _needs.Empires.IsPlayerInEmpire()
        .Then(this,
              [this](bool isInEmpire) {
                  if (!isInEmpire) throw NotInEmpireException();
                  return _needs.Empires.GetPlayerEmpireId();
              })
        .Then(this,
              [this](const std::string& id) {
                  return _empire && _empire->EmpireId() == id ? Promise<Entry>::Resolved(_empire)
                                                              : _needs.Empires.GetEmpire(id);
              })
        .Then(this, [this](const Entry& empire) {
            return _isOutdated ? Fetch() : Promise<Entry>::Resolved(empire);
        });
}

Promise<ImperialCity*> EmpireCityService::GetCity() {
    if (_city && !_city->IsRejected()) return *_city;
    _city = _needs.Models.Prepare("ImperialCity").Then(this, [this] {
        SceneObject* city = _needs.Objects.AddModel(_land, "ImperialCity");
        if (!city) throw Error("The content has no imperial city");
        return &city->Add<ImperialCity>(_needs.Buildings);
    });
    return *_city;
}

} // namespace Palvo
