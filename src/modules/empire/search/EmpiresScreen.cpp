#include "modules/empire/search/EmpiresScreen.h"

#include "engine/views/Writing.h"
#include "modules/empire/members/EmpirePlayerKickedService.h"
#include "modules/empire/search/EmpireViewModel.h"
#include "screens/Travel.h"
#include "stores/empire/IEmpireService.h"
#include "ui/MainCanvases.h"

namespace Palvo {

void EmpiresScreen::Enter(std::string_view previous) {
    // Perhaps the player has founded one after all, or is let in by one that they have asked.
    _needs.Empires.OnPlayerEmpireIdChanged.Subscribe(&_visit, [this](const std::string& empireId) {
        if (!empireId.empty() && !IsPlayerWriting()) _needs.Travel.ToCity();
    });
    if (previous == "EmpireFlagSelection") return _needs.Main.SetActiveViews({&_needs.Browser});
    const Promise<bool> isInEmpire = _needs.Empires.IsPlayerInEmpire();
    if (isInEmpire.IsResolved() && isInEmpire.Value()) return _needs.Travel.ToCity();
    _needs.Browser.OnJoinTabPressed();
    _needs.Browser.GetEmpireRecommendations();
    _needs.Main.SetActiveViews({&_needs.Browser});
    // While the server is silent, whoever has just asked to join may have been let in.
    isInEmpire.Then(&_visit, [this](bool isInEmpire) {
        if (!isInEmpire) return _needs.Kicked.TellAll();
        if (!IsPlayerWriting()) _needs.Travel.ToCity();
    });
}

} // namespace Palvo
