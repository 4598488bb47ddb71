#pragma once

#include "modules/map/entities/tests/EntitiesWorld.h"

#include <gtest/gtest.h>

namespace Palvo {

struct EntitiesFixture : testing::Test, EntitiesWorld {};

} // namespace Palvo
