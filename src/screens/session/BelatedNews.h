#pragma once

#include "core/Lifecycle.h"
#include "core/Owner.h"

namespace Palvo {

class ErrorNotices;
class IPlayerInventory;
class IPlayerProfile;
struct RefreshBaseBuildingSignal;

// What had failed, as the player was told, was done after all: tells them, and asks for what it changed, since
// whoever began it has given up.
class BelatedNews final : public IInitializable, private Owner {
public:
    struct Needs {
        ErrorNotices& Notices;
        IPlayerInventory& Inventory;
        IPlayerProfile& Profile;
        Palvo::RefreshBaseBuildingSignal& RefreshBaseBuildingSignal;
    };
    explicit BelatedNews(const Needs& needs) : _needs(needs) {}

    void Initialize() override;

private:
    void Tell();

    const Needs _needs;
};

} // namespace Palvo
