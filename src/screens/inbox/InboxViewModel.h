#pragma once

#include "core/Promise.h"
#include "screens/inbox/InboxEntryViewModel.h"
#include "ui/OwnedRows.h"

#include <functional>
#include <set>
#include <string>
#include <vector>

namespace Palvo::inline Api::inline Poco {
struct Inbox;
}

namespace Palvo {

class IBaseProvider;
class IInboxNotificationHandler;
class IJwtProvider;
class ILootCrateItemProvider;
struct RetaliationSignal;

// The player's inbox, which the server hands out page by page.
class InboxViewModel final : public ViewModel {
    Q_OBJECT
    OWNED_ROWS(InboxEntryViewModel, InboxEntryList)
    OWN_PROPERTY(bool, RetrievingInboxItems, false)
    OWN_PROPERTY(bool, InboxRetryActive, false)
    QUIET_PROPERTY(bool, LoadMoreButtonActive, false)
    COMPUTED(bool, InboxIsEmpty)
public:
    struct Needs {
        const InboxEntryViewModel::Needs& Entries;
        IInboxProvider& Inbox;
        IInboxNotificationHandler& Notifications;
        ILootCrateItemProvider& Crates;
        IJwtProvider& Jwt;
        IBaseProvider& Bases;
        RetaliationSignal& Retaliation;
        ErrorNotices& Notices;
        Palvo::Navigator& Navigator;
    };
    explicit InboxViewModel(const Needs& needs);

    void SetupInbox(); // from the first page
    void MarkAsRead();
    Q_INVOKABLE void OnLoadMoreInboxItemsPressed();
    Q_INVOKABLE void OnInboxRetryButtonPressed();
    Q_INVOKABLE void OnMinutePassed();

    // Takes an entry out of the list, and has its item dealt with. If that fails, the entry comes back, and
    // the player is told why.
    void Remove(InboxEntryViewModel& entry, const std::function<Promise<>()>& command,
                const std::function<void(const std::exception_ptr&)>& tell = nullptr);
    // The same with the crate that the item holds: it is opened on the screen of this name.
    void OpenCrate(InboxEntryViewModel& entry, const std::string& screen, TileEntityTypeEnum kind);

private:
    void AddPagesBelow(Inbox& page) const;
    using Entries = OwnedRows<InboxEntryViewModel>::List;
    // Former entries stay as they are: the player may be answering one.
    void Show(const Inbox& page, Entries former);
    void ShowFailure();
    void UpdateInbox(const Ref<InboxItem>& item);
    void NoteRetaliation();
    void TellOfRefusedPrize(const std::exception_ptr& error);
    bool Has(const std::string& itemId) const;
    void OnListChanged() { OnPropertyChanged("InboxIsEmpty"); }

    const Needs _needs;
    std::optional<std::string> _continuationToken; // of the next page
    std::set<std::string> _knownPages;             // by the tokens that led to them
    bool _isSetUp = false;
    bool _isFirstPageMissing = false;     // it could not be loaded anew
    std::vector<Ref<InboxItem>> _arrived; // while the first page was on its way
    std::set<std::string> _dealtWith;     // of which news may still come
};

} // namespace Palvo
