/*
 * Declares the profile store, which serves other code as IPlayerProfile and keeps its notification
 * handling and store base private. Watched members tie each value to the event that announces it,
 * while paid commands and a queue of turns order what is sent to the server.
 */
#pragma once

#include "api/records/inbox/Notifications.h"
#include "api/records/inventory/Resource.h"
#include "core/Turns.h"
#include "foundation/contracts/INotificationService.h"
#include "stores/PaidCommand.h"
#include "stores/Store.h"
#include "stores/player/IPlayerProfile.h"

namespace Palvo {

class IPlayerInventory;
class IProfilePicSpriteProvider;
struct IApiClientPlayer;

class PlayerProfileBridge final : public IPlayerProfile,
                                  private INotificationHandler<UsernameRejectedNotification>,
                                  private Store {
public:
    PlayerProfileBridge(IApiClientPlayer& api, IProfilePicSpriteProvider& profilePicSpriteProvider,
                        IPlayerInventory& playerInventory, INotificationService& notificationService,
                        PromiseTimerRunner& timers, LogoutSignal& logoutSignal);

    Promise<std::string> GetDisplayName() override;
    Promise<std::pair<int32_t, Sprite>> GetProfilePic() override;
    Promise<std::vector<Resource>> GetNicknameChangeCost() override;
    Promise<int32_t> GetTotalCrowns() override;
    Promise<std::vector<Resource>> GetLoyaltyRewards() override;
    Promise<> UpdateTotalCrowns() override;
    Promise<> SetTotalCrowns(int32_t totalCrownCount) override;
    Promise<> SetProfilePic(int32_t id) override;
    Promise<> SetNickname(const std::string& newName) override;
    void Setup(const PlayerInfo& playerInfo) override;
    Promise<> Setup() override;

private:
    // A player whose name was refused chooses another one for free.
    void Handle(const Ref<UsernameRejectedNotification>& notification) override;
    // Pairs the sprite with its id and rejects if the sprite cannot be had, which GetProfilePic
    // relies on for its fallback.
    Promise<std::pair<int32_t, Sprite>> PictureOf(int32_t id);

    IApiClientPlayer& _api;
    // Separate from _wear, so renames and picture changes do not share their keys.
    PaidCommand<> _rename;
    PaidCommand<> _wear;
    Turns _fittings; // so that the server hears last what was chosen last
    IProfilePicSpriteProvider& _profilePicSpriteProvider;
    IPlayerInventory& _playerInventory;
    // Gives "Unknown" until a setup or a rename sets a name. The event belongs to the base class,
    // which is constructed before the members.
    Watched<std::string> _displayName{OnDisplayNameChanged,
                                      "PlayerProfileBridge.OnDisplayNameChanged Invoke Failed", "Unknown"};
    // Carries the bare id inside the class. The constructor subscribes to it and raises the public
    // OnProfilePicChanged once the sprite has arrived.
    Event<int32_t> _onProfilePicKeyChanged;
    Watched<int32_t> _profilePicKey{_onProfilePicKeyChanged,
                                    "PlayerProfileBridge.OnProfilePicChanged Invoke Failed"};
    Watched<int32_t> _totalCrowns{OnTotalCrownsChanged,
                                  "PlayerProfileBridge.OnTotalCrownsChanged Failed to invoke!"};
    Watched<std::vector<Resource>> _nicknameChangeCost{
        OnNicknameChageCostChanged, "PlayerProfileBridge.OnNicknameChageCostChanged Invoke failed!"};
    // Not watched, as the interface has no event for it; a new setup simply replaces it.
    std::vector<Resource> _loyaltyRewards;
};

} // namespace Palvo
