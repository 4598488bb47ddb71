#include "screens/events/SeasonalContestDetailsViewModel.h"

#include "api/records/events/Events.h"
#include "protocol/enumerations/Empires.h"
#include "screens/Navigator.h"
#include "screens/events/ContestPrizeDetailsViewModel.h"
#include "screens/events/SeasonalTexts.h"
#include "stores/events/IEventsProvider.h"
#include "stores/events/ISeasonalContestProvider.h"
#include "ui/Texts.h"

namespace Palvo {

SeasonalContestDetailsViewModel::SeasonalContestDetailsViewModel(ISeasonalContestProvider& contest,
                                                                 IEventsProvider& events,
                                                                 ITextProvider& texts, Navigator& navigator)
    : _contest(contest), _texts(texts), _navigator(navigator) {
    events.GetSeasonalEvent().Then(
        this, [this](const Ref<EventItem>& event) { Show(event); }, [](const std::exception&) {});
    events.OnSeasonalEventUpdated.Subscribe(this, &SeasonalContestDetailsViewModel::Show);
}

void SeasonalContestDetailsViewModel::Show(const Ref<EventItem>& contest) {
    if (!contest || contest->EventType == EventTypeEnum::SEASONAL_CONTEST_TERRITORY_WARS) return;
    SetEventType(int(contest->EventType));
    SetItemCount(contest->PlayerContributionAmount);
    GetTextOr(_texts, this, "Seasonal." + std::to_string(GetEventType()) + ".Item.Plural",
              BuiltInTextsOf(contest->EventType).Items)
        .Then(this, [this](const std::string& name) { SetItemName(QString::fromStdString(name).toUpper()); });
    using Self = SeasonalContestDetailsViewModel;
    const struct {
        void (Self::*SetReward)(const QString&);
        void (Self::*SetType)(const int&);
    } places[] = {{&Self::SetReward1, &Self::SetReward1ItemType},
                  {&Self::SetReward2, &Self::SetReward2ItemType},
                  {&Self::SetReward3, &Self::SetReward3ItemType}};
    int place = 1;
    for (const auto& [setReward, setType] : places) {
        (this->*setReward)("");
        _contest.GetPrize(place++).Then(
            this,
            [this, setReward = setReward, setType = setType](const ContestPrizeItem& prize) {
                const auto [amount, type] = AmountOf(prize);
                (this->*setType)(type);
                (this->*setReward)(amount);
            },
            [](const std::exception&) {});
    }
}

void SeasonalContestDetailsViewModel::OnTermsAndConditionsPressed() { _contest.OpenTermsAndConditions(); }
void SeasonalContestDetailsViewModel::OnCloseButtonPressed() { _navigator.Back(); }

void TerritoryWarsLearnMorePopupViewModel::OnCloseButtonPressed() { _navigator.Back(); }

} // namespace Palvo

#include "moc_SeasonalContestDetailsViewModel.cpp"
