#pragma once

#include "core/DateTime.h"
#include "engine/views/ViewModel.h"
#include "screens/army/IBarracksHandler.h"

namespace Palvo {

class IArmyProvider;

// Tells how many troops are in training and how long that takes, until the barracks show their queue here.
class PlainRecruitingQueueViewModel final : public ViewModel,
                                            public IBarracksRecruitingQueue,
                                            public IBarracksHandler {
    Q_OBJECT
    QUIET_PROPERTY(int, TroopCount, 0)
    COMPUTED(QString, TotalWaitTimeText)
public:
    explicit PlainRecruitingQueueViewModel(IArmyProvider& armyProvider);

    ViewModel& RecruitingQueue() override { return *this; }
    void TryRefreshBarracks() override;
    void RecruitTroop(const TroopUnit&) override {}
    void RemoveTroop(const Ref<BarrackUnit>&) override {}
    void RemoveTroop(TroopTypeEnum) override {}
    void EquipSpell(SpellTypeEnum) override {}
    void UnequipSpell(SpellTypeEnum) override {}
    void RecruitFormation(const std::vector<TroopUnit>&) override {}

private:
    IArmyProvider& _armyProvider;
    DateTime _lastWaitTime;
};

} // namespace Palvo
