#pragma once

#include "app/contracts/IGameResetManager.h"

namespace Palvo {

struct FakeGameResets : IGameResetManager {
    bool IsLeft = true;
    int Restarts = 0; // of the counter
    uint32_t ResetCount() const override { return IsLeft ? 0 : 3; }
    bool CanReset() const override { return IsLeft; }
    void RestartResetCounter() override { ++Restarts; }
    void ForceReset() override { IsLeft = true; }
};

} // namespace Palvo
