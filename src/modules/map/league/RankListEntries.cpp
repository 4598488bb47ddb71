#include "modules/map/league/RankListEntries.h"

namespace Palvo {

Owned<RankListEntryViewModel> RankListViewModelFactoryHandler::Create(RankListEntryType entryType) {
    switch (entryType) {
    case RankListEntryType::Gold:
        return _needs.Gold.Create();
    case RankListEntryType::Silver:
        return _needs.Silver.Create();
    case RankListEntryType::Bronze:
        return _needs.Bronze.Create();
    default:
        return _needs.Default.Create();
    }
}

} // namespace Palvo

#include "moc_RankListEntries.cpp"
