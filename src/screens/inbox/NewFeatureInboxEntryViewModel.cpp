#include "screens/inbox/NewFeatureInboxEntryViewModel.h"

#include "api/records/base/BaseInfo.h"
#include "api/records/inbox/Alerts.h"
#include "api/records/inbox/Inbox.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/GameState.h"
#include "screens/Navigator.h"
#include "screens/Travel.h"
#include "screens/player/UserProfileViewModel.h"
#include "stores/events/INewFeaturePopupProvider.h"
#include "ui/Texts.h"

namespace Palvo {

using Action = CallToActionTypeEnum;

NewFeatureInboxEntryViewModel::NewFeatureInboxEntryViewModel(const Ref<InboxItem>& item, const Needs& needs)
    : InboxEntryViewModel(item, needs) {
    const NewFeatureInboxItem& feature = *item->NewFeatureData;
    SetNewFeatureType(int(feature.NewFeatureType));
    SetCallToActionType(int(feature.CallToActionType));
    const std::string key = "Inbox.NewFeatureType." + std::to_string(GetNewFeatureType());
    GetTextOr(needs.Texts, this, key + ".Title", feature.FeatureTitleDefault)
        .Then(this, [this](const std::string& title) { SetEventName(QString::fromStdString(title)); });
    GetTextOr(needs.Texts, this, key + ".Description", feature.FeatureDescriptionDefault)
        .Then(this, [this](const std::string& text) { SetEventMessage(QString::fromStdString(text)); });
}

bool NewFeatureInboxEntryViewModel::GetHasCallToAction() const {
    switch (Action(GetCallToActionType())) {
    case Action::RunesShopMenu:
    case Action::RewardsProfileMenu:
    case Action::FriendsProfileMenu:
    case Action::InboxProfileMenu:
    case Action::DefenseBuildMenu:
    case Action::ResourceBuildMenu:
    case Action::BaseBuildMenu:
    case Action::MapView:
    case Action::BaseView:
    case Action::ShowPopup:
        return true;
    default:
        return false;
    }
}

double NewFeatureInboxEntryViewModel::GetSecondsLeft() const {
    return (InboxEntryItem()->NewFeatureData->EndAt - PalvoTime::UtcNow()).TotalSeconds();
}

void NewFeatureInboxEntryViewModel::OnCallToActionButtonClicked() {
    Travel& travel = _needs.Travel;
    switch (Action(GetCallToActionType())) {
    case Action::RunesShopMenu:
        return _needs.Navigator.Open("InAppPurchaseShop");
    case Action::RewardsProfileMenu:
        return _needs.Profile->OnRewardsTabPressed();
    case Action::FriendsProfileMenu:
        return _needs.Profile->OnFriendsTabPressed();
    case Action::InboxProfileMenu:
        return _needs.Profile->OnInboxTabPressed();
    case Action::DefenseBuildMenu:
        return void(travel.ToOwnBase(EntryIntentEnum::BuildMenuDefense));
    case Action::ResourceBuildMenu:
        return void(travel.ToOwnBase(EntryIntentEnum::BuildMenuResource));
    case Action::BaseBuildMenu:
        return void(travel.ToOwnBase(EntryIntentEnum::BuildMenuBase));
    case Action::MapView:
        return travel.ToMap();
    case Action::BaseView:
        return void(travel.ToOwnBase());
    case Action::ShowPopup:
        return ShowPopup();
    default:
        return;
    }
}

// The plain map shows what is announced there.
void NewFeatureInboxEntryViewModel::ShowPopup() {
    const NewFeatureInboxItem& feature = *InboxEntryItem()->NewFeatureData;
    _needs.NewFeatures.Setup(std::make_shared<NewFeaturePopup>(
        NewFeaturePopup{feature.NewFeatureType, feature.StartAt, feature.EndAt}));
    _needs.Travel.ToMap();
}

} // namespace Palvo

#include "moc_NewFeatureInboxEntryViewModel.cpp"
