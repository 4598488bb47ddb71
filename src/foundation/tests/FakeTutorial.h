#pragma once

#include "foundation/contracts/GameState.h"
#include "foundation/contracts/ITutorialService.h"
#include "foundation/contracts/ITutorialStage.h"

namespace Palvo {

// A tutorial of one stage, which a test switches on and off.
struct FakeTutorial : ITutorialService {
    struct Stage : ITutorialStage {
        GameState Module = GameState::BaseView;
        uint32_t Expected = 0;
        GameState MainGameState() const override { return Module; }
        uint32_t ExpectedNextLocalState() const override { return Expected; }
        std::string UserWarningDialog() const override { return "Build a house first"; }
    };

    bool IsRunning = false;
    uint32_t Wanted = 0;
    Promise<> Started;
    const std::shared_ptr<Stage> Current = std::make_shared<Stage>();

    bool IsInTutorial() override { return IsRunning; }
    Ref<ITutorialStage> CurrentStage() override { return Current; }
    Promise<> StartTutorial(const std::string&, uint32_t) override { return Started; }
    uint32_t WantedSubState() override { return Wanted; }
};

} // namespace Palvo
