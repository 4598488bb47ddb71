#pragma once

#include "core/Owned.h"
#include "screens/inbox/InboxEntryViewModel.h"

namespace Palvo {

// The entry for an item of the inbox, by its kind. An item without what belongs to its kind gets the default.
Owned<InboxEntryViewModel> MakeInboxEntry(const Ref<InboxItem>& item,
                                          const InboxEntryViewModel::Needs& needs);

} // namespace Palvo
