#include "stores/inbox/InboxProviderBridge.h"

#include "api/contracts/IApiClientPlayer.h"
#include "api/records/base/BaseInfo.h"
#include "api/records/inbox/Inbox.h"
#include "api/records/inventory/LootCrates.h"
#include "protocol/enumerations/ErrorCodes.h"
#include "protocol/messages/Inbox.h"
#include "stores/inventory/Gains.h"

namespace Palvo {

Promise<Ref<Inbox>> InboxProviderBridge::GetInboxItems(const std::optional<std::string>& continuationToken) {
    InboxRetrieveProtoRequest request;
    request.ContinuationToken = continuationToken;
    return _api.Inbox.Get(request);
}

Promise<Ref<RemoveFromInboxData>> InboxProviderBridge::RemoveInboxItem(const std::string& itemID) {
    using Removed = std::optional<Ref<RemoveFromInboxData>>;
    // Asked again, the server has nothing to remove if it has done so before.
    const auto findOut = [this, itemID](const AskForGains& askForGains) {
        return _api.Inbox.Delete(itemID)
            .Then(this, [](const Ref<RemoveFromInboxData>& removed) { return Removed(removed); })
            .Catch(this, [this, askForGains](const ApiResponseException& refusal) {
                if (refusal.ApiErrorType != ErrorTypeEnum::NotificationDataDocumentNotFoundException) throw;
                return askForGains().Then(this, [](const Ref<GeneratedLootCrateItem>& gains) {
                    return Removed(std::make_shared<RemoveFromInboxData>(RemoveFromInboxData{gains}));
                });
            });
    };
    return _remove.RunNoting(
        this, itemID, [this] { return NoteBelongings(this, _playerInventory); },
        [this, itemID](const AskForGains&) { return _api.Inbox.Delete(itemID); }, findOut);
}

Promise<> InboxProviderBridge::CollectReferral(const std::string& itemID) {
    const auto send = [this, itemID] { return _api.Inbox.Referral.Put(itemID).WithoutValue(); };
    return _collect.Run(this, itemID, send, [this, send] {
        return send().Then(this, [] { return true; }).Catch(this, [](const ApiResponseException& refusal) {
            return refusal.ApiErrorType == ErrorTypeEnum::ReferralRewardAlreadyCollectedException;
        });
    });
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
