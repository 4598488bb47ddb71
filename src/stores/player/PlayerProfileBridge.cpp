/*
 * Holds the player's public profile, fills it from a player record and sends changes of name and
 * picture to the server. The getters wait for the setup, and the watched values report changes
 * through the profile's events. Changes go through SetUnlessRefused and a paid command; if the
 * outcome has to be found out, the check reloads the whole profile and compares. A changed picture
 * id is first turned into a sprite before outside listeners hear of it.
 */
#include "stores/player/PlayerProfileBridge.h"

#include "api/contracts/IApiClientPlayer.h"
#include "api/records/inventory/Inventory.h"
#include "api/records/player/Player.h"
#include "foundation/contracts/IProfilePicSpriteProvider.h"
#include "stores/Lists.h"
#include "stores/inventory/IPlayerInventory.h"

namespace Palvo {

PlayerProfileBridge::PlayerProfileBridge(IApiClientPlayer& api,
                                         IProfilePicSpriteProvider& profilePicSpriteProvider,
                                         IPlayerInventory& playerInventory,
                                         INotificationService& notificationService,
                                         PromiseTimerRunner& timers, LogoutSignal& logoutSignal)
    : Store(timers), _api(api), _profilePicSpriteProvider(profilePicSpriteProvider),
      _playerInventory(playerInventory) {
    notificationService.RegisterNotificationHandler<UsernameRejectedNotification>(*this);
    // Logout has to undo the setup, or the getters would go on answering with the profile of the
    // player who left.
    ForgetSetupAfter(logoutSignal);
    _onProfilePicKeyChanged.Subscribe(this, [this] {
        // Without listeners the sprite is not requested, since nobody would receive it.
        if (OnProfilePicChanged.ListenerCount() == 0) return;
        GetProfilePic().Then(this, [this](const std::pair<int32_t, Sprite>& picture) {
            RaiseLogged("PlayerProfileBridge.OnProfilePicChanged Invoke Failed", OnProfilePicChanged,
                        picture);
        });
    });
}

void PlayerProfileBridge::Setup(const PlayerInfo& playerInfo) {
    _displayName.Set(playerInfo.Nickname);
    _profilePicKey.Set(playerInfo.Avatar);
    SetTotalCrowns(playerInfo.TotalCrowns);
    _nicknameChangeCost.Set(playerInfo.ChangeUsernameCost);
    _loyaltyRewards = playerInfo.LoyaltyRewards;
    // Comes last so that getters waiting for the setup find every value already in place.
    FinishSetup();
}

Promise<> PlayerProfileBridge::Setup() {
    return Refresh([this] { return _api.Get(); },
                   [this](const Ref<PlayerRetrieve>& player) { Setup(*player->PlayerInfo); });
}

Promise<std::string> PlayerProfileBridge::GetDisplayName() {
    return WhenSetup([this] { return _displayName.Get(); });
}

Promise<std::vector<Resource>> PlayerProfileBridge::GetNicknameChangeCost() {
    return WhenSetup([this] { return _nicknameChangeCost.Get(); });
}

Promise<int32_t> PlayerProfileBridge::GetTotalCrowns() {
    return WhenSetup([this] { return _totalCrowns.Get(); });
}

Promise<std::vector<Resource>> PlayerProfileBridge::GetLoyaltyRewards() {
    return WhenSetup([this] { return _loyaltyRewards; });
}

Promise<std::pair<int32_t, Sprite>> PlayerProfileBridge::GetProfilePic() {
    // The fallback does not change the stored id. If the ids are 7, 3 and 9, the result is picture
    // 3 paired with id 3, whatever _profilePicKey holds.
    return WhenSetup([this] {
        // Without a picture of the player's own, the first of all stands in.
        return PictureOf(_profilePicKey.Get()).Catch(this, [this](const std::exception&) {
            return _profilePicSpriteProvider.GetProfilePicIds()
                .Then(this,
                      [this](const std::vector<int32_t>& ids) {
                          // min_element gives the end iterator for an empty list, which must not
                          // be dereferenced.
                          if (ids.empty()) throw Error("There are no pictures");
                          return PictureOf(*std::min_element(ids.begin(), ids.end()));
                      })
                .Catch(this, [](const std::exception& error) -> Promise<std::pair<int32_t, Sprite>> {
                    throw Error(std::string("No profile ids!: ") + error.what());
                });
        });
    });
}

Promise<std::pair<int32_t, Sprite>> PlayerProfileBridge::PictureOf(int32_t id) {
    return _profilePicSpriteProvider.GetProfilePicSprite(id).Then(
        this, [id](const Sprite& picture) { return std::pair(id, picture); });
}

Promise<> PlayerProfileBridge::UpdateTotalCrowns() {
    return _api.Crowns.Get().Then(this, [this](int32_t count) { return SetTotalCrowns(count); });
}

Promise<> PlayerProfileBridge::SetTotalCrowns(int32_t totalCrownCount) {
    // An equal count is not set again, so reloading the same profile does not announce a change of
    // crowns.
    if (totalCrownCount != _totalCrowns.Get()) _totalCrowns.Set(totalCrownCount);
    return Promise<>::Resolved();
}

// The picture is worn as an inventory item, so the id is first matched with an item's SkinType to
// learn its ItemType. An id without such an item throws before anything is sent. The request then
// waits for its turn in _fittings.
Promise<> PlayerProfileBridge::SetProfilePic(int32_t id) {
    return SetUnlessRefused(_profilePicKey, id, [this, id] {
        return _playerInventory.GetAllInventoryItemStats().Then(
            this, [this, id](const std::vector<Ref<InventoryItemStats>>& allStats) {
                const auto* stats = FindBy(allStats, &InventoryItemStats::SkinType, id);
                if (!stats) throw Error("PlayerProfileBridge.SetProfilePic InventoryItemStat is null!");
                ApplyInventoryItemArgs args;
                args.ItemType = ItemTypeEnum((*stats)->ItemType);
                return _fittings.Take(this, [this, id, args] {
                    return _wear.Run(
                        this, std::to_string(id),
                        [this, args] { return _playerInventory.ApplyInventoryItem(args).WithoutValue(); },
                        [this, id] {
                            // Asks the server which picture is worn now: the reload overwrites
                            // _profilePicKey, and an equal id means that the earlier request took
                            // effect.
                            return Setup().Then(this, [this, id] { return _profilePicKey.Get() == id; });
                        });
                });
            });
    });
}

Promise<> PlayerProfileBridge::SetNickname(const std::string& newName) {
    std::string sentName = newName;
    // Percent signs are not sent: "Ann%" goes out as "Ann", and "%%" becomes empty and is rejected
    // without a request.
    std::erase(sentName, '%');
    if (sentName.empty()) return Promise<>::Rejected(Error("A name needs at least one letter"));
    return SetUnlessRefused(_displayName, newName, [this, sentName] {
        // Renames share the key "name", with the name itself passed as the last argument, while
        // pictures are keyed by their id.
        return _rename.Run(
            this, "name",
            [this, sentName] {
                return _api.Profile.Nickname.Put(sentName).Then(this, [this](const Ref<PlayerInfo>& updated) {
                    // The answer carries the price of the next change, which may differ from the
                    // one just paid.
                    _nicknameChangeCost.Set(updated->ChangeUsernameCost);
                });
            },
            [this, sentName] {
                // Compares with the name as it was sent, since the server never saw the percent
                // signs.
                return Setup().Then(this, [this, sentName] { return _displayName.Get() == sentName; });
            },
            sentName);
    });
}

void PlayerProfileBridge::Handle(const Ref<UsernameRejectedNotification>& notification) {
    // An offline notification leaves the cost alone. Otherwise the price shown becomes 0 runes
    // until a setup or a rename brings another.
    if (!notification->IsOfflineNotification) _nicknameChangeCost.Set({{ResourceItemTypeEnum::Rune, 0}});
}

} // namespace Palvo
