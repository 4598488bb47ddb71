#include "modules/base/view/PlainBaseScreenViewModel.h"

#include "modules/base/contracts/BaseViewSignals.h"

namespace Palvo {

void PlainBaseScreenViewModel::OnCloseClicked() { _baseViewStateSignal.Fire(BaseViewState::PlayerBaseView); }

} // namespace Palvo
