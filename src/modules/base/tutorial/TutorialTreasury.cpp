#include "modules/base/tutorial/TutorialTreasury.h"

#include "modules/base/view/BaseHudViewModel.h"
#include "protocol/enumerations/Buildings.h"

namespace Palvo {

void TutorialTreasury::AddSteps() {
    const auto pointAtBuild = [this] { PointAtBuild(); };
    const auto clear = [this] {
        PutOutHud();
        ResetTutorialArrows();
        _screen.Main.RemoveAllViews();
    };

    for (const Step step :
         {Step::TutorialCreateBuildTreasuryArrowOnBuild, Step::TutorialCreateBuildTreasuryArrowOnBuyConfirm})
        RequireToBuild(step, Type::Treasury);
    AddMoment(Step::TutorialCreateBuildTreasuryArrowOnBuild, pointAtBuild);
    AddStep(Step::TutorialCreateBuildTreasuryArrowOnBuyConfirm,
            [this] { Offer(Type::Treasury, BuildMenuTab::Resource); });
    AddPlacing(Step::TutorialCreateBuildTreasuryOnConfirmBuild, Step::TutorialBlank);
    AddMoment(Step::TutorialPostTreasuryClear, clear, Step::TutorialDynamic);

    for (const Step step : {Step::TutorialMortarBuildArrows, Step::TutorialMortarBuildMenuArrows})
        RequireToBuild(step, Type::Mortar);
    AddMoment(Step::TutorialMortarBuildArrows, pointAtBuild);
    AddStep(Step::TutorialMortarBuildMenuArrows, [this] { Offer(Type::Mortar, BuildMenuTab::Defense); });
    AddPlacing(Step::TutorialMortarBuildModeArrows, Step::TutorialBlank);
    AddMoment(Step::TutorialPostMortarPlacement, clear, Step::TutorialDynamic);

    // Ends when the player leaves for the map.
    AddStep(Step::TutorialPostMortarArrow, [this] {
        ResetTutorialArrows();
        _toggleBubbles.Fire(false);
        ShowOnlyButton("World");
        Light(_screen.Hud.GetWorldButton()->WorldButtonAlertIcon());
    });
}

} // namespace Palvo
