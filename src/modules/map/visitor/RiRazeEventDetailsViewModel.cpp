#include "modules/map/visitor/RiRazeEventDetailsViewModel.h"

#include "api/contracts/IResponseHandler.h"
#include "core/Log.h"
#include "foundation/PalvoTime.h"
#include "modules/map/tiles/IMapper.h"
#include "stores/Lists.h"
#include "stores/UnderWay.h"
#include "stores/events/IEventsProvider.h"
#include "ui/ErrorNotices.h"

#include <algorithm>

namespace Palvo {

RiRazeEventDetailsViewModel::RiRazeEventDetailsViewModel(const Needs& needs) : _needs(needs) {
    SetPlayerInventoryEntryInfoPopupViewModel(&needs.ItemInfo);
    needs.Responses.OnUpdateEventsResponseReceived.Subscribe(
        this, [this](const std::vector<Ref<EventItem>>& events) { Show(events); });
    needs.Events.OnNotifyEventsShouldUpdate.Subscribe(this, [this] {
        if (_event) Read();
    });
}

void RiRazeEventDetailsViewModel::Setup() {
    SetInfoPopupVisible(false);
    _needs.ItemInfo.SetIsActive(false);
    Read().Then(this, [this] { Accept(); });
}

Promise<> RiRazeEventDetailsViewModel::Read() {
    return _needs.Events.GetEvents().Then(this, [this](const std::vector<Ref<EventItem>>& events) {
        if (_event && !FindBy(events, &EventItem::EventId, _event->EventId)) Forget(); // it is over
        Show(events);
    });
}

void RiRazeEventDetailsViewModel::OnPrizeInfoPressed(int slot) {
    const QVariantList prize = GetPrizes().value(slot - 1).toList();
    if (prize.size() == 2) _needs.ItemInfo.Show(ItemTypeEnum(prize[0].toInt()), prize[1].toInt(), false);
}

void RiRazeEventDetailsViewModel::Show(const std::vector<Ref<EventItem>>& events) {
    const auto found = std::ranges::find(events, EventCategoryTypeEnum::SinglePlayerItemDonation,
                                         [](const Ref<EventItem>& event) { return event->EventCategory; });
    if (found == events.end()) return;
    _event = *found;
    int32_t most = 0;
    for (const auto& [tier, feathers] : _event->DonationChestTiers) most = std::max(most, feathers);
    SetTimeFeathersCollected(_event->PlayerContributionAmount);
    SetMaxTimeFeathers(most);
    SetShowCounterBar(_event->ActivatedAt && *_event->ActivatedAt <= PalvoTime::UtcNow());
    SetPrizePopupVisible(_event->IsEventOver() && _event->IsPrizeClaimable());
    SetupTexts(most);
    _change.Cancel(); // he may come or leave while the player reads
    const std::optional<DateTime> change = _event->IsUpcoming() ? _event->StartAt : _event->EndAt;
    if (change && !_event->IsEventOver())
        _change.At(*change, [this] {
            if (!_event) return;
            Show({_event});
            if (_needs.Signal.CurrentState() == MappingState::RiRazeEventDetails) Accept();
        });

    uint32_t best = 0; // which are shown while it runs
    for (const auto& [tier, ofTier] : _event->EventPrizes) best = std::max(best, tier);
    const auto* prizes =
        _event->EventPrizes.Find(_event->IsEventOver() ? uint32_t(_event->EventPrizeTier()) : best);
    QVariantList shown;
    _prizeIds.clear();
    if (prizes)
        for (const auto& [id, crate] : *prizes) {
            if (_prizeIds.size() == 3) break;
            _prizeIds.push_back(id);
            const int type = !crate.Items.empty()       ? int(crate.Items[0].ItemType)
                             : !crate.Resources.empty() ? int(crate.Resources[0].ResourceType)
                                                        : 0;
            const int count = !crate.Items.empty()       ? int(crate.Items[0].Count)
                              : !crate.Resources.empty() ? crate.Resources[0].ResourceValue
                                                         : 0;
            shown.push_back(QVariant(QVariantList{type, count}));
        }
    SetPrizes(shown);
}

void RiRazeEventDetailsViewModel::SetupTexts(int32_t most) {
    const std::string when = _event->IsUpcoming() ? "Upcoming" : _event->IsEventOver() ? "Over" : "Active";
    const std::string prize = _event->EventPrizeTier() == 0 ? "Participation" : "FinishedEvent";
    const std::string key = "Events.RiRaze.Details.";
    _texts.Renew();
    _needs.Texts
        .GetText(std::vector<TextWithArgs>{{key + "Title." + when},
                                           {key + "Description." + when, {std::to_string(most)}},
                                           {key + "PrizePopup.Title." + prize}})
        .Catch(&_texts,
               [](const std::exception&) {
                   return std::vector<std::string>{
                       "Help me out!", "If you can bring me my TIME FEATHERS, I'll give you a great prize!",
                       "PICK ONE OF THESE GREAT PRIZES"};
               })
        .Then(&_texts, [this](const std::vector<std::string>& texts) {
            SetTitle(QString::fromStdString(texts[0]).toUpper());
            SetDescription(QString::fromStdString(texts[1]));
            SetPrizePopupTitle(QString::fromStdString(texts[2]));
        });
}

void RiRazeEventDetailsViewModel::Accept() {
    if (!_event || GetShowCounterBar() || !_event->IsHappeningNow() || _event->IsActivated()) return;
    if (_needs.Events.Acceptances.Has(_event->EventId)) return; // the page was opened twice
    _needs.Events.AcceptEvent(_event->EventId)
        .Then(this,
              [this, event = _event] {
                  event->ActivatedAt = PalvoTime::UtcNow();
                  SetShowCounterBar(true);
                  _needs.Map->RefreshAllActiveTiles(); // the feathers appear
              })
        .Catch(this, [](const std::exception_ptr& error) {
            Log::Exception(error, "RiRazeEventDetailsViewModel.AcceptEvent failed to accept event");
        });
}

void RiRazeEventDetailsViewModel::OnExitButtonPressed() {
    _needs.Signal.Fire(ExitIntent == MappingState::Default ? MappingState::Default : MappingState::Events);
}

void RiRazeEventDetailsViewModel::OnClaimButtonPressed() {
    const size_t slot = size_t(GetSelectedSlot());
    if (!_event || slot < 1 || slot > _prizeIds.size()) return;
    const PlayerPlace here = _needs.Signal.Here();
    _needs.Events
        .CollectEventTierReward(_event->EventId, std::to_string(_event->EventPrizeTier()),
                                std::to_string(_prizeIds[slot - 1]))
        .Then(this,
              [this, here](const Ref<ClaimEventPrize>&) {
                  Forget();
                  _needs.Events.NotifyEventsShouldUpdate();
                  _needs.Signal.FireFrom(here, MappingState::Events);
              })
        .Catch(this, [this, here](const std::exception_ptr& error) {
            if (IsStillUnderWay(error)) return;
            Log::Exception(error, "RiRazeEventDetailsViewModel.OnClaimButtonPressed failed to claim!");
            _needs.Signal.FireFrom(here, MappingState::Events);
            _needs.Notices.ShowFailure(error, "Events.FailedToClaim", "Failed to claim event reward!", 2);
        });
}

// A prize that was taken cannot be taken again.
void RiRazeEventDetailsViewModel::Forget() {
    _event = nullptr;
    _prizeIds.clear();
    SetPrizes({});
    SetSelectedSlot(0);
    SetPrizePopupVisible(false);
}

} // namespace Palvo

#include "moc_RiRazeEventDetailsViewModel.cpp"
