#include "modules/map/outposts/OutpostEntryViewModel.h"

#include "api/records/map/MapEntity.h"
#include "foundation/PalvoTime.h"

#include <algorithm>

namespace Palvo {

double OutpostEntryViewModel::GetSecondsLeft() const {
    return std::max(0., (GetReadyAtTime() - PalvoTime::UtcNow()).TotalSeconds());
}

void OutpostEntryViewModel::Show(const Ref<MapEntity>& outpost) {
    _outpostId = outpost ? outpost->EntityId : "";
    SetOutpostTierLevel(outpost ? int(outpost->OutpostTierLevel) : 0);
    if (!outpost) return;
    SetReadyAtTime(outpost->BuildingExpiresAt.value_or(PalvoTime::UtcNow()));
    OnPropertyChanged("SecondsLeft");
}

} // namespace Palvo

#include "moc_OutpostEntryViewModel.cpp"
