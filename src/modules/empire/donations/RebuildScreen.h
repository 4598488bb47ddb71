#pragma once

#include "core/Owner.h"
#include "modules/empire/IEmpireCityScreen.h"
#include "protocol/enumerations/Buildings.h"

#include <string>

namespace Palvo {

class EmpireCityService;
class EmpireCityStateSignal;
class IImperialBuildingService;
class ImperialBuildingInteractions;
class ImperialCityRebuildViewModel;
class MainUIViewModel;
struct RefreshImperialBuildingCommandSignal;
struct UpdateEmpireCommandSignal;

// The page of the ruin that the player has tapped last. It follows what others give, and closes when the
// building stands.
class RebuildScreen final : public IEmpireCityScreen, private Owner {
public:
    struct Needs {
        MainUIViewModel& Main;
        ImperialCityRebuildViewModel& Page;
        EmpireCityStateSignal& State;
        EmpireCityService& City;
        IImperialBuildingService& Buildings;
        ImperialBuildingInteractions& Interactions;
        RefreshImperialBuildingCommandSignal& Refreshed;
        UpdateEmpireCommandSignal& Updated;
    };
    explicit RebuildScreen(const Needs& needs);

    EmpireCityState State() const override { return EmpireCityState::BuildingRebuild; }
    void Enter(EmpireCityState) override;
    void Exit(EmpireCityState) override;

private:
    void Fetch();
    void CloseIfBuilt(const std::string& empireId);

    const Needs _needs;
    ImperialBuildingTypeEnum _building{};
    Scope _visit;
    Scope _question; // the newest: what older ones bring is out of date
};

} // namespace Palvo
