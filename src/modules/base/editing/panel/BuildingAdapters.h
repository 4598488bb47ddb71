#pragma once

#include "ui/adapters/AdapterSet.h"

namespace Palvo {

class ITextProvider;

// How views write what they know of a building.
class BuildingAdapters final : public AdapterSet {
public:
    explicit BuildingAdapters(ITextProvider& texts);
};

} // namespace Palvo
