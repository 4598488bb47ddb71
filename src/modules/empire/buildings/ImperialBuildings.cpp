#include "modules/empire/buildings/ImperialBuildings.h"

#include "foundation/contracts/IDialogService.h"
#include "modules/empire/EmpireCitySignals.h"
#include "modules/empire/EmpireCityState.h"
#include "modules/empire/buildings/ImperialBuildingIdentifier.h"
#include "modules/empire/buildings/ImperialCity.h"
#include "modules/empire/city/EmpireCityService.h"
#include "stores/empire/EmpireSignals.h"
#include "stores/empire/IEmpireServiceEntry.h"
#include "ui/Texts.h"

#include <algorithm>

namespace Palvo {
namespace {

using Type = ImperialBuildingTypeEnum;

// What each building opens. The imperial village is the empire's vault.
const struct {
    Type Building;
    EmpireCityState Screen;
} doors[] = {
    {Type::TradingHut, EmpireCityState::TradingHutView},
    {Type::SpellLab, EmpireCityState::SpellCrafting},
    {Type::ImperialPort, EmpireCityState::BattleStarShipments},
    {Type::ImperialVillage, EmpireCityState::Vault},
    {Type::SummoningTree, EmpireCityState::SummoningTree},
};

} // namespace

ImperialBuildingUnlockedHandler::ImperialBuildingUnlockedHandler(EmpireCityService& city,
                                                                 UpdateEmpireCommandSignal& updated)
    : _city(city) {
    updated.Subscribe(this, [this](const std::string& empireId) {
        if (!_city.HasCity()) return;
        _city.GetEmpire()
            .Then(this,
                  [this, empireId](const Ref<IEmpireServiceEntry>& empire) {
                      if (empire->EmpireId() == empireId)
                          SetActiveBuildings(empire->ImperialBuildingsUnlocked());
                  })
            .Catch(this, [](const std::exception&) {}); // the city stays as it was
    });
}

void ImperialBuildingUnlockedHandler::SetActiveBuildings(
    const std::vector<Type>& activeImperialBuildingTypes) {
    _city.GetCity().Then(this, [activeImperialBuildingTypes](const ImperialCity* city) {
        for (ImperialBuildingIdentifier* building : city->ImperialBuildingIdentifiers())
            building->SetIsActive(
                std::ranges::count(activeImperialBuildingTypes, building->ImperialBuildingType()));
    });
}

ImperialBuildingInteractions::ImperialBuildingInteractions(const Needs& needs) : _needs(needs) {
    needs.Pressed.Subscribe(this, [this](Type type) {
        _lastPressed = type;
        _needs.City.GetEmpire()
            .Then(this,
                  [this, type, here = _needs.State.Here()](const Ref<IEmpireServiceEntry>& empire) {
                      if (here.IsLeft()) return;
                      Interact(type, std::ranges::count(empire->ImperialBuildingsUnlocked(), type));
                  })
            .Catch(this, [](const std::exception&) {});
    });
}

void ImperialBuildingInteractions::Interact(Type type, bool isUnlocked) {
    if (!isUnlocked) return _needs.State.Fire(EmpireCityState::BuildingRebuild);
    const auto door = std::ranges::find(doors, type, [](const auto& each) { return each.Building; });
    if (door == std::end(doors)) return TellOfFuture();
    _needs.State.Fire(door->Screen);
}

void ImperialBuildingInteractions::TellOfFuture() {
    GetTextsOr(
        _needs.Texts, this,
        {"DefaultImperialBuildingInteractionHandler.Title", "DefaultImperialBuildingInteractionHandler.Body"},
        {"Coming Soon!", "This empire feature is coming soon! Check back another time!"})
        .Then(this, [this](const std::vector<std::string>& texts) {
            _needs.Dialogs.DisplayAlert(texts[0], texts[1], false, false);
        });
}

} // namespace Palvo
