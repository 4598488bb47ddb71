#pragma once

#include "Faults.h"
#include "Router.h"
#include "world/World.h"

namespace LocalServer {

// Answers every request that the world has no rules for yet with an empty success. Its row goes when a route
// of its own comes.
void AddPlainAnswers(Router& router, Faults& faults, World& world);

} // namespace LocalServer
