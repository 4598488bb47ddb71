#pragma once

#include "core/Promise.h"
#include "core/Ref.h"

#include <cstdint>
#include <string>

namespace Palvo {

// Whoever's great hall has this level is through with any tutorial.
constexpr uint32_t GreatHallPastTutorials = 2;

class ITutorialFlow {
public:
    virtual ~ITutorialFlow() = default;
    virtual std::string Identifier() const = 0;
    virtual uint32_t FinalStage() const = 0; // the checkpoint of a player who has finished it
};

class ITutorialProvider {
public:
    virtual ~ITutorialProvider() = default;
    virtual Promise<Ref<ITutorialFlow>> GetTutorialFlow(const std::string& identifier) = 0;
};

} // namespace Palvo
