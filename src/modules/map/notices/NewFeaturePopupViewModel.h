#pragma once

#include "core/DateTime.h"
#include "core/Promise.h"
#include "engine/views/ViewModel.h"

namespace Palvo::inline Api::inline Poco {
struct NewFeaturePopup;
}

namespace Palvo {

class ITextProvider;
class MappingStateSignal;

// Announces a new feature of the game, and how long the announcement lasts.
class NewFeaturePopupViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(QString, Title)
    QUIET_PROPERTY(QString, Content)
    COMPUTED(double, SecondsLeft)
public:
    NewFeaturePopupViewModel(ITextProvider& textProvider, MappingStateSignal& mappingStateSignal)
        : _textProvider(textProvider), _mappingStateSignal(mappingStateSignal) {}

    // Rejected if there are no words for the feature.
    Promise<> SetupFromNewFeaturePopup(const NewFeaturePopup& popup);
    Q_INVOKABLE void OnExitButtonPressed();

private:
    ITextProvider& _textProvider;
    MappingStateSignal& _mappingStateSignal;
    DateTime _endDate;
};

} // namespace Palvo
