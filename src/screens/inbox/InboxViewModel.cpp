#include "screens/inbox/InboxViewModel.h"

#include "api/records/base/BaseInfo.h"
#include "api/records/inbox/Inbox.h"
#include "core/Log.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/ApiExceptions.h"
#include "foundation/contracts/IJwtProvider.h"
#include "protocol/enumerations/ErrorCodes.h"
#include "screens/inbox/InboxEntryFactory.h"
#include "screens/loot_crate/AwaitCrate.h"
#include "stores/UnderWay.h"
#include "stores/base/BaseSignals.h"
#include "stores/base/IBaseProvider.h"
#include "stores/inbox/IInboxNotificationHandler.h"
#include "stores/inbox/IInboxProvider.h"
#include "ui/ErrorNotices.h"

#include <algorithm>

namespace Palvo {
namespace {

const std::string& IdOf(const Owned<InboxEntryViewModel>& entry) { return entry->InboxEntryItem()->ItemId; }

bool IsAnswered(const std::exception_ptr& error) {
    const ApiResponseException* refusal = RefusalIn(error);
    return refusal && (refusal->ApiErrorType == ErrorTypeEnum::EmpireInviteInboxAlreadyHandledException ||
                       refusal->ApiErrorType == ErrorTypeEnum::FriendRequestAlreadyHandledException ||
                       refusal->ApiErrorType == ErrorTypeEnum::InteractingWithDeletedEmpireException ||
                       refusal->ApiErrorType ==
                           ErrorTypeEnum::AcceptingFriendRequestFromDeletedUserException ||
                       refusal->ApiErrorType == ErrorTypeEnum::NotificationDataDocumentNotFoundException);
}

} // namespace

InboxViewModel::InboxViewModel(const Needs& needs) : _needs(needs) {
    needs.Notifications.OnInboxNotificationHandled.Subscribe(this, &InboxViewModel::UpdateInbox);
    needs.Retaliation.Subscribe(this, &InboxViewModel::NoteRetaliation);
    // A letter that was answered or opened, although the player was told otherwise, is there no more.
    CommandNews::Instance().DoneAfterAll.Subscribe(this, [this] {
        if (_isSetUp) SetupInbox();
    });
}

void InboxViewModel::SetRetrievingInboxItems(bool const& value) {
    _valueRetrievingInboxItems = value;
    OnPropertyChanged("RetrievingInboxItems");
    OnListChanged();
}

void InboxViewModel::SetInboxRetryActive(bool const& value) {
    _valueInboxRetryActive = value;
    OnPropertyChanged("InboxRetryActive");
    OnListChanged();
}

bool InboxViewModel::GetInboxIsEmpty() const {
    return _isSetUp && _rowsInboxEntryList.Count() == 0 && !GetInboxRetryActive() &&
           !GetRetrievingInboxItems();
}

void InboxViewModel::SetupInbox() {
    if (!_needs.Jwt.HasJwt() || GetRetrievingInboxItems()) return;
    SetLoadMoreButtonActive(false);
    SetInboxRetryActive(false);
    SetRetrievingInboxItems(true);
    _knownPages.clear();
    _needs.Inbox.GetInboxItems({}).Then(
        this,
        [this](const Ref<Inbox>& page) {
            Inbox whole = *page;
            AddPagesBelow(whole);
            _isSetUp = true;
            Show(whole, InboxEntryList().Take());
            _isFirstPageMissing = false;
            for (const Ref<InboxItem>& item : std::exchange(_arrived, {})) UpdateInbox(item);
            MarkAsRead();
        },
        [this](const std::exception_ptr&) {
            _isFirstPageMissing = true;
            ShowFailure();
        });
}

// What the player has loaded already stays, if the new page reaches down to it.
void InboxViewModel::AddPagesBelow(Inbox& page) const {
    if (page.InboxItems.empty()) return;
    auto row = std::ranges::find(_rowsInboxEntryList, page.InboxItems.back()->ItemId, IdOf);
    if (row == _rowsInboxEntryList.end() || ++row == _rowsInboxEntryList.end()) return;
    for (; row != _rowsInboxEntryList.end(); ++row) page.InboxItems.push_back((*row)->InboxEntryItem());
    page.ContinuationToken = _continuationToken;
}

void InboxViewModel::OnLoadMoreInboxItemsPressed() {
    if (GetRetrievingInboxItems() || !_continuationToken) return;
    SetRetrievingInboxItems(true);
    _needs.Inbox.GetInboxItems(_continuationToken)
        .Then(
            this, [this](const Ref<Inbox>& page) { Show(*page, {}); },
            [this](const std::exception_ptr& error) {
                ShowFailure();
                const ApiResponseException* refusal = RefusalIn(error);
                if (!refusal ||
                    refusal->ApiErrorType != ErrorTypeEnum::InboxContinuationTokenOutOfSyncException)
                    return;
                InboxEntryList().Clear();
                SetupInbox();
            });
}

void InboxViewModel::OnInboxRetryButtonPressed() {
    SetInboxRetryActive(false);
    _continuationToken && !_isFirstPageMissing ? OnLoadMoreInboxItemsPressed() : SetupInbox();
}

void InboxViewModel::Show(const Inbox& page, Entries former) {
    Entries entries;
    for (const Ref<InboxItem>& item : page.InboxItems) {
        const std::string& id = item->ItemId;
        if (Has(id) || _dealtWith.contains(id) || std::ranges::find(entries, id, IdOf) != entries.end())
            continue;
        const auto place = std::ranges::find(former, id, IdOf);
        if (place == former.end()) {
            entries.push_back(MakeInboxEntry(item, _needs.Entries));
        } else {
            entries.push_back(std::move(*place));
            former.erase(place);
        }
    }
    // Where a page leads to itself, or to one before it, the inbox ends.
    const bool leadsOn = page.ContinuationToken && _knownPages.insert(*page.ContinuationToken).second;
    _continuationToken = leadsOn ? page.ContinuationToken : std::nullopt;
    const bool isEmpty = entries.empty();
    InboxEntryList().Append(std::move(entries));
    SetLoadMoreButtonActive(leadsOn);
    SetRetrievingInboxItems(false);
    if (isEmpty) OnLoadMoreInboxItemsPressed(); // others may follow all the same
}

void InboxViewModel::ShowFailure() {
    _needs.Notices.Show("CouldNotLoadInbox", "Could not load Inbox. Please try again.");
    SetLoadMoreButtonActive(false);
    SetRetrievingInboxItems(false);
    SetInboxRetryActive(true);
}

void InboxViewModel::MarkAsRead() {
    std::vector<std::string> ids;
    for (const auto& entry : InboxEntryList()) ids.push_back(entry->InboxEntryItem()->ItemId);
    if (!ids.empty()) _needs.Inbox.MarkMessagesAsRead(ids);
}

bool InboxViewModel::Has(const std::string& itemId) const {
    return std::ranges::find(_rowsInboxEntryList, itemId, IdOf) != _rowsInboxEntryList.end();
}

// News stands below what is pinned, and below the welcome.
void InboxViewModel::UpdateInbox(const Ref<InboxItem>& item) {
    if (GetRetrievingInboxItems()) _arrived.push_back(item);
    if (!_isSetUp || Has(item->ItemId) || _dealtWith.contains(item->ItemId)) return;
    if (!item->SentToInboxAt) item->SentToInboxAt = PalvoTime::UtcNow();
    InboxEntryList().Insert(MakeInboxEntry(item, _needs.Entries), [](const InboxEntryViewModel& entry) {
        const InboxItem& other = *entry.InboxEntryItem();
        return !other.PinnedAt && other.InboxItemType != NotificationTypeEnum::WelcomeToInbox;
    });
    OnListChanged();
}

// The player attacks: perhaps the base of somebody who has attacked theirs.
void InboxViewModel::NoteRetaliation() {
    const Ref<BaseInfo> attacked = _needs.Bases.LoadedBaseInfo();
    for (const auto& entry : InboxEntryList()) {
        const InboxItem& item = *entry->InboxEntryItem();
        if (!attacked || !item.BattleData || item.ItemId != attacked->RetaliationEntryOptions.InboxId)
            continue;
        item.BattleData->RetaliatedAt = PalvoTime::UtcNow();
        entry->OnPropertyChanged("UserRetaliated");
    }
}

void InboxViewModel::OnMinutePassed() {
    for (const auto& entry : InboxEntryList())
        for (const char* passing : {"TimeSinceNotification", "HasExpired"}) entry->OnPropertyChanged(passing);
}

void InboxViewModel::Remove(InboxEntryViewModel& entry, const std::function<Promise<>()>& command,
                            const std::function<void(const std::exception_ptr&)>& tell) {
    const Ref<InboxItem> item = entry.InboxEntryItem();
    const auto place = std::ranges::find(InboxEntryList(), &entry, [](const auto& row) { return row.get(); });
    if (place == InboxEntryList().end()) return; // it is dealt with already
    const auto index = place - InboxEntryList().begin();
    InboxEntryList().RemoveIf([&](const InboxEntryViewModel& row) { return &row == &entry; });
    OnListChanged();
    _dealtWith.insert(item->ItemId);
    command().Catch(this, [this, item, index, tell](const std::exception_ptr& error) {
        if (IsStillUnderWay(error)) return; // whoever began it hears how it ends
        tell ? tell(error) : _needs.Notices.ShowReason(error);
        if (IsAnswered(error)) // it would only come back again and again
            return void(_needs.Inbox.RemoveInboxItem(item->ItemId).Catch(this, [](const std::exception&) {}));
        _dealtWith.erase(item->ItemId);
        if (Has(item->ItemId)) return;
        InboxEntryList().Insert(MakeInboxEntry(item, _needs.Entries),
                                [left = index](const auto&) mutable { return left-- == 0; });
        OnListChanged();
    });
}

void InboxViewModel::TellOfRefusedPrize(const std::exception_ptr& error) {
    Log::Exception(error, "SeasonalContestRewardInboxViewModel.OnClaimPrizeButtonPressed failed");
    _needs.Notices.ShowFailure(error, "Events.FailedToClaim", "Failed to claim event reward!", 2.5f);
}

void InboxViewModel::OpenCrate(InboxEntryViewModel& entry, const std::string& screen,
                               TileEntityTypeEnum kind) {
    const auto open = [this, screen, kind, id = entry.InboxEntryItem()->ItemId] {
        Promise<> removal;
        const auto remove = [&] {
            const auto removed = _needs.Inbox.RemoveInboxItem(id);
            removal = removed.WithoutValue();
            return removed.Then(this, [](const Ref<RemoveFromInboxData>& data) {
                if (!data->CollectedLoot) throw Error("RemoveFromInboxProtoResponse.CollectedLoot is null");
                return data->CollectedLoot;
            });
        };
        AwaitCrate(_needs.Crates, _needs.Navigator, this, kind, screen, remove)
            .Catch(this, [](const std::exception&) {}); // its page closes
        return removal;
    };
    if (entry.InboxEntryItem()->InboxItemType == NotificationTypeEnum::SeasonalContestRewardReceived)
        return Remove(entry, open, [this](const std::exception_ptr& error) { TellOfRefusedPrize(error); });
    Remove(entry, open);
}

} // namespace Palvo

#include "moc_InboxViewModel.cpp"
