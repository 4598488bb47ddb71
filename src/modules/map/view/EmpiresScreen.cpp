#include "modules/map/view/EmpiresScreen.h"

#include "foundation/contracts/IDialogService.h"
#include "protocol/enumerations/Notifications.h"
#include "screens/PlainScreenViewModel.h"
#include "screens/Travel.h"
#include "stores/empire/IEmpireService.h"
#include "stores/inbox/IAlertIconService.h"
#include "ui/MainCanvases.h"
#include "ui/Texts.h"

namespace Palvo {

void EmpiresScreen::Enter(MappingState) {
    _needs.Empires.IsPlayerInEmpire().Then(&_visit, [this](bool isInEmpire) {
        if (isInEmpire) return _needs.Travel.ToCity();
        Tell(AlertTypeEnum::KickedFromEmpire, "PlayerKicked.Popup.Title", "PlayerKicked.Popup.Body",
             "Recently Kicked", "You've been kicked from this empire. Please join another.");
        Tell(AlertTypeEnum::RejectedFromEmpire, "PlayerRejected.Popup.Title", "PlayerRected.Popup.Body",
             "Your Empire request was rejected.",
             "The private Empire you tried to join rejected your request. Please join another Empire!");
        _needs.Browser.SetTitle("EmpiresView");
        _needs.Main.SetActiveViews({&_needs.Browser});
    });
}

void EmpiresScreen::Tell(AlertTypeEnum alert, const std::string& titleKey, const std::string& bodyKey,
                         const std::string& title, const std::string& body) {
    _needs.Alerts.CheckActiveAlertIcons({alert}).Then(&_visit, [=, this](int32_t count) {
        if (count < 1) return;
        GetTextsOr(_needs.Texts, &_visit, {titleKey, bodyKey}, {title, body})
            .Then(&_visit, [this](const std::vector<std::string>& texts) {
                _needs.Dialogs.DisplayAlert(texts[0], texts[1], false, false);
            });
        _needs.Alerts.DismissAlertIcons({alert});
    });
}

} // namespace Palvo
