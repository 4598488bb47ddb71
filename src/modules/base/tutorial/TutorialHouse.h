#pragma once

#include "modules/base/tutorial/BaseTutorial.h"

namespace Palvo {

class BuildingBubbleViewModel;
class CitizenCollectionViewModel;
class IGreatHallProvider;
class TownHallViewModel;
class UserProfileViewModel;

// The player finds their first objective, builds a house, and takes in a citizen.
class TutorialHouse final : public BaseTutorial {
public:
    struct Needs {
        BaseTutorialScreen& Screen;
        Lazy<UserProfileViewModel> Profile;
        CitizenCollectionViewModel& Collection;
        TownHallViewModel& TownHall;
        IGreatHallProvider& GreatHall;
    };
    explicit TutorialHouse(const Needs& needs) : BaseTutorial(needs.Screen), _needs(needs) {}

private:
    void AddSteps() override;
    void AddHouse();
    void AddCitizen();
    void WaitForCitizen();
    Promise<> OfferCitizen();
    BuildingBubbleViewModel* CitizenBubble() const; // the first, or none

    const Needs _needs;
};

} // namespace Palvo
