#pragma once

#include "engine/views/ViewModel.h"

namespace Palvo {

// Tells of an achievement and its stars, perhaps with a button that leads to the reward.
class AchievementViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(QString, Text)
    OWN_PROPERTY(uint, Tier, 1)
    QUIET_PROPERTY(bool, HasCollection, false)
    COMPUTED(bool, IsFirstStarLit)
    COMPUTED(bool, IsSecondStarLit)
    COMPUTED(bool, IsThirdStarLit)
public:
    Event<> OnCollect;
    Q_INVOKABLE void OnCollectButtonPressed();
};

} // namespace Palvo
