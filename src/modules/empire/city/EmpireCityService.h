#pragma once

#include "core/Owner.h"
#include "stores/empire/IEmpireCityService.h"

#include <optional>
#include <string>

namespace Palvo {

class GameStateSignal;
class IEmpireService;
class IModels;
class ImperialCity;
class SceneObject;
class WorldObjects;
struct ImperialBuildingServices;
struct SetEmpireCityServiceEmpireServiceEntrySignal;
struct UpdateEmpireCommandSignal;

// Keeps the player's empire while they are in its city, and the city itself from the first visit on. Each
// visit begins with the empire as the server has it, or as joining or founding has just brought it.
class EmpireCityService final : public IEmpireCityService, private Owner {
public:
    struct Needs {
        IEmpireService& Empires;
        GameStateSignal& GameState;
        UpdateEmpireCommandSignal& Updated;
        SetEmpireCityServiceEmpireServiceEntrySignal& SetEmpire;
        IModels& Models;
        WorldObjects& Objects;
        ImperialBuildingServices& Buildings;
    };
    EmpireCityService(SceneObject& land, const Needs& needs);

    // From the server, unless it is known and nobody has changed it. Who asks meanwhile gets the same answer.
    Promise<Ref<IEmpireServiceEntry>> GetEmpire() override;
    Promise<ImperialCity*> GetCity();
    bool HasCity() const { return _city && _city->IsResolved(); } // the player has been there

private:
    using Entry = Ref<IEmpireServiceEntry>;

    Promise<Entry> Fetch();

    SceneObject& _land;
    const Needs _needs;
    Entry _empire; // or none
    std::optional<Promise<Entry>> _asked;
    bool _isOutdated = false; // what was asked for has changed since
    std::optional<Promise<ImperialCity*>> _city;
};

} // namespace Palvo
