#include "modules/map/notices/NewFeaturePopupViewModel.h"

#include "api/records/inbox/Alerts.h"
#include "core/Errors.h"
#include "foundation/PalvoTime.h"
#include "modules/map/MappingState.h"
#include "ui/Texts.h"

#include <algorithm>

namespace Palvo {
namespace {

// In place of missing texts. Nothing announces the other features without theirs.
std::vector<std::string> BuiltInTextsOf(NewFeatureTypeEnum feature) {
    if (feature != NewFeatureTypeEnum::BattleReplay) return {"", ""};
    return {
        "Replay and Defensive Strategy Update",
        "The latest release is live! You can now view replays, invite friends via a referral link, and "
        "upgrade "
        "multiple walls at once. Invite your friends and build your base with greater ease while learning "
        "from "
        "your enemies' attacks to better counter them!\n\n"
        "New Features:\n"
        "- Replays are now available to view from the inbox\n"
        "- Invite friend with a referral link and receive a reward when they join Veyra!\n"
        "- Group selection and upgrading of walls\n\n"
        "Enhanced Content:\n"
        "- The new calling card from the shop is available to bring a card dealer right to you and your "
        "friends\n"
        "- Base Customization with skins! Give your base a unique look and feel with skins from the shop"};
}

} // namespace

Promise<> NewFeaturePopupViewModel::SetupFromNewFeaturePopup(const NewFeaturePopup& popup) {
    _endDate = popup.EndAt;
    const std::string key = "NewFeaturePopup." + std::to_string(int(popup.FeatureType));
    return GetTextsOr(_textProvider, this, {key + ".Title", key + ".Content"},
                      BuiltInTextsOf(popup.FeatureType))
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
