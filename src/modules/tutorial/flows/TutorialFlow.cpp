/*
 * Reads a tutorial from its JSON document and answers where its stages lead. The constructor fills
 * the stages, starts at the lowest number and lets RefuseCircles reject flows without a way out.
 * That check and IsCurrentBeforeStageId both rest on StagesAfter, which follows the triggers from
 * stage to stage. SetStage moves the current stage, which is never null once construction has
 * succeeded.
 */
#include "modules/tutorial/flows/TutorialFlow.h"

#include "core/Errors.h"
#include "core/Guid.h"
#include "foundation/ReadJson.h"

#include <algorithm>

namespace Palvo {
namespace {

constexpr const char* typeIdentifier = "0a7841a7-f3b7-4be1-b9eb-e25d41c2e5e7";

struct FlowDocument {
    std::string TutorialSerializerTypeAttributeIdentifier;
    std::string Identifier;
    uint32_t FinalStage = 0;
    uint32_t WonBattleStage = 0;
};

// Whether it fires without the player or a module.
bool FiresByItself(const TutorialStage& stage, const StageTrigger& trigger) {
    // Timers and troop counts pass whatever the stage; its own finish passes just for a story
    // without pages and for a permission question.
    if (!std::holds_alternative<WaitForStageFinishedStageTrigger>(trigger)) return true;
    const auto* story = std::get_if<StoryTutorialStage>(&stage.Content());
    return (story && story->PagesToShow.empty()) ||
           std::holds_alternative<AskForPermissionTutorialStage>(stage.Content());
}

// A player must neither be led round without being asked, nor be kept from the end.
void RefuseCircles(const TutorialFlow& flow) {
    for (const Ref<TutorialStage>& stage : flow.Stages()) {
        const std::string name = "Stage " + std::to_string(stage->Number());
        // With timers from 1 to 2 and from 2 to 1, the stages after 1 are 2 and 1, so stage 1 is
        // refused.
        if (std::ranges::count(StagesAfter(flow, *stage, FiresByItself), stage->Number()))
            throw Error(name + " leads back to itself without waiting for anybody");
        const std::vector<uint32_t> later = StagesAfter(flow, *stage);
        // The end is a number that no stage has. A stage without triggers is refused too, since
        // all_of holds for an empty list.
        if (std::ranges::all_of(later, [&](uint32_t number) { return flow.Find(number) != nullptr; }))
            throw Error(name + " never leads to the end");
    }
}

} // namespace

TutorialFlow::TutorialFlow(const std::string& document) {
    const nlohmann::json json = nlohmann::json::parse(document);
    FlowDocument flow;
    Detail::ReadJsonValue(json, flow);
    if (flow.TutorialSerializerTypeAttributeIdentifier != typeIdentifier) throw Error("It is no tutorial");
    if (!TryParseGuid(flow.Identifier, _identifier)) throw Error("It has no identifier");
    _finalStage = flow.FinalStage;
    _wonBattleStage = flow.WonBattleStage;
    for (const nlohmann::json& stage : json.at("_tutorialStages"))
        _stages.push_back(std::make_shared<TutorialStage>(stage));
    if (_stages.empty()) throw Error("It has no stages");
    // Must follow the check for empty stages, as it dereferences the result. Stages listed as 30,
    // 10, 20 start at 10.
    _current = *std::ranges::min_element(_stages, {}, &TutorialStage::Number);
    RefuseCircles(*this);
}

Ref<TutorialStage> TutorialFlow::Find(uint32_t stage) const {
    const auto found = std::ranges::find(_stages, stage, &TutorialStage::Number);
    return found == _stages.end() ? nullptr : *found;
}

uint32_t TutorialFlow::LastShownStage() const {
    const auto leadsToEnd = [this](const StageTrigger& trigger) {
        return std::ranges::count(NextStagesOf(trigger), _finalStage) > 0;
    };
    // Goes by the order of the document, not by number, and takes the first stage with a trigger
    // to the final one.
    for (const Ref<TutorialStage>& stage : _stages)
        if (std::ranges::any_of(stage->EndingTriggers(), leadsToEnd)) return stage->Number();
    return _finalStage;
}

bool TutorialFlow::SetStage(uint32_t stage) {
    const Ref<TutorialStage> next = Find(stage);
    // An unknown number leaves the current stage as it was.
    if (next) _current = next;
    return next != nullptr;
}

bool TutorialFlow::IsCurrentBeforeStageId(uint32_t stage) const {
    // A circle that waits for the player is allowed, so a stage can come after itself; the first
    // test keeps it from counting as before itself.
    return _current->Number() != stage && std::ranges::count(StagesAfter(*this, *_current), stage);
}

std::vector<uint32_t>
StagesAfter(const TutorialFlow& flow, const TutorialStage& stage,
            const std::function<bool(const TutorialStage&, const StageTrigger&)>& filter) {
    std::vector<uint32_t> after;
    const auto addNextOf = [&](const TutorialStage& from) {
        for (const StageTrigger& trigger : from.EndingTriggers())
            if (filter(from, trigger))
                for (const uint32_t next : NextStagesOf(trigger))
                    if (!std::ranges::count(after, next)) after.push_back(next);
    };
    addNextOf(stage);
    // The list grows while it is walked, hence the index instead of iterators; leaving out
    // duplicates makes circles end. If 1 leads to 2 and 3, 2 to 3, and 3 to 9, the result for 1 is
    // 2, 3, 9. A number without a stage stays in the list but is not followed.
    for (size_t i = 0; i < after.size(); ++i)
        if (const Ref<TutorialStage> next = flow.Find(after[i])) addNextOf(*next);
    return after;
}

} // namespace Palvo
