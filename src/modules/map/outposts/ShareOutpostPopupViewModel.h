/*
 * Declares the popup that asks friends to help with an outpost, and the row for one friend. The
 * popup owns the rows and listens to their OnAsked, so a row needs to know neither the outpost nor
 * the service. OnOpened has to run each time the popup is shown, as it picks the outpost and
 * starts the list afresh.
 */
#pragma once

#include "core/Ref.h"
#include "engine/views/ViewModel.h"
#include "ui/OwnedRows.h"

namespace Palvo::inline Api::inline Poco {
struct FriendItem;
struct MapEntity;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

class ErrorNotices;
class IFriendsProvider;
class IOutpostService;
class Navigator;
class OutpostViewModel;

// A friend who can be asked for help.
class ShareOutpostFriendEntryViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(int, AvatarID, 0)
    QUIET_PROPERTY(QString, UserName)
    QUIET_PROPERTY(QString, LocationString)
    QUIET_PROPERTY(QString, FriendsSinceString)
    QUIET_PROPERTY(bool, HasSent, false)
public:
    explicit ShareOutpostFriendEntryViewModel(const Ref<FriendItem>& item) { SetFriend(item); }

    Event<ShareOutpostFriendEntryViewModel&> OnAsked;
    // Leaves HasSent alone, so a friend's new name or avatar does not make the row usable again.
    void SetFriend(const Ref<FriendItem>& item);
    const std::string& ItemId() const { return _itemId; }
    Q_INVOKABLE void OnInviteToOutpostPressed();

private:
    std::string _itemId;
};

// Asks friends to give tokens to the outpost that the player has just seen.
class ShareOutpostPopupViewModel final : public ViewModel {
    Q_OBJECT
    OWNED_ROWS(ShareOutpostFriendEntryViewModel, FriendsList)
    QUIET_PROPERTY(bool, IsKnown, false) // whether there are any
public:
    // Held by reference, so all of these must outlive the popup.
    struct Needs {
        IFriendsProvider& Friends;
        IOutpostService& Outposts;
        OutpostViewModel& Outpost;
        ErrorNotices& Notices;
        Palvo::Navigator& Navigator;
    };
    explicit ShareOutpostPopupViewModel(const Needs& needs);

    void OnOpened();
    Q_INVOKABLE void OnExitButtonPressed();
    Q_INVOKABLE void OnInviteToGamePressed();

private:
    // Needs the complete list: a friend who is not in it loses the row.
    void UpdateFriendsList(const std::vector<Ref<FriendItem>>& friends);
    void Ask(ShareOutpostFriendEntryViewModel& entry);

    const Needs _needs;
    // None until OnOpened, or when an empty slot was shown; Ask then sends nothing.
    Ref<MapEntity> _outpost;
};

} // namespace Palvo
