#pragma once

#include "foundation/contracts/ITutorialProvider.h"
#include "modules/tutorial/flows/TutorialStage.h"

namespace Palvo {

// A tutorial, and how far its player is. Whoever plays it and whoever asks hold the same one.
class TutorialFlow final : public ITutorialFlow {
public:
    // Throws for a document that is damaged, or in which a player would go round for ever.
    explicit TutorialFlow(const std::string& document);

    std::string Identifier() const override { return _identifier; }
    uint32_t FinalStage() const override { return _finalStage; }
    uint32_t WonBattleStage() const { return _wonBattleStage; } // from here on the first battle is won
    uint32_t LastShownStage() const;                            // before the player is through

    const std::vector<Ref<TutorialStage>>& Stages() const { return _stages; }
    Ref<TutorialStage> Find(uint32_t stage) const; // or none

    // At first the one with the lowest number.
    const Ref<TutorialStage>& Current() const { return _current; }
    bool SetStage(uint32_t stage); // false if there is none
    // Whether the current stage still leads to another one.
    bool IsCurrentBeforeStageId(uint32_t stage) const;

private:
    std::string _identifier;
    uint32_t _finalStage = 0, _wonBattleStage = 0;
    std::vector<Ref<TutorialStage>> _stages;
    Ref<TutorialStage> _current;
};

// The stages that can follow a stage, at once or later, by the triggers that the filter lets pass.
std::vector<uint32_t> StagesAfter(
    const TutorialFlow& flow, const TutorialStage& stage,
    const std::function<bool(const TutorialStage&, const StageTrigger&)>& filter =
        [](const auto&, const auto&) { return true; });

} // namespace Palvo
