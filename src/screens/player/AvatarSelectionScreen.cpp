#include "screens/player/AvatarSelectionScreen.h"

#include "protocol/enumerations/Notifications.h"
#include "screens/Navigator.h"
#include "screens/player/AvatarPlatformController.h"
#include "screens/player/AvatarSelectionViewModel.h"
#include "stores/inbox/IAlertIconService.h"
#include "ui/MainCanvases.h"

namespace Palvo {

Promise<> AvatarChoice::Begin() {
    const Promise<> decided;
    _avatars.ContinueEvent.Subscribe(&_visit, [decided] { decided.Resolve(); });
    _avatars.Open();
    _platforms.Enable();
    _main.SetActiveViews({&_avatars});
    return decided;
}

void AvatarChoice::End() {
    _visit.Renew();
    _platforms.Disable();
    _main.RemoveView(_avatars);
}

void AvatarSelectionScreen::Enter(std::string_view) {
    _choice.Begin().Then(&_visit, [this] { _navigator.Back(); });
    _alerts.DismissAlertIcons({AlertTypeEnum::NewAvatarSkins});
}

void AvatarSelectionScreen::Exit(std::string_view) {
    _visit.Renew();
    _choice.End();
}

} // namespace Palvo
