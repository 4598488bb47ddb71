/*
 * Fills one popup with a list of attacks and adds it to or removes it from the shared layer, whose
 * active views tell whether it is shown.
 */
#include "modules/outside/notifications/BattleResultViewModel.h"

#include "ui/MainCanvases.h"

namespace Palvo {

void BattleResultViewModel::Show(OwnedRows<BattleEntryViewModel>::List entries) {
    BattleRaidEntrys().Set(std::move(entries));
    _layer.AddView(*this);
}

bool BattleResultViewModel::IsShown() const {
    return _layer.GetActiveViews().contains(const_cast<BattleResultViewModel*>(this));
}

void BattleResultViewModel::OnReturnButtonClicked() { _layer.RemoveView(*this); }

} // namespace Palvo

#include "moc_BattleResultViewModel.cpp"
