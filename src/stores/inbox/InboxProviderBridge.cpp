#include "stores/inbox/InboxProviderBridge.h"

#include "api/contracts/IApiClientPlayer.h"
#include "api/records/base/BaseInfo.h"
#include "protocol/messages/Inbox.h"

namespace Palvo {

Promise<Ref<Inbox>> InboxProviderBridge::GetInboxItems(const std::string& continuationToken) {
    InboxRetrieveProtoRequest request;
    if (!continuationToken.empty()) request.ContinuationToken = continuationToken;
    return _api.Inbox.Get(request);
}

Promise<Ref<RemoveFromInboxData>> InboxProviderBridge::RemoveInboxItem(const std::string& itemID) {
    return _api.Inbox.Delete(itemID);
}

Promise<> InboxProviderBridge::CollectReferral(const std::string& itemID) {
    return _api.Inbox.Referral.Put(itemID).WithoutValue();
}

Promise<Ref<BaseInfo>> InboxProviderBridge::LoadBaseFromInbox(const std::string& itemID) {
    return _api.Inbox.Base.Get(itemID).Then(this, [itemID](const Ref<BaseInfo>& base) {
        base->RetaliationEntryOptions.InboxId = itemID;
        return base;
    });
}

Promise<> InboxProviderBridge::MarkMessagesAsRead(const std::vector<std::string>& itemIDs) {
    InboxItemUpdateProtoRequest request;
    request.InboxItemIds = itemIDs;
    return _api.Inbox.Put(request);
}

} // namespace Palvo
