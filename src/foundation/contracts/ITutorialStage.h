#pragma once

#include "core/Log.h"

#include <cstdint>
#include <string>

namespace Palvo {

enum class GameState : int32_t;

// One step of a tutorial.
class ITutorialStage {
public:
    virtual ~ITutorialStage() = default;
    virtual GameState MainGameState() const = 0; // the module that it belongs to
    // The module's state that it expects next, and what the player reads who tries another.
    virtual uint32_t ExpectedNextLocalState() const = 0;
    virtual std::string UserWarningDialog() const = 0;
};

// What a stage that wants a screen waits for.
class TutorialWantSubStateWatcher {
public:
    bool IsDoneChangingToWantedState() const { return _isDone; }
    void Finish() {
        Log::Trace("TutorialWantSubStateWatched.Finished() Called", "TutorialWantSubStateWatcher");
        _isDone = true;
    }

private:
    bool _isDone = false;
};

} // namespace Palvo
