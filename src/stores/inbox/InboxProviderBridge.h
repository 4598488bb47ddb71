#pragma once

#include "core/Owner.h"
#include "stores/inbox/IInboxProvider.h"

namespace Palvo {

struct IApiClientPlayer;

class InboxProviderBridge final : public IInboxProvider, private Owner {
public:
    explicit InboxProviderBridge(IApiClientPlayer& api) : _api(api) {}

    Promise<Ref<Inbox>> GetInboxItems(const std::string& continuationToken) override;
    Promise<Ref<RemoveFromInboxData>> RemoveInboxItem(const std::string& itemID) override;
    Promise<> CollectReferral(const std::string& itemID) override;
    Promise<Ref<BaseInfo>> LoadBaseFromInbox(const std::string& itemID) override;
    Promise<> MarkMessagesAsRead(const std::vector<std::string>& itemIDs) override;

private:
    IApiClientPlayer& _api;
};

} // namespace Palvo
