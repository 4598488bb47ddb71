#include "screens/speed_up/PlainRecruitingQueueViewModel.h"

#include "api/records/army/Army.h"
#include "foundation/TimeExtensions.h"
#include "stores/army/IArmyProvider.h"

#include <algorithm>

namespace Palvo {

PlainRecruitingQueueViewModel::PlainRecruitingQueueViewModel(IArmyProvider& armyProvider)
    : _armyProvider(armyProvider) {
    armyProvider.OnRecruitingBarrackUnitsChanged.Subscribe(
        this, &PlainRecruitingQueueViewModel::TryRefreshBarracks);
    TryRefreshBarracks();
}

void PlainRecruitingQueueViewModel::TryRefreshBarracks() {
    _armyProvider.GetRecruitingBarrackUnits().Then(this, [this](const IArmyProvider::BarrackUnits& recruits) {
        _lastWaitTime = DateTime();
        for (const Ref<BarrackUnit>& recruit : recruits)
            _lastWaitTime = std::max(_lastWaitTime, recruit->AvailableAfter);
        SetTroopCount(int(recruits.size()));
        OnPropertyChanged("TotalWaitTimeText");
    });
}

QString PlainRecruitingQueueViewModel::GetTotalWaitTimeText() const {
    return GetTroopCount() ? QString::fromStdString(DateTimeExtensions::ToCountdownText(_lastWaitTime)) : "";
}

} // namespace Palvo

#include "moc_PlainRecruitingQueueViewModel.cpp"
