#pragma once

#include "screens/IScreen.h"

namespace Palvo {

class BarracksViewModel;
class MainUIViewModel;
class ResourceBarsViewModel;
class SoldierInfoViewModel;
class TrainingGroundViewModel;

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

class TrainingGroundScreen final : public IScreen {
public:
    TrainingGroundScreen(MainUIViewModel& main, TrainingGroundViewModel& trainingGround,
                         ResourceBarsViewModel& resourceBars)
        : _main(main), _trainingGround(trainingGround), _resourceBars(resourceBars) {}

    std::string_view Name() const override { return "TrainingGround"; }
    void Enter(std::string_view previous) override;

private:
    MainUIViewModel& _main;
    TrainingGroundViewModel& _trainingGround;
    ResourceBarsViewModel& _resourceBars;
};

// The page of a troop, over the list from which it was opened.
class SoldierInfoScreen : public IScreen {
public:
    SoldierInfoScreen(MainUIViewModel& main, SoldierInfoViewModel& soldierInfo)
        : _main(main), _soldierInfo(soldierInfo) {}

    std::string_view Name() const override { return "SoldierInfo"; }
    void Enter(std::string_view previous) override;
    void Exit(std::string_view next) override;

private:
    MainUIViewModel& _main;
    SoldierInfoViewModel& _soldierInfo;
};

class TroopUpgradeScreen final : public SoldierInfoScreen {
public:
    using SoldierInfoScreen::SoldierInfoScreen;
    std::string_view Name() const override { return "TroopUpgrade"; }
};

} // namespace Palvo
