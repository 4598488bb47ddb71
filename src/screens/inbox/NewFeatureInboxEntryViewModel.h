#pragma once

#include "screens/inbox/InboxEntryViewModel.h"

namespace Palvo {

// Tells of something new, and leads there.
class NewFeatureInboxEntryViewModel final : public InboxEntryViewModel {
    Q_OBJECT
    QUIET_PROPERTY(int, NewFeatureType, 0)   // NewFeatureTypeEnum
    QUIET_PROPERTY(int, CallToActionType, 0) // CallToActionTypeEnum
    COMPUTED(bool, HasCallToAction)          // that leads somewhere
    COMPUTED(double, SecondsLeft)            // of what is announced
public:
    NewFeatureInboxEntryViewModel(const Ref<InboxItem>& item, const Needs& needs);

    Q_INVOKABLE void OnCallToActionButtonClicked();

private:
    void ShowPopup();
};

} // namespace Palvo
