#pragma once

#include "engine/views/ViewModel.h"

namespace Palvo {

class ICountLerpController;
class ITextProvider;
class NotificationPopupMainViewModel;
class PromiseTimerRunner;

// What the player got for a purchase at a merchant's.
class MerchantEventRewardViewModel final : public ViewModel {
    Q_OBJECT
    PROPERTY(QString, Indentifier)
    OWN_PROPERTY(QString, MerchantName)
    QUIET_PROPERTY(QString, CollectRewardText)
    QUIET_PROPERTY(int, RewardCount)
    QUIET_PROPERTY(bool, IsCollecting)
public:
    MerchantEventRewardViewModel(NotificationPopupMainViewModel& layer, ITextProvider& textProvider,
                                 ICountLerpController& countLerpController, PromiseTimerRunner& timers)
        : _layer(layer), _textProvider(textProvider), _countLerpController(countLerpController),
          _timers(timers) {}

    void Show();
    Q_INVOKABLE void OnReturnButtonClicked(); // counts the reward down, then closes

private:
    NotificationPopupMainViewModel& _layer;
    ITextProvider& _textProvider;
    ICountLerpController& _countLerpController;
    PromiseTimerRunner& _timers;
    Scope _text;       // the one of the last merchant
    Scope _collecting; // ends when another reward is shown
};

} // namespace Palvo
