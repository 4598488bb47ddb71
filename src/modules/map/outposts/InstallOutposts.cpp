#include "modules/map/outposts/InstallOutposts.h"

#include "modules/map/outposts/OutpostButtonViewModel.h"
#include "modules/map/outposts/OutpostViewModel.h"
#include "modules/map/outposts/ShareOutpostPopupViewModel.h"
#include "screens/Screen.h"

namespace Palvo {

void InstallOutposts(Container& container) {
    container.BindEach<OutpostButtonViewModel, OutpostDonationPopupViewModel, OutpostNoTokensPopupViewModel,
                       OutpostTypeSelectViewModel>();
    BindScreen<OutpostViewModel>(container, "Outposts", ScreenLook::WithResources);
    BindScreen<ShareOutpostPopupViewModel>(container, "ShareOutpost");
}

} // namespace Palvo
