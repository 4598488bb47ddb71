#include "modules/map/events/EventPopupViewModel.h"

#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/GameState.h"
#include "modules/map/events/EventsViewModel.h"
#include "modules/map/events/PartnerNews.h"
#include "stores/events/EventPopupSignal.h"
#include "stores/events/IEventsProvider.h"
#include "stores/shop/ILumoraProvider.h"
#include "ui/ErrorNotices.h"

namespace Palvo {

EventPopupViewModel::EventPopupViewModel(const Needs& needs) : _needs(needs) {
    needs.Popup.Subscribe(this, [this](const Ref<EventItem>& event) {
        if (!event) return;
        _event = event;
        SetDisclaimerText(QString::fromStdString(event->DisclaimerText));
    });
    // A card that is linked later, or elsewhere, accepts nothing.
    needs.Signal.Subscribe(this, [this](MappingState state) {
        if (state != MappingState::EventPopup && state != MappingState::AddLumoraCard) _isConnecting = false;
    });
    needs.GameState.Subscribe(this, [this] { _isConnecting = false; });
    needs.Cards.OnHasCardChanged.Subscribe(this, &EventPopupViewModel::UpdateCard);
    UpdateCard();
}

void EventPopupViewModel::ResetView(MappingState exitIntent) {
    _visit.Renew();
    _isConnecting = false;
    _exitIntent = exitIntent;
    SetIsPreVisaViewVisible(false);
    SetIsLoadComplete(false);
    SetRewardText("");
    Present();
    FollowTime();
    _needs.Events.GetRewardText(*_event)
        .Then(&_visit, [this](const std::string& text) { SetRewardText(QString::fromStdString(text)); })
        .Catch(&_visit,
               [](const std::exception_ptr& error) {
                   Log::Exception(error,
                                  "EventPopupViewModel.ResetView _eventsProvider failed to getRewardText!");
               })
        .Then(&_visit, [this] { SetIsLoadComplete(true); });
}

void EventPopupViewModel::Present() {
    auto presentation = MakeOwned<Palvo::EventItemSubViewModel>(*_event, _needs.Texts);
    SetEventItemSubViewModel(presentation.get());
    _presentation = std::move(presentation);
    OnPropertyChanged("CanBeAccepted");
}

// The event, or the time to earn its reward, may begin or end while the player reads.
void EventPopupViewModel::FollowTime() {
    const auto phase = [event = _event] { return std::pair(event->IsHappeningNow(), event->IsClaimable()); };
    _needs.Timers.Until(&_visit, [phase, last = phase()] { return phase() != last; }).Then(&_visit, [this] {
        Present();
        FollowTime();
    });
}

// Contests and wars are open to all.
bool EventPopupViewModel::GetCanBeAccepted() const {
    using Category = EventCategoryTypeEnum;
    if (!_event || !_event->IsHappeningNow() || _event->IsClaimable()) return false;
    if (_event->IsActivated() && !_event->ActivationExpiresAt) return false; // for good
    if (_event->EventCategory == Category::None)
        return _event->EventType != EventTypeEnum::EMPIRE_WARS_ONE &&
               _event->EventType != EventTypeEnum::SEASONAL_CONTEST_TERRITORY_WARS;
    return _event->EventCategory == Category::MerchantPOI ||
           _event->EventCategory == Category::SinglePlayerItemDonation;
}

void EventPopupViewModel::OnAcceptButtonPressed() {
    if (!GetCanBeAccepted()) return;
    _isConnecting = false;
    const Ref<EventItem> event = _event;
    const auto activatedAt = event->ActivatedAt, expiresAt = event->ActivationExpiresAt;
    event->ActivatedAt = PalvoTime::UtcNow();
    event->ActivationExpiresAt = DateTime::MaxValue();
    _presentation->OptimisticallyActivate();
    OnPropertyChanged("CanBeAccepted");
    const auto show = [this, event] {
        if (event == _event) Present();
        _needs.List.RefreshEventsList();
    };
    _needs.Events.AcceptEvent(event->EventId)
        .Then(
            this,
            [this, event, show](DateTime end) {
                event->ActivationExpiresAt = end;
                show();
                CountEvent("EventActivated", *event);
                TellPartner(_needs.Partner, _needs.Time, "action_mission_accept", *event);
            },
            [=, this](const std::exception_ptr& error) {
                event->ActivatedAt = activatedAt;
                event->ActivationExpiresAt = expiresAt;
                show();
                _needs.Notices.ShowReason(error);
            });
    AttributionEvents::Log("EventAccepted");
    // The page on which a card was linked leads back by itself.
    if (_needs.Signal.CurrentState() != MappingState::AddLumoraCard) OnExitButtonPressed();
}

void EventPopupViewModel::OnConnectButtonPressed() {
    TellPartner(_needs.Partner, _needs.Time, "action_add_card_prompt", *_event);
    if (!GetIsCreditCardConnected()) return SetIsPreVisaViewVisible(true);
    LinkCard();
    CountEvent("EventCardConnection", *_event);
}

void EventPopupViewModel::OnPreVisaConnectButtonPressed() {
    SetIsPreVisaViewVisible(false);
    LinkCard();
}

void EventPopupViewModel::LinkCard() {
    _needs.Signal.Fire(MappingState::AddLumoraCard);
    _isConnecting = true;
}

void EventPopupViewModel::UpdateCard() {
    _needs.Cards.HasConnectedCard().Then(
        this,
        [this](bool hasCard) {
            SetIsCreditCardConnected(hasCard);
            if (_isConnecting && hasCard) OnAcceptButtonPressed();
        },
        [](const std::exception_ptr& error) {
            Log::Exception(error,
                           "EventPopupViewModel.ResetView _lumoraProvider failed to get hasConnectedCard!");
        });
}

void EventPopupViewModel::LogMerchantInfo() {
    if (!StringExtensions::IsBlank(_event->MerchantId))
        TellPartner(_needs.Partner, _needs.Time, "view_detail", *_event);
}

} // namespace Palvo

#include "moc_EventPopupViewModel.cpp"
