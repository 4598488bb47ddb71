#pragma once

#include "core/Owner.h"
#include "engine/views/ViewModel.h"

#include <utility>

namespace Palvo::inline Communication::inline Protobuf {
enum class EventTypeEnum : int32_t;
}

namespace Palvo::inline Api::inline Poco {
struct ContestPrizeItem;
}

namespace Palvo {

class ISeasonalContestProvider;
class Navigator;

// What a prize gives, as text, and its ItemTypeEnum.
std::pair<QString, int> AmountOf(const ContestPrizeItem& prize);

// The prize for one place of a contest.
class ContestPrizeDetailsViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(int, LeaderboardPlacing, 0)
    QUIET_PROPERTY(QString, RewardCount)
    QUIET_PROPERTY(int, ItemType, 0)
    QUIET_PROPERTY(bool, ShouldShowTerms, false)
    QUIET_PROPERTY(bool, IsPerPersonPrize, false)
public:
    ContestPrizeDetailsViewModel(ISeasonalContestProvider& contest, Navigator& navigator)
        : _contest(contest), _navigator(navigator) {}

    void Setup(int placing, EventTypeEnum contest);
    Q_INVOKABLE void OnTermsAndConditionsPressed();
    Q_INVOKABLE void OnCloseButtonPressed();

private:
    ISeasonalContestProvider& _contest;
    Navigator& _navigator;
    Scope _shown;
};

} // namespace Palvo
