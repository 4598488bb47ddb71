#include "modules/map/league/LootLeagueViewModel.h"

#include "modules/map/MappingState.h"

namespace Palvo {

LootLeagueViewModel::LootLeagueViewModel(RankListViewModelFactory& rows,
                                         MappingStateSignal& mappingStateSignal)
    : _mappingStateSignal(mappingStateSignal) {
    using enum RankListEntryType;
    OwnedRows<RankListEntryViewModel>::List places;
    for (const RankListEntryType type : {Gold, Silver, Bronze, Default, Default, Default, Default})
        places.push_back(rows.Create(type));
    places[3]->SetIsPlayer(true);
    RankList().Set(std::move(places));
}

void LootLeagueViewModel::OnExitButtonPressed() { _mappingStateSignal.Fire(MappingState::Default); }

} // namespace Palvo

#include "moc_LootLeagueViewModel.cpp"
