#include "modules/plain/PlainModule.h"

#include "foundation/contracts/GameState.h"
#include "screens/Travel.h"
#include "screens/main/MainScreens.h"

namespace Palvo {

void PlainModuleViewModel::OnBackClicked() { _travel.ToMap(); }

void PlainModule::SetToInit() {
    _viewModel.SetTitle(_title);
    _mainUIViewModel.SetActiveViews({&_viewModel});
}

void PlainModule::SetToNone() { _mainUIViewModel.RemoveAllViews(); }

} // namespace Palvo

#include "moc_PlainModule.cpp"
