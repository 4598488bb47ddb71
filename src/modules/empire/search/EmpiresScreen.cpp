#include "modules/empire/search/EmpiresScreen.h"

#include "modules/empire/members/EmpirePlayerKickedService.h"
#include "modules/empire/search/EmpireViewModel.h"
#include "screens/Travel.h"
#include "stores/UnderWay.h"
#include "stores/empire/IEmpireService.h"
#include "ui/MainCanvases.h"

namespace Palvo {

void EmpiresScreen::Enter(std::string_view previous) {
    // Perhaps the player has founded one after all.
    CommandNews::Instance().DoneAfterAll.Subscribe(&_visit, [this] {
        _needs.Empires.IsPlayerInEmpire().Then(&_visit, [this](bool isInEmpire) {
            if (isInEmpire) _needs.Travel.ToCity();
        });
    });
    if (previous == "EmpireFlagSelection") return _needs.Main.SetActiveViews({&_needs.Browser});
    _needs.Empires.IsPlayerInEmpire().Then(&_visit, [this](bool isInEmpire) {
        if (isInEmpire) return _needs.Travel.ToCity();
        _needs.Kicked.TellAll();
        _needs.Browser.OnJoinTabPressed();
        _needs.Browser.GetEmpireRecommendations();
        _needs.Main.SetActiveViews({&_needs.Browser});
    });
}

} // namespace Palvo
