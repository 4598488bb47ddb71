#pragma once

#include "core/Promise.h"

#include <memory>

namespace Palvo {

struct MapVisualizerConfiguration;

// How the map looks now.
class IMapConfigurationProvider {
public:
    virtual ~IMapConfigurationProvider() = default;
    virtual Promise<std::shared_ptr<const MapVisualizerConfiguration>> Configuration() = 0;
};

} // namespace Palvo
