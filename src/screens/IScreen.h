#pragma once

#include <string_view>

namespace Palvo {

// A screen that belongs to the game. Every module whose enumeration of screens has its name can open it. Most
// need no class: see screens/Screen.h.
class IScreen {
public:
    virtual ~IScreen() = default;
    virtual std::string_view Name() const = 0; // as modules call it, such as "Barracks"
    virtual void Enter(std::string_view previous) = 0;
    virtual void Exit(std::string_view /*next*/) {}
    // Links and news wait where the player would lose something.
    virtual bool MayLeave() const { return true; }
};

} // namespace Palvo
