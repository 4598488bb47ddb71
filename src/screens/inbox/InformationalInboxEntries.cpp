#include "screens/inbox/InformationalInboxEntries.h"

#include "api/records/base/BaseInfo.h"
#include "api/records/inbox/Inbox.h"
#include "api/records/map/MapEntity.h"
#include "engine/contracts/IApplication.h"
#include "foundation/Configuration.h"
#include "foundation/PalvoTime.h"
#include "foundation/StringExtensions.h"
#include "foundation/contracts/GameState.h"
#include "screens/Travel.h"
#include "screens/player/UserNameViewModel.h"
#include "screens/player/UserProfileViewModel.h"
#include "stores/base/IGreatHallProvider.h"
#include "stores/map/IOutpostService.h"
#include "ui/ErrorNotices.h"

namespace Palvo {
namespace {

constexpr uint32_t LevelForOutposts = 3; // of the great hall

} // namespace

QuestExpiredInboxEntryViewModel::QuestExpiredInboxEntryViewModel(const Ref<InboxItem>& item,
                                                                 const Needs& needs)
    : InboxEntryViewModel(item, needs) {
    SetMerchantName(QString::fromStdString(item->MerchantEventInboxItem->MerchantName));
}

UsernameRejectedInboxEntryViewModel::UsernameRejectedInboxEntryViewModel(const Ref<InboxItem>& item,
                                                                         const Needs& needs)
    : InboxEntryViewModel(item, needs) {
    SetUserName(QString::fromStdString(item->UsernameRejectedInboxItem->RejectedUsername));
}

void UsernameRejectedInboxEntryViewModel::OnChangeNameButtonClicked() {
    _needs.Profile->GetName()->OnUserNameEditPressed();
}

VillageLostInboxEntryViewModel::VillageLostInboxEntryViewModel(const Ref<InboxItem>& item, const Needs& needs)
    : InboxEntryViewModel(item, needs) {
    const VillageLostInboxItem& village = *item->VillageLostInboxItem;
    SetEmpireName(QString::fromStdString(village.EmpireName));
    SetCityName(QString::fromStdString(village.CityName));
    SetEmpireFlagId(int(village.EmpireFlagId));
    SetNotifiedAt(village.CapturedAt);
}

void GettingStartedInboxEntryViewModel::OnMoreInfoButtonPressed() {
    _needs.Application.OpenURL(Configuration::CurContentHostUrl() + "/getting-started");
}

void WelcomeToSpellsInboxEntryViewModel::OnMoreInfoButtonPressed() {
    _needs.Application.OpenURL(Configuration::CurContentHostUrl() + "/use-spells");
}

SharedOutpostInboxEntryViewModel::SharedOutpostInboxEntryViewModel(const Ref<InboxItem>& item,
                                                                   const Needs& needs)
    : InboxEntryViewModel(item, needs) {
    SetSharerUsername(QString::fromStdString(item->SharedOutpostInboxItem->SharerUsername));
    SetOutpostTierLevelEnum(int(item->SharedOutpostInboxItem->Tier));
}

bool SharedOutpostInboxEntryViewModel::GetHasExpired() const {
    return InboxEntryItem()->SharedOutpostInboxItem->ExpiresAt <= PalvoTime::UtcNow();
}

void SharedOutpostInboxEntryViewModel::OnViewOutpostPressed() {
    _needs.GreatHall.GetGreatHallLevel().Then(this, [this, here = _needs.Travel.Here()](uint32_t level) {
        if (here.IsLeft()) return;
        if (level < LevelForOutposts)
            return _needs.Notices.Show("Inbox.SharedOutpost.NotHighEnoughLevel",
                                       "Reach Great Hall Level 3 to build outposts.", 2);
        const SharedOutpostInboxItem& shared = *InboxEntryItem()->SharedOutpostInboxItem;
        if (!GetHasExpired())
            _needs.Outposts.OutpostToShow = std::make_shared<MapEntitySummary>(
                MapEntitySummary{shared.OutpostId, StringExtensions::LocationToVector2(shared.Location),
                                 shared.ParcelId, TileEntityTypeEnum::Outpost});
        if (_needs.GameState.CurrentState() == GameState::BaseView)
            _needs.Outposts.WayBack = [&travel = _needs.Travel] {
                travel.ToOwnBase(EntryIntentEnum::Inbox, MapEntryIntentEnum::GoToInbox);
            };
        _needs.Travel.ToMap(MapEntryIntentEnum::GoToOutposts);
    });
}

} // namespace Palvo

#include "moc_InformationalInboxEntries.cpp"
