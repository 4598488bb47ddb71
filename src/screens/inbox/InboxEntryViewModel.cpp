#include "screens/inbox/InboxEntryViewModel.h"

#include "api/records/inbox/Inbox.h"
#include "foundation/PalvoTime.h"
#include "screens/inbox/InboxViewModel.h"
#include "screens/player/ProfileStatsViewModel.h"
#include "stores/inbox/IInboxProvider.h"

namespace Palvo {

InboxEntryViewModel::InboxEntryViewModel(const Ref<InboxItem>& item, const Needs& needs)
    : _needs(needs), _item(item), _notifiedAt(item->SentToInboxAt) {}

double InboxEntryViewModel::GetTimeSinceNotification() const {
    if (!_notifiedAt || *_notifiedAt == DateTime()) return -1;
    return std::max(0., (PalvoTime::UtcNow() - *_notifiedAt).TotalSeconds());
}

void InboxEntryViewModel::RemoveInboxItem() {
    _needs.List->Remove(*this, [&inbox = _needs.Inbox, id = _item->ItemId] {
        return inbox.RemoveInboxItem(id).WithoutValue();
    });
}

void InboxEntryViewModel::OnViewProfilePressed() {
    _needs.Stats->SetupAndActivateViewModel(GetUserName().toStdString(),
                                            ProfileStatsViewModel::ExitIntent::FriendRequest, GetAvatarID(),
                                            _item->ItemId);
}

} // namespace Palvo

#include "moc_InboxEntryViewModel.cpp"
