#pragma once

#include "core/Lifecycle.h"
#include "core/Owner.h"

namespace Palvo {

class ErrorNotices;
class IEmpireService;
class IFriendsProvider;
class IGreatHallProvider;
class IPlayerInventory;
class IPlayerProduction;
class IPlayerProfile;
class IShopProvider;
struct RefreshBaseBuildingSignal;

// Tells the player what becomes of a command that they sent a while ago: it is still under way when they
// press again, or what had failed, as they were told, was done after all. Then it asks for what that changed,
// since whoever sent the command has given up.
class BelatedNews final : public IInitializable, private Owner {
public:
    struct Needs {
        ErrorNotices& Notices;
        IPlayerInventory& Inventory;
        IPlayerProfile& Profile;
        IShopProvider& Shop;
        IGreatHallProvider& GreatHall;
        IPlayerProduction& Production;
        IFriendsProvider& Friends;
        IEmpireService& Empires;
        Palvo::RefreshBaseBuildingSignal& RefreshBaseBuildingSignal;
    };
    explicit BelatedNews(const Needs& needs) : _needs(needs) {}

    void Initialize() override;

private:
    void TellOfEnd();

    const Needs _needs;
};

} // namespace Palvo
