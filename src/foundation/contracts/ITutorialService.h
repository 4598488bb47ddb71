#pragma once

#include "core/Promise.h"
#include "core/Ref.h"
#include "core/Signal.h"

#include <cstdint>
#include <string>

namespace Palvo {

class ITutorialStage;
class TutorialWantSubStateWatcher;

// Leads the player through a tutorial, stage by stage.
class ITutorialService {
public:
    virtual ~ITutorialService() = default;
    Event<> OnTutorialFinished;
    Event<> OnTutorialCurrentStageChanged;
    // A stage asks the module for a screen; the module finishes the watcher once it shows it.
    Event<const Ref<TutorialWantSubStateWatcher>&> OnTutorialWantsSubState;

    virtual bool IsInTutorial() = 0;
    virtual Ref<ITutorialStage> CurrentStage() = 0; // none before the first tutorial
    virtual Promise<> StartTutorial(const std::string& tutorialFlowId, uint32_t curTutorialStage) = 0;
    virtual uint32_t WantedSubState() = 0; // a state of the module that the current stage belongs to
    virtual void CallOffHint() {}          // what it has not said yet is done already
};

} // namespace Palvo
