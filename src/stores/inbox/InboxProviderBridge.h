#pragma once

#include "core/Owner.h"
#include "stores/PaidCommand.h"
#include "stores/inbox/IInboxProvider.h"

namespace Palvo {

class IPlayerInventory;
struct IApiClientPlayer;

class InboxProviderBridge final : public IInboxProvider, private Owner {
public:
    InboxProviderBridge(IApiClientPlayer& api, IPlayerInventory& playerInventory)
        : _api(api), _playerInventory(playerInventory) {}

    Promise<Ref<Inbox>> GetInboxItems(const std::optional<std::string>& continuationToken) override;
    Promise<Ref<RemoveFromInboxData>> RemoveInboxItem(const std::string& itemID) override;
    Promise<> CollectReferral(const std::string& itemID) override;
    Promise<Ref<BaseInfo>> LoadBaseFromInbox(const std::string& itemID) override;
    Promise<> MarkMessagesAsRead(const std::vector<std::string>& itemIDs) override;

private:
    IApiClientPlayer& _api;
    IPlayerInventory& _playerInventory;
    PaidCommand<Ref<RemoveFromInboxData>> _remove; // with the crate that the item may hold
    PaidCommand<> _collect;
};

} // namespace Palvo
