#include "modules/map/outposts/OutpostViewModel.h"

#include "api/records/map/MapEntity.h"
#include "core/Log.h"
#include "foundation/AttributionEvents.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/IChannelEventService.h"
#include "foundation/contracts/IDialogService.h"
#include "modules/map/tiles/ITileEntityProvider.h"
#include "screens/loot_crate/AwaitCrate.h"
#include "stores/map/IOutpostService.h"
#include "stores/map/MapSignals.h"
#include "ui/ErrorNotices.h"

#include <algorithm>

namespace Palvo {
namespace {

constexpr int SlotCount = IOutpostService::SlotCount;

using SlotMap = OrderedMap<uint32_t, Ref<MapEntity>>;

Ref<MapEntity> In(const SlotMap& outposts, int slot) {
    const Ref<MapEntity>* outpost = outposts.Find(uint32_t(slot));
    return outpost ? *outpost : nullptr;
}

} // namespace

OutpostViewModel::OutpostViewModel(const Needs& needs) : _needs(needs) {
    AddSlots();
    needs.Outposts.OnOutpostUpdated.Subscribe(this, [this](uint32_t slot, const Ref<MapEntity>& outpost) {
        if (slot >= 1 && slot <= SlotCount) Slots()[slot - 1].Show(outpost);
        if (int(slot) == GetSelectedSlot()) Show(outpost);
    });
    needs.Updates.Subscribe(this, [this](const std::string& id) {
        if (!GetSelectedSlot() && _outpost && _outpost->EntityId == id)
            Load({id, _outpost->Location, _outpost->ParcelId});
    });
    needs.Donation.OnInfo.Subscribe(this, [this] { OnInfoButtonPressed(); });
    needs.Donation.OnDonated.Subscribe(this, [this](const std::string& id, uint32_t slot) {
        if (!_outpost || _outpost->EntityId != id) return;
        SetSelectedSlot(int(slot));
        SetIsPlayers(true);
        _needs.Outposts.GetAllOutposts().Then(&_selection,
                                              [this, slot](const SlotMap& own) { Show(In(own, int(slot))); });
    });
}

void OutpostViewModel::AddSlots() {
    OwnedRows<OutpostEntryViewModel>::List tabs;
    for (int slot = 1; slot <= SlotCount; ++slot) {
        tabs.push_back(MakeOwned<OutpostEntryViewModel>(slot));
        tabs.back()->OnSelected.Subscribe(this, [this](int selected) {
            if (selected != GetSelectedSlot()) SetSelectedOutpost(selected);
        });
        tabs.back()->OnClaimed.Subscribe(this, [this](int claimed) { _needs.TypeSelect.Open(claimed); });
    }
    Slots().Set(std::move(tabs));
}

int OutpostViewModel::SlotOf(const std::string& outpostId) {
    int slot = 1;
    while (slot <= SlotCount && Slots()[slot - 1].OutpostId() != outpostId) ++slot;
    return slot <= SlotCount ? slot : 0;
}

void OutpostViewModel::SetIsPlayers(bool const& isPlayers) {
    _valueIsPlayers = isPlayers;
    OnPropertyChanged("IsPlayers");
    OnPropertyChanged("CanCollect");
}

void OutpostViewModel::SetReadyAtTime(DateTime const& date) {
    _valueReadyAtTime = date;
    for (const char* changed : {"ReadyAtTime", "SecondsLeft", "CanCollect"}) OnPropertyChanged(changed);
}

double OutpostViewModel::GetSecondsLeft() const {
    return std::max(0., (GetReadyAtTime() - PalvoTime::UtcNow()).TotalSeconds());
}

bool OutpostViewModel::GetCanCollect() const {
    return GetSelectedSlot() && _outpost && GetReadyAtTime() <= PalvoTime::UtcNow();
}

void OutpostViewModel::OnOpened() {
    AttributionEvents::Log("OutpostsOpened");
    _needs.Donation.CountTokens();
    _needs.Outposts.GetAllOutposts().Then(this, [this](const SlotMap& own) {
        for (const auto& slot : Slots()) slot->Show(In(own, slot->property("SlotId").toInt()));
    });
    const Ref<MapEntitySummary> wanted = std::exchange(_needs.Outposts.OutpostToShow, nullptr);
    const bool isBack = std::exchange(_isAsking, false) && _outpost;
    if (!isBack) _wayBack = std::exchange(_needs.Outposts.WayBack, nullptr);
    if (wanted) return SetSelectedOutpost(*wanted);
    isBack ? SetSelectedOutpost(GetSelectedSlot()) : ShowOwn();
}

void OutpostViewModel::OnClosed() {
    _selection.Renew();
    _needs.Donation.SetIsActive(false);
    _needs.NoTokens.SetIsActive(false);
    _needs.TypeSelect.SetIsActive(false);
    _needs.Channels.StopOutpostChannel();
}

void OutpostViewModel::ShowOwn() {
    _selection.Renew();
    SetIsLoading(true);
    _needs.Outposts.GetAllOutposts().Then(&_selection, [this](const SlotMap& own) {
        int slot = 1;
        while (slot < SlotCount && !In(own, slot)) ++slot;
        SetSelectedOutpost(In(own, slot) ? slot : 1);
    });
}

void OutpostViewModel::SetSelectedOutpost(int slotId) {
    _selection.Renew();
    SetSelectedSlot(slotId);
    SetIsPlayers(true);
    SetIsLoading(true);
    _needs.Outposts.HasOutpost(uint32_t(slotId))
        .Then(&_selection,
              [this, slotId](bool hasOutpost) {
                  return hasOutpost ? _needs.Outposts.GetOutpost(uint32_t(slotId))
                                    : Promise<Ref<MapEntity>>::Resolved(Ref<MapEntity>());
              })
        .Catch(&_selection,
               [](const std::exception& error) {
                   Log::Exception(error, "OutpostViewModel.SetSelectedOutpost by slot id failed!");
                   return Ref<MapEntity>();
               })
        .Then(&_selection, [this](const Ref<MapEntity>& outpost) { Show(outpost); });
}

void OutpostViewModel::SetSelectedOutpost(const MapEntitySummary& outpost) {
    _selection.Renew();
    SetIsLoading(true);
    _needs.Outposts.GetAllOutposts().Then(&_selection, [this, outpost](const SlotMap& own) {
        for (const auto& [slot, held] : own)
            if (held && held->EntityId == outpost.EntityId) return SetSelectedOutpost(int(slot));
        SetSelectedSlot(0);
        SetIsPlayers(false);
        Load(outpost);
    });
}

void OutpostViewModel::Load(const MapEntitySummary& outpost) {
    _selection.Renew();
    _needs.Outposts
        .GetOutpost(int32_t(outpost.Location.X), int32_t(outpost.Location.Y), int32_t(outpost.ParcelId),
                    outpost.EntityId)
        .Catch(&_selection,
               [this](const std::exception_ptr& error) {
                   // It may stand there all the same, unless the server says that it does not.
                   if (!RefusalIn(error)) SetIsPlayers(true);
                   return Ref<MapEntity>();
               })
        .Then(&_selection, [this](const Ref<MapEntity>& found) { Show(found); });
}

void OutpostViewModel::Show(const Ref<MapEntity>& outpost) {
    _outpost = outpost;
    SetIsLoading(false);
    SetSelectedOutpostTierLevel(outpost ? int(outpost->OutpostTierLevel) : 0);
    SetReadyAtTime(outpost ? outpost->BuildingExpiresAt.value_or(PalvoTime::UtcNow()) : DateTime());
    SetOwnerUserName(outpost ? QString::fromStdString(outpost->UserNickName) : QString());
    SetTokenRequirements(outpost ? RequirementsOf(*outpost) : Requirements());
    SetCurrentTokenCount(outpost ? int(outpost->TokenCount) : 0);
    ListContributors();
    SetDonateActive(false);
    _needs.Donation.Refresh(outpost);
    if (!outpost) return;
    _needs.Channels.SubscribeOutpostChannel(outpost->EntityId);
    _needs.Outposts.GetIsOutpostsUnlocked().Then(&_selection, [this](bool isUnlocked) {
        SetDonateActive(isUnlocked && GetSecondsLeft() > 0 &&
                        GetCurrentTokenCount() < GetTierFourTokenRequirement());
    });
}

// Rows stay where they are.
void OutpostViewModel::ListContributors() {
    const std::vector<ContributorItem> all =
        _outpost ? _outpost->TopContributors : std::vector<ContributorItem>();
    auto& rows = OutpostDonatorDetailsList();
    rows.Resize(all.size(), [] { return MakeOwned<OutpostDonatorDetailsViewModel>(); });
    for (size_t i = 0; i < all.size(); ++i) {
        rows[i].SetUserName(QString::fromStdString(all[i].UserName));
        rows[i].SetTotalContribution(int(all[i].TotalContributed));
    }
}

void OutpostViewModel::OnCloseButtonPressed() {
    if (const auto wayBack = std::exchange(_wayBack, nullptr)) return wayBack();
    _needs.Navigator.Back();
}

void OutpostViewModel::OnInfoButtonPressed() {
    GetTextOr(_needs.Texts, this, "OutpostView.InfoDialog",
              "Tokens can be donated at an outpost. It will help you and your friends get the best rewards")
        .Then(this, [this](const std::string& text) { _needs.Dialogs.DisplayAlert("", text, false, false); });
}

void OutpostViewModel::OnClaimNewOutpostButtonPressed() {
    if (const int slot = SlotOf("")) _needs.TypeSelect.Open(slot);
}

void OutpostViewModel::OnDonateButtonPressed() {
    if (!_outpost) return;
    if (GetSecondsLeft() <= 0)
        return _needs.Notices.Show("Outposts.Sharing.Expired", "This outpost is expired.");
    if (!GetDonateActive()) {
        if (GetCurrentTokenCount() >= GetTierFourTokenRequirement())
            return _needs.Notices.Show("OutpostView.OutpostFullError", "Outpost already at max level");
        _needs.Outposts.GetIsOutpostsUnlocked().Then(this, [this](bool isUnlocked) {
            if (!isUnlocked)
                _needs.Notices.Show("OutpostView.UpgradeGreatHall",
                                    "Upgrade your Great Hall to donate tokens and get loot!");
        });
        return;
    }
    if (!SlotOf(_outpost->EntityId) && !SlotOf(""))
        return _needs.Notices.Show("OutpostDonationCapped", "Can only donate to 4 active Outposts!");
    _needs.Donation.GetOwnedTokenCount() > 0 ? _needs.Donation.Open(_outpost)
                                             : _needs.NoTokens.SetIsActive(true);
}

void OutpostViewModel::OnAskFriendsButtonPressed() {
    if (!_outpost) return;
    if (!SlotOf(_outpost->EntityId))
        return _needs.Notices.Show("Outposts.Sharing.SharingWithoutDonating",
                                   "You must donate to an Outpost before sharing!", 2);
    _isAsking = true;
    _needs.Navigator.Open("ShareOutpost");
}

void OutpostViewModel::OnCollectButtonPressed() {
    if (!GetCanCollect()) return;
    const auto collect = [this] { return _needs.Outposts.CollectOutpost(uint32_t(GetSelectedSlot())); };
    AwaitCrate(_needs.Crates, _needs.Navigator, this, TileEntityTypeEnum::LegendaryLootCrate,
               "OutpostLootCrateCollection", collect)
        .Then(
            this,
            [this, outpost = _outpost] {
                _needs.TileEntities
                    .RemoveAllTileEntitiesAtPosition(int(outpost->Location.X), int(outpost->Location.Y),
                                                     int(outpost->ParcelId))
                    .Catch(this, [](const std::exception&) {}); // it stands far away
            },
            [this](const std::exception_ptr& error) { _needs.Notices.ShowUnopenedChest(error); });
}

} // namespace Palvo

#include "moc_OutpostViewModel.cpp"
