#pragma once

#include "core/Owner.h"
#include "protocol/enumerations/Buildings.h"

#include <vector>

namespace Palvo {

class EmpireCityService;
class EmpireCityStateSignal;
class IDialogService;
class ITextProvider;
struct ImperialBuildingPressedSignal;
struct UpdateEmpireCommandSignal;

// Shows each building of the city as the empire has it, also while the player watches.
class ImperialBuildingUnlockedHandler final : private Owner {
public:
    ImperialBuildingUnlockedHandler(EmpireCityService& city, UpdateEmpireCommandSignal& updated);
    void SetActiveBuildings(const std::vector<ImperialBuildingTypeEnum>& activeImperialBuildingTypes);

private:
    EmpireCityService& _city;
};

// Opens what a tapped building is for. A ruin asks for donations.
class ImperialBuildingInteractions final : private Owner {
public:
    struct Needs {
        EmpireCityService& City;
        EmpireCityStateSignal& State;
        ImperialBuildingPressedSignal& Pressed;
        ITextProvider& Texts;
        IDialogService& Dialogs;
    };
    explicit ImperialBuildingInteractions(const Needs& needs);

    ImperialBuildingTypeEnum LastPressed() const { return _lastPressed; }
    void TellOfFuture(); // what the building will be for

private:
    void Interact(ImperialBuildingTypeEnum type, bool isUnlocked);

    const Needs _needs;
    ImperialBuildingTypeEnum _lastPressed{};
};

} // namespace Palvo
