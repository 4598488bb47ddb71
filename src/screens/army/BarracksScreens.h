#pragma once

#include "screens/IScreen.h"

namespace Palvo {

class BarracksViewModel;
class MainUIViewModel;
class ResourceBarsViewModel;

// Whoever comes back from the page of a troop finds the barracks as they were.
class BarracksScreen final : public IScreen {
public:
    BarracksScreen(MainUIViewModel& main, BarracksViewModel& barracks, ResourceBarsViewModel& resourceBars)
        : _main(main), _barracks(barracks), _resourceBars(resourceBars) {}

    std::string_view Name() const override { return "Barracks"; }
    void Enter(std::string_view previous) override;
    void Exit(std::string_view next) override;

private:
    MainUIViewModel& _main;
    BarracksViewModel& _barracks;
    ResourceBarsViewModel& _resourceBars;
};

} // namespace Palvo
