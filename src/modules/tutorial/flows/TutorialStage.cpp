/*
 * Builds a stage from its JSON object and tells how it can end. The constructor reads the common
 * part, replaces state names by numbers and then lets ReadTyped choose the class of the content by
 * its identifier; triggers are read in the same way. EndingTriggers brings the differing fields of
 * the classes into one list, and NextStagesOf gives the stage numbers of a trigger, so that flows
 * can be followed without knowing the kinds.
 */
#include "modules/tutorial/flows/TutorialStage.h"

#include "foundation/ReadJson.h"
#include "modules/tutorial/flows/ModuleStates.h"

namespace Palvo {
namespace {

// Reads an object as the class that it names.
template <class... Classes> void ReadTyped(const nlohmann::json& value, std::variant<Classes...>& object) {
    const auto identifier = value.at("TutorialSerializerTypeAttributeIdentifier").get<std::string>();
    // The fold tries the classes in order and stops at the first match. emplace comes before
    // reading, so fields start from the defaults of that class, and the comma makes the branch
    // true whatever the reader returns.
    const bool isKnown = ((identifier == Classes::TypeIdentifier &&
                           (Detail::ReadJsonValue(value, object.template emplace<Classes>()), true)) ||
                          ...);
    if (!isKnown) throw Error("There is no class " + identifier);
}

// A state of the module may be given by its name.
void NumberState(nlohmann::json& document, const char* member, GameState module) {
    const auto state = document.find(member);
    // An absent member or one given as a number stays as it is.
    if (state == document.end() || !state->is_string()) return;
    const EnumerationTable* states = StatesOf(module);
    const EnumerationTable::Member* known = states ? states->Find(state->get<std::string>()) : nullptr;
    // Also thrown for a module without a table, since no name can be looked up there.
    if (!known) throw Error(state->dump() + " is no state of " + ToString(module));
    *state = known->Value;
}

} // namespace

void from_json(const nlohmann::json& value, StageTrigger& trigger) { ReadTyped(value, trigger); }

TutorialStage::TutorialStage(const nlohmann::json& document) {
    // Must come first: the module read here decides which table the state names belong to.
    Detail::ReadJsonValue(document, _common);
    // A copy, because the names are overwritten and the caller's document is const.
    nlohmann::json numbered = document;
    for (const char* member : {"NextLocalGameState", "ExpectedNextLocalState"})
        NumberState(numbered, member, _common.MainGameState);
    ReadTyped(numbered, _kind);
}

std::vector<StageTrigger> TutorialStage::EndingTriggers() const {
    const auto finished = [](uint32_t next) { return WaitForStageFinishedStageTrigger{next}; };
    return std::visit(
        [&]<class Stage>(const Stage& stage) {
            std::vector<StageTrigger> triggers;
            // The requires tests pick fields by their names, so a new kind of stage takes part by
            // using the same names. A story that goes on to 5 and has a timer to 8 gives its
            // finish first, then the timer.
            if constexpr (requires { stage._defaultNextStage; })
                triggers.push_back(finished(stage._defaultNextStage));
            if constexpr (requires { stage._extraEndingTriggers; })
                triggers.insert(triggers.end(), stage._extraEndingTriggers.begin(),
                                stage._extraEndingTriggers.end());
            if constexpr (requires { stage._stageOnAccept; }) {
                triggers.push_back(finished(stage._stageOnAccept));
                // For a permission question the field is a plain number, so the optional is always
                // filled, even with 0. The dialogs may leave it out and then have just the trigger
                // for accepting.
                if (const std::optional<uint32_t> decline = stage._stageOnDecline)
                    triggers.push_back(finished(*decline));
            }
            if constexpr (requires { stage.EndingTriggers; }) triggers = stage.EndingTriggers;
            return triggers;
        },
        _kind);
}

uint32_t TutorialStage::ExpectedNextLocalState() const {
    const auto* change = std::get_if<ChangeStateTutorialStage>(&_kind);
    // 0 stands for the kinds that ask for no state.
    return change ? change->ExpectedNextLocalState : 0;
}

std::string TutorialStage::UserWarningDialog() const {
    const auto* change = std::get_if<ChangeStateTutorialStage>(&_kind);
    return change ? change->UserWarningDialog : "";
}

std::vector<uint32_t> NextStagesOf(const StageTrigger& trigger) {
    // Both outcomes are listed, since the count is not known here; the one for true comes first.
    if (const auto* counted = std::get_if<HasTenTroopsStageTrigger>(&trigger))
        return {counted->_isTrueNextStage, counted->_isFalseNextStage};
    if (const auto* timed = std::get_if<WaitForTimeStageTrigger>(&trigger)) return {timed->NextStage};
    // The one alternative left. A further trigger type needs a branch above, or get throws
    // std::bad_variant_access.
    return {std::get<WaitForStageFinishedStageTrigger>(trigger).NextStage};
}

} // namespace Palvo
