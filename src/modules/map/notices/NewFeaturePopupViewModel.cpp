#include "modules/map/notices/NewFeaturePopupViewModel.h"

#include "api/records/inbox/Alerts.h"
#include "core/Errors.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/ITextProvider.h"
#include "modules/map/MappingState.h"

#include <algorithm>

namespace Palvo {

Promise<> NewFeaturePopupViewModel::SetupFromNewFeaturePopup(const NewFeaturePopup& popup) {
    _endDate = popup.EndAt;
    const std::string key = "NewFeaturePopup." + std::to_string(int(popup.FeatureType));
    return _textProvider.GetText(std::vector<std::string>{key + ".Title", key + ".Content"})
        .Then(this, [this, feature = popup.FeatureType](const std::vector<std::string>& texts) {
            if (texts[0].empty() || texts[1].empty())
                throw Error("Failed to setup title and content from NewFeatureTypeEnum: " +
                            ToString(feature));
            SetTitle(QString::fromStdString(texts[0]));
            SetContent(QString::fromStdString(texts[1]));
            Q_EMIT SecondsLeftChanged();
        });
}

double NewFeaturePopupViewModel::GetSecondsLeft() const {
    return std::max(0., (_endDate - PalvoTime::UtcNow()).TotalSeconds());
}

void NewFeaturePopupViewModel::OnExitButtonPressed() { _mappingStateSignal.Fire(MappingState::Default); }

} // namespace Palvo

#include "moc_NewFeaturePopupViewModel.cpp"
