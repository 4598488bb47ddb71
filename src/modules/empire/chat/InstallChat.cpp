#include "modules/empire/chat/InstallChat.h"

#include "modules/empire/chat/EmpireChatCommandService.h"
#include "modules/empire/chat/EmpireChatPopupViewModel.h"
#include "modules/empire/chat/EmpireDetailsChatViewModel.h"
#include "screens/Screen.h"

namespace Palvo {

void InstallChat(Container& container) {
    // It learns from the first answer about the player whose chat it shows.
    container.BindSelf<EmpireDetailsChatViewModel>().Eager();
    container.Bind<IInitializable>().To<EmpireChatCommandService>();
    BindScreen<EmpireChatPopupViewModel>(container, "Chat");
}

} // namespace Palvo
