#pragma once

#include "core/Ref.h"
#include "engine/views/ViewModel.h"

namespace Palvo::inline Api::inline Poco {
struct SeasonalContestRewardInboxItem;
}

namespace Palvo {

class IApplication;
class IPlayerProfile;
class ITextProvider;
class Navigator;

// Money that the player has won in a contest. They ask for it by a letter with the prize's code.
class SeasonalContestRewardCashPrizePopupViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(int, RewardItemType, 0) // ItemTypeEnum
    QUIET_PROPERTY(int, RewardCount, 0)
    QUIET_PROPERTY(int, Placed, 0)
    QUIET_PROPERTY(QString, PrizeCode)
public:
    SeasonalContestRewardCashPrizePopupViewModel(IApplication& application, IPlayerProfile& profile,
                                                 ITextProvider& texts, Navigator& navigator)
        : _application(application), _profile(profile), _texts(texts), _navigator(navigator) {}

    void Show(const Ref<SeasonalContestRewardInboxItem>& prize);
    Q_INVOKABLE void OnSendEmailButtonPressed();
    Q_INVOKABLE void OnCloseButtonPressed();

private:
    IApplication& _application;
    IPlayerProfile& _profile;
    ITextProvider& _texts;
    Navigator& _navigator;
};

} // namespace Palvo
