#pragma once

#include <cstdint>

namespace Palvo {

// Restarts the client, at most three times in a row.
class IGameResetManager {
public:
    virtual ~IGameResetManager() = default;
    virtual uint32_t ResetCount() const = 0;
    virtual bool CanReset() const = 0;
    virtual void RestartResetCounter() = 0;
    virtual void ForceReset() = 0;
};

// Builds everything anew: the scene and its services. It happens at the end of the frame.
class ISceneLoader {
public:
    virtual ~ISceneLoader() = default;
    virtual void ReloadActiveScene() = 0;
};

} // namespace Palvo
