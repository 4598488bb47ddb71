#pragma once

#include "core/Ref.h"
#include "engine/views/ViewModel.h"

namespace Palvo::inline Api::inline Poco {
struct EventItem;
}

namespace Palvo {

class IEventsProvider;
class ISeasonalContestProvider;
class ITextProvider;
class Navigator;

// What the season's contest collects, how much the player has, and what the first three places win.
class SeasonalContestDetailsViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(int, EventType, 0) // EventTypeEnum
    QUIET_PROPERTY(QString, ItemName)
    QUIET_PROPERTY(int, ItemCount, 0)
    QUIET_PROPERTY(QString, Reward1)
    QUIET_PROPERTY(QString, Reward2)
    QUIET_PROPERTY(QString, Reward3)
    QUIET_PROPERTY(int, Reward1ItemType, 0)
    QUIET_PROPERTY(int, Reward2ItemType, 0)
    QUIET_PROPERTY(int, Reward3ItemType, 0)
public:
    SeasonalContestDetailsViewModel(ISeasonalContestProvider& contest, IEventsProvider& events,
                                    ITextProvider& texts, Navigator& navigator);

    Q_INVOKABLE void OnTermsAndConditionsPressed();
    Q_INVOKABLE void OnCloseButtonPressed();

private:
    void Show(const Ref<EventItem>& contest);

    ISeasonalContestProvider& _contest;
    ITextProvider& _texts;
    Navigator& _navigator;
};

// What a territory war is about.
class TerritoryWarsLearnMorePopupViewModel final : public ViewModel {
    Q_OBJECT
public:
    explicit TerritoryWarsLearnMorePopupViewModel(Navigator& navigator) : _navigator(navigator) {}
    Q_INVOKABLE void OnCloseButtonPressed();

private:
    Navigator& _navigator;
};

} // namespace Palvo
