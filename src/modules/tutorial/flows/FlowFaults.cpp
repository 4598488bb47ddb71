/*
 * Lists what a flow refers to but cannot find. FaultsOf goes through the stages and checks their
 * numbers, the stages that their triggers name, their module and its states. It then sends the
 * content of each through MediaCheck, which descends field by field and looks up pictures and
 * sounds in the two bundles. Nothing here throws for a fault; each becomes one sentence that
 * begins with the stage's number.
 */
#include "modules/tutorial/flows/FlowFaults.h"

#include "bundles/Bundle.h"
#include "core/Fields.h"
#include "modules/tutorial/flows/ModuleStates.h"
#include "modules/tutorial/flows/TutorialFlow.h"

namespace Palvo {
namespace {

// Walks through a stage to all that it shows and plays.
struct MediaCheck {
    const Bundle& Tutorial;
    const Bundle& Sounds;
    std::vector<std::string> Missing;

    void operator()(const TutorialImage& image) {
        const std::string& name = image.ImageName;
        // Pictures of other bundles go unchecked, as do colours such as #ffffff; the test for an
        // empty name must come before name[0].
        if (image.AssetBundleToUse == AssetBundleType::Tutorial && !name.empty() && name[0] != '#' &&
            !Tutorial.Find(AssetType::Sprite, name))
            Missing.push_back("the picture " + name);
    }
    void operator()(const TutorialSound& sound) {
        // Whatever is not marked Sounds is looked up in the tutorial bundle.
        const Bundle& bundle = sound.AssetBundleToUse == AssetBundleType::Sounds ? Sounds : Tutorial;
        if (!sound.SoundName.empty() && !bundle.Find(AssetType::Sound, sound.SoundName))
            Missing.push_back("the sound " + sound.SoundName);
    }
    template <class T> void operator()(const std::optional<T>& value) {
        if (value) (*this)(*value);
    }
    template <class T> void operator()(const std::vector<T>& values) {
        for (const T& value : values) (*this)(value);
    }
    // Takes what no overload above fits: structs are opened field by field, while numbers, enums
    // and strings are no aggregates and end the descent.
    template <class T> void operator()(const T& value) {
        if constexpr (std::is_aggregate_v<T>)
            ForEachField(value, [this](std::string_view, const auto& field) { (*this)(field); });
    }
};

} // namespace

std::vector<std::string> FaultsOf(const TutorialFlow& flow, const Bundle& tutorial, const Bundle& sounds) {
    std::vector<std::string> faults;
    for (const Ref<TutorialStage>& stage : flow.Stages()) {
        const auto add = [&](const std::string& missing) {
            faults.push_back("Stage " + std::to_string(stage->Number()) + " lacks " + missing);
        };
        // Find returns the first stage of a number, so of two stages numbered 4 the second gets
        // the fault.
        if (flow.Find(stage->Number()) != stage) add("a number of its own");
        for (const StageTrigger& trigger : stage->EndingTriggers())
            for (const uint32_t next : NextStagesOf(trigger))
                if (next != flow.FinalStage() && !flow.Find(next))
                    add("the stage " + std::to_string(next) + " that follows");
        const EnumerationTable* states = StatesOf(stage->MainGameState());
        if (!states) add("a module");
        if (const auto* change = std::get_if<ChangeStateTutorialStage>(&stage->Content()); change && states)
            for (const uint32_t state : {change->NextLocalGameState, change->ExpectedNextLocalState})
                if (!states->Find(int32_t(state))) add("the state " + std::to_string(state));
        MediaCheck media{tutorial, sounds, {}};
        // visit calls this very object, not a copy, so the names gather in media.Missing.
        std::visit(media, stage->Content());
        for (const std::string& missing : media.Missing) add(missing);
    }
    return faults;
}

} // namespace Palvo
