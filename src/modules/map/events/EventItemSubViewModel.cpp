#include "modules/map/events/EventItemSubViewModel.h"

#include "api/records/events/Events.h"
#include "foundation/PalvoTime.h"
#include "ui/Texts.h"

#include <QLocale>

#include <algorithm>

namespace Palvo {

EventItemSubViewModel::EventItemSubViewModel(const EventItem& event, ITextProvider& texts)
    : _valueTitle(QString::fromStdString(event.Title)),
      _valueDescription(QString::fromStdString(event.Description)), _valueEventType(int(event.EventType)),
      _valueEventCategory(QString::fromStdString(ToString(event.EventCategory))),
      _valueRewardType(int(event.RewardType)), _valueRewardCount(event.RewardCount),
      _valueMerchantName(QString::fromStdString(event.MerchantName)),
      _valueAddress(QString::fromStdString(event.Address)), _valueMinPurchase(event.MinPurchase),
      _valueMerchantLogoUrl(QString::fromStdString(event.MerchantLogoUrl)),
      _valueMerchantThumbnailUrl(QString::fromStdString(event.MerchantThumbnailImageUrl)),
      _valueMerchantBackgroundImageUrl(QString::fromStdString(event.MerchantBackgroundImageUrl)),
      _valueIsUpcoming(event.IsUpcoming()), _valueIsAvailable(event.IsAvailable()),
      _valueIsTimeLimitedEvent(event.EndAt.has_value()), _valueIsActivated(event.IsActivated()),
      _valueIsClaimable(event.IsClaimable()), _valueStartAt(event.StartAt),
      _valueEndAt(event.EndAt.value_or(DateTime())),
      _valueActivationExpiresAt(event.ActivationExpiresAt.value_or(DateTime())), _texts(texts) {
    SetDistanceInMeters(event.Distance);
    const auto show = [this](const std::string& key, void (EventItemSubViewModel::*set)(const QString&)) {
        _texts.GetText(key).Then(
            this, [this, set](const std::string& text) { (this->*set)(QString::fromStdString(text)); },
            [](const std::exception&) {}); // it has none
    };
    const std::string category = ToString(event.EventCategory);
    if (event.Title.empty()) show("Events.Title." + category, &EventItemSubViewModel::SetTitle);
    if (event.Description.empty())
        show("Events.Description." + category, &EventItemSubViewModel::SetDescription);
    const std::string count = std::to_string(event.RewardCount);
    GetTextOr(texts, this, TextWithArgs("Events.RewardCountText", {count}), "x" + count)
        .Then(this, [this](const std::string& text) { SetRewardCountText(QString::fromStdString(text)); });
}

void EventItemSubViewModel::SetDistanceInMeters(const double& value) {
    if (_valueDistanceInMeters == value) return;
    _valueDistanceInMeters = value;
    const bool isMetric = QLocale::system().measurementSystem() == QLocale::MetricSystem;
    // Nobody reads 0.0 as near.
    const float distance = std::max(0.1f, float(isMetric ? value / 1000 : value * 0.000621371));
    const std::string figure = QString::number(distance, 'f', 1).toStdString();
    GetTextOr(_texts, this,
              TextWithArgs(isMetric ? "Events.DistanceText.Km" : "Events.DistanceText", {figure}),
              figure + (isMetric ? " km" : " mi."))
        .Then(this, [this](const std::string& text) { SetDistanceText(QString::fromStdString(text)); });
    OnPropertyChanged("DistanceInMeters");
}

bool EventItemSubViewModel::GetIsTimerVisible() const {
    return GetIsClaimable() || (GetIsAvailable() && GetIsTimeLimitedEvent());
}

double EventItemSubViewModel::GetSecondsLeft() const {
    const DateTime end = GetIsUpcoming()    ? GetStartAt()
                         : GetIsClaimable() ? GetActivationExpiresAt()
                                            : GetEndAt();
    return end == DateTime::MaxValue() ? 0 : std::max(0., (end - PalvoTime::UtcNow()).TotalSeconds());
}

void EventItemSubViewModel::OptimisticallyActivate() {
    SetIsActivated(true);
    SetIsClaimable(true);
    SetActivationExpiresAt(DateTime::MaxValue());
    OnPropertyChanged("IsTimerVisible");
    OnPropertyChanged("SecondsLeft");
}

} // namespace Palvo

#include "moc_EventItemSubViewModel.cpp"
