/*
 * Explains the stronghold war in a popup with one button for the player's next step. Setup asks
 * whether the player is in an empire and, if not, compares the great hall's level with the one an
 * empire requires. The result is kept as a call to action, by which Show picks the texts and
 * OnButtonPressed the destination.
 */
#include "modules/map/events/StrongholdWarLearnMorePopupViewModel.h"

#include "modules/map/MappingState.h"
#include "screens/Travel.h"
#include "stores/base/IGreatHallProvider.h"
#include "stores/empire/IEmpireService.h"
#include "ui/Texts.h"

namespace Palvo {
namespace {

const std::string AboutWar =
    "Your Empire will be matched with another Empire. Both participating Empires will have a limited amount "
    "of "
    "time to destroy as many strongholds as possible. The Empire that destroys the largest percentage of "
    "strongholds during the event, or destroys all strongholds the fastest, will win a grand prize!";
// AboutWar has to stand above this, as these objects are initialized in the order of their
// definition.
const std::string Invitation = "Join an Empire to participate! " + AboutWar;

} // namespace

StrongholdWarLearnMorePopupViewModel::StrongholdWarLearnMorePopupViewModel(const Needs& needs)
    : _needs(needs), _texts{AboutWar,   "GO TO EMPIRE",      Invitation, "REACH GREAT HALL 4",
                            Invitation, "SEARCH FOR EMPIRES"} {
    std::vector<std::string> keys;
    // The keys follow the order of the CallToAction values, body before button, just as the
    // built-in texts do, because Show finds its pair by position.
    for (const char* situation : {"InAnEmpire", "NotYetGH4", "GH4NotInEmpire"})
        for (const char* part : {".Body", ".Button"})
            keys.push_back(std::string("Events.StrongholdWar.LearnMore.") + situation + part);
    GetTextsOr(needs.Texts, this, keys, _texts).Then(this, [this](const std::vector<std::string>& texts) {
        _texts = texts;
        // Setup may already have shown the built-in texts, so the current choice is shown again.
        Show();
    });
}

void StrongholdWarLearnMorePopupViewModel::Setup() {
    // Answers still due to an earlier Setup belong to the old scope and must not change the new
    // choice.
    _choice.Renew();
    _needs.Empires.IsPlayerInEmpire().Then(&_choice, [this](bool isInEmpire) {
        _callToAction = CallToAction::IsInEmpire;
        if (isInEmpire) return Show();
        _needs.Empires.GetEmpireGhLevelRequired().Then(&_choice, [this](uint32_t required) {
            _needs.GreatHall.GetGreatHallLevel().Then(&_choice, [this, required](uint32_t level) {
                // Reaching the level is enough: if 4 is required, 3 leads to the objectives and 4
                // to the search for empires.
                _callToAction = level < required ? CallToAction::IsNotYetRequiredGHLevel
                                                 : CallToAction::IsRequiredGHLevelButNotInEmpire;
                Show();
            });
        });
    });
}

void StrongholdWarLearnMorePopupViewModel::Show() {
    // The third call has the value 2, so its body is at index 4 and its button at 5.
    SetBodyText(QString::fromStdString(_texts[2 * size_t(_callToAction)]));
    SetButtonText(QString::fromStdString(_texts[2 * size_t(_callToAction) + 1]));
}

void StrongholdWarLearnMorePopupViewModel::OnButtonPressed() {
    switch (_callToAction) {
    case CallToAction::IsInEmpire:
        return _needs.Travel.ToCity();
    case CallToAction::IsNotYetRequiredGHLevel:
        return _needs.Signal.Fire(MappingState::Objectives);
    case CallToAction::IsRequiredGHLevelButNotInEmpire:
        return _needs.Signal.Fire(MappingState::EmpiresView);
    }
}

void StrongholdWarLearnMorePopupViewModel::OnExitButtonPressed() { _needs.Signal.Fire(MappingState::Events); }

} // namespace Palvo

#include "moc_StrongholdWarLearnMorePopupViewModel.cpp"
