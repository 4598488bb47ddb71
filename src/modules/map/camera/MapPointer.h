#pragma once

#include "core/Vector2.h"
#include "engine/scene/Component.h"

#include <optional>

namespace Palvo {

class IInput;
class IMapClickable;
class MapCamera;

// Tells what stands on the map that it was tapped: the nearest IMapClickable under the finger.
class MapPointer final : public Component {
public:
    MapPointer(MapCamera& mapCamera, IInput& input) : _mapCamera(mapCamera), _input(input) {}

    IMapClickable* Find(const Vector2& point) const; // what a tap there hits, or nothing

protected:
    void Update() override;

private:
    MapCamera& _mapCamera;
    IInput& _input;
    std::optional<Vector2> _pressed; // where a tap began, unless it has become something else
};

} // namespace Palvo
