#include "screens/PlainScreenViewModel.h"

#include "screens/Navigator.h"

namespace Palvo {

void PlainScreenViewModel::OnCloseClicked() { _navigator.Back(); }

} // namespace Palvo
