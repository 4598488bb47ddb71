/*
 * Supplies plain implementations of the tutorial contracts, for code that needs them but no
 * tutorial. The service reports that none is running and refuses to start one, while the provider
 * answers an identifier with a flow that carries it. The resource provider stands apart: it keeps
 * the last gold, wood and stone values that the three signals delivered, and hands them out on
 * request.
 */
#pragma once

#include "api/records/inventory/Resource.h"
#include "core/Errors.h"
#include "core/Owner.h"
#include "foundation/contracts/ITutorialProvider.h"
#include "foundation/contracts/ITutorialResourceProvider.h"
#include "foundation/contracts/ITutorialService.h"
#include "foundation/contracts/ITutorialStage.h"
#include "stores/inventory/InventorySignals.h"

namespace Palvo {

// A game without tutorials: nobody is in one, and every player has finished theirs.

class NoTutorialService final : public ITutorialService {
public:
    bool IsInTutorial() override { return false; }
    // Null, so a caller has to check before using the stage.
    Ref<ITutorialStage> CurrentStage() override { return nullptr; }
    Promise<> StartTutorial(const std::string& tutorialFlowId, uint32_t) override {
        // Rejects instead of resolving, so that nobody goes on as if a tutorial had begun.
        return Promise<>::Rejected(Error("There is no tutorial " + tutorialFlowId));
    }
    uint32_t WantedSubState() override { return 0; }
};

class FinishedTutorialFlow final : public ITutorialFlow {
public:
    explicit FinishedTutorialFlow(std::string identifier) : _identifier(std::move(identifier)) {}
    std::string Identifier() const override { return _identifier; }
    uint32_t FinalStage() const override { return 94; }

private:
    std::string _identifier;
};

class FinishedTutorialProvider final : public ITutorialProvider {
public:
    Promise<Ref<ITutorialFlow>> GetTutorialFlow(const std::string& identifier) override {
        return Promise<Ref<ITutorialFlow>>::Resolved(std::make_shared<FinishedTutorialFlow>(identifier));
    }
};

// Shows what the player has.
class PlainResourceProvider final : public ITutorialResourceProvider, private Owner {
public:
    PlainResourceProvider(GoldValueSignal& gold, WoodValueSignal& wood, StoneValueSignal& stone) {
        // The handlers write through this, so the object must stay where it is while they are
        // subscribed. Until a signal first calls its handler, the amount stays 0.
        gold.Subscribe(this, [this](const Resource& resource) { _gold = resource.ResourceValue; });
        wood.Subscribe(this, [this](const Resource& resource) { _wood = resource.ResourceValue; });
        stone.Subscribe(this, [this](const Resource& resource) { _stone = resource.ResourceValue; });
    }
    int32_t Gold() override { return _gold; }
    int32_t Wood() override { return _wood; }
    int32_t Stone() override { return _stone; }

private:
    int32_t _gold = 0;
    int32_t _wood = 0;
    int32_t _stone = 0;
};

} // namespace Palvo
