#include "screens/social/InstallSocial.h"

#include "screens/Screen.h"
#include "screens/inbox/InboxViewModel.h"
#include "screens/shop/RuneOffer.h"
#include "screens/social/FriendsListPopupViewModel.h"
#include "screens/social/FriendsViewModel.h"
#include "screens/social/LeaderboardViewModel.h"

namespace Palvo {

void InstallSocial(Container& container) {
    container.BindEach<RuneOffer, FriendsListEntryViewModel::Needs, FriendsViewModel,
                       SearchPlayerListEntryViewModel::Needs, InboxEntryViewModel::Needs, InboxViewModel>();
    container.BindSelf<LeaderboardPlaceViewModel::Needs>();
    BindScreen<LeaderboardViewModel>(container, "Leaderboards");
    BindScreen<FriendsListPopupViewModel>(container, "FriendsListPopup");
}

} // namespace Palvo
