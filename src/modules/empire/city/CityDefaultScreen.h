#pragma once

#include "modules/empire/IEmpireCityScreen.h"

namespace Palvo {

class CityEffects;
class CityHudViewModel;
class MainUIViewModel;
class ResourceBarsViewModel;

// The plain city, with the buttons around it.
class CityDefaultScreen final : public IEmpireCityScreen {
public:
    struct Needs {
        MainUIViewModel& Main;
        CityHudViewModel& Hud;
        ResourceBarsViewModel& Resources;
        CityEffects& Effects;
    };
    explicit CityDefaultScreen(const Needs& needs) : _needs(needs) {}

    EmpireCityState State() const override { return EmpireCityState::Default; }
    void Enter(EmpireCityState) override;
    void Exit(EmpireCityState) override;

private:
    const Needs _needs;
};

} // namespace Palvo
