#include "modules/empire/chest/EmpireChestDetailsPopupViewModel.h"

#include "api/records/inventory/LootCrates.h"
#include "core/Log.h"
#include "stores/empire/IEmpireService.h"
#include "stores/empire/IEmpireServiceEntry.h"
#include "stores/events/IEventsProvider.h"
#include "ui/ErrorNotices.h"

namespace Palvo {
namespace {

constexpr size_t Slots = 3;

// The first item stands for all, else the first resource.
QVariantList Shown(const auto& prize) {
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
    needs.Empires.Prizes.Show(this, [this](bool isAny) { SetIsSending(isAny); });
}

void EmpireChestDetailsPopupViewModel::Setup(const EventDetails& event, uint32_t tier,
                                             const Ref<IEmpireServiceEntry>& giver) {
    const auto* prizes = event.EventPrizes.Find(tier);
    if (!prizes) return;
    _giver = giver;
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
    SetCanClaim(giver != nullptr);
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
    // The player may look into another chest meanwhile.
    const Choice choice{_eventId, GetPrizes()[qsizetype(slot) - 1].toList()};
    _giver
        ->CollectEventTierReward(choice.EventId, std::to_string(GetTier()),
                                 std::to_string(_prizeIds[slot - 1]))
        .Then(
            this, [this, choice](const Ref<ClaimEventPrize>& claimed) { Take(*claimed, choice); },
            [this](const std::exception_ptr& error) {
                Log::Exception(error,
                               "EmpireChestDetailsPopupViewModel.OnClaimButtonPressed collection failed!");
                _needs.Notices.ShowReason(error);
            });
}

void EmpireChestDetailsPopupViewModel::Take(const ClaimEventPrize& claimed, const Choice& choice) {
    SetSelectedSlot(0);
    SetIsActive(false);
    _needs.Events.RemoveEventItem(choice.EventId);
    if (claimed.NextActiveEvent) _needs.Events.InsertEventItem(0, ItemOf(*claimed.NextActiveEvent));
    _needs.Events.NotifyEventsShouldUpdate();
    // It is another one if an earlier choice went through after all.
    const QVariantList collected =
        claimed.PrizeRewardsCollected ? Shown(*claimed.PrizeRewardsCollected) : QVariantList{0, 0};
    const QVariantList& prize = collected[1].toInt() > 0 ? collected : choice.Prize;
    _prize->Show(ItemTypeEnum(prize[0].toInt()), prize[1].toInt(), nullptr);
    OnClaimed.Raise();
}

} // namespace Palvo

#include "moc_EmpireChestDetailsPopupViewModel.cpp"
