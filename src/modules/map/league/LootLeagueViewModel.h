#pragma once

#include "modules/map/league/RankListEntries.h"
#include "ui/OwnedRows.h"

namespace Palvo {

class MappingStateSignal;

// The league of those who have plundered most. It has no season yet: nothing leads here, and its places are
// free.
class LootLeagueViewModel final : public ViewModel {
    Q_OBJECT
    OWNED_ROWS(RankListEntryViewModel, RankList)
public:
    LootLeagueViewModel(RankListViewModelFactory& rows, MappingStateSignal& mappingStateSignal);

    Q_INVOKABLE void OnExitButtonPressed();

private:
    MappingStateSignal& _mappingStateSignal;
};

} // namespace Palvo
