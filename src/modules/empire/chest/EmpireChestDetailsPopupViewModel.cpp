#include "modules/empire/chest/EmpireChestDetailsPopupViewModel.h"

#include "core/Log.h"
#include "stores/empire/IEmpireService.h"
#include "stores/empire/IEmpireServiceEntry.h"
#include "stores/events/IEventsProvider.h"
#include "ui/ErrorNotices.h"

namespace Palvo {
namespace {

constexpr size_t Slots = 3;

// The first item stands for all, else the first resource.
QVariantList Shown(const PrizeCrateItem& prize) {
    if (!prize.Items.empty()) return {int(prize.Items[0].ItemType), int(prize.Items[0].Count)};
    if (!prize.Resources.empty())
        return {int(prize.Resources[0].ResourceType), prize.Resources[0].ResourceValue};
    return {0, 0};
}

Ref<EventItem> ItemOf(const EventDetails& event) {
    const auto item = std::make_shared<EventItem>();
    item->EventId = event.EventId;
    item->EventCategory = event.EventCategory;
    item->EventType = event.EventType;
    item->StartAt = event.StartAt;
    item->EndAt = event.EndAt;
    return item;
}

} // namespace

EmpireChestDetailsPopupViewModel::EmpireChestDetailsPopupViewModel(const Needs& needs)
    : _needs(needs), _prize(MakeOwned<TradeBonusViewModel>(needs.Prize)) {
    SetPrize(_prize.get());
}

void EmpireChestDetailsPopupViewModel::Setup(const EventDetails& event, uint32_t tier, bool canClaim) {
    const auto* prizes = event.EventPrizes.Find(tier);
    if (!prizes) return;
    _eventId = event.EventId;
    _prizeIds.clear();
    QVariantList shown;
    for (const auto& [id, prize] : *prizes) {
        if (_prizeIds.size() == Slots) break;
        _prizeIds.push_back(id);
        shown.push_back(Shown(prize));
    }
    SetPrizes(shown);
    SetTier(int(tier));
    SetCanClaim(canClaim);
    SetIsActive(true);
    const std::string number = std::to_string(tier);
    GetTextOr(_needs.Texts, this, TextWithArgs("EmpireEvent.ChestDetails", {number}),
              "Tier " + number + " Rewards: Choose from these amazing prizes")
        .Then(this, [this](const std::string& text) { SetDetailsText(QString::fromStdString(text)); });
}

void EmpireChestDetailsPopupViewModel::SelectPrize(int slot) {
    if (GetCanClaim() && !GetIsSending()) SetSelectedSlot(slot);
}

void EmpireChestDetailsPopupViewModel::OnClaimButtonPressed() {
    if (GetIsSending() || !GetCanClaim()) return;
    const size_t slot = size_t(GetSelectedSlot());
    if (slot < 1 || slot > _prizeIds.size()) return _needs.Notices.Show("You need to select a slot!", 2);
    SetIsSending(true);
    // The player may look into another chest meanwhile.
    const Choice choice{_eventId, GetTier(), GetPrizes()[qsizetype(slot) - 1].toList()};
    _needs.Empires.GetPlayerEmpireId()
        .Then(this, [this](const std::string& id) { return _needs.Empires.GetEmpire(id); })
        .Then(this,
              [choice, prize = _prizeIds[slot - 1]](const Ref<IEmpireServiceEntry>& empire) {
                  return empire->CollectEventTierReward(choice.EventId, std::to_string(choice.Tier),
                                                        std::to_string(prize));
              })
        .Then(this, [this, choice](const Ref<ClaimEventPrize>& claimed) { Take(claimed, choice); })
        .Catch(this,
               [this](const std::exception_ptr& error) {
                   Log::Exception(error,
                                  "EmpireChestDetailsPopupViewModel.OnClaimButtonPressed collection failed!");
                   _needs.Notices.ShowReason(error);
               })
        .Finally(this, [this] { SetIsSending(false); });
}

void EmpireChestDetailsPopupViewModel::Take(const Ref<ClaimEventPrize>& claimed, const Choice& choice) {
    SetSelectedSlot(0);
    SetIsActive(false);
    _needs.Events.RemoveEventItem(choice.EventId);
    if (claimed->NextActiveEvent) _needs.Events.InsertEventItem(0, ItemOf(*claimed->NextActiveEvent));
    _needs.Events.NotifyEventsShouldUpdate();
    _prize->Show(ItemTypeEnum(choice.Prize[0].toInt()), choice.Prize[1].toInt(), nullptr);
    OnClaimed.Raise();
}

} // namespace Palvo

#include "moc_EmpireChestDetailsPopupViewModel.cpp"
