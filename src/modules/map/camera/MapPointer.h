#pragma once

#include "core/Vector2.h"
#include "engine/render/Camera.h"
#include "engine/scene/Component.h"

#include <optional>

namespace Palvo {

class IInput;
class IMapClickable;
class MapCamera;

// Tells what stands on the map that it was tapped: the IMapClickable that is to be seen under the finger.
class MapPointer final : public Component {
public:
    MapPointer(MapCamera& mapCamera, IInput& input) : _mapCamera(mapCamera), _input(input) {}

    IMapClickable* Find(const Vector2& point) const; // what a tap there hits, or nothing
    // Where the last tap was meant: the view may have moved on below the finger.
    const Ray& Tap() const { return _tap; }

protected:
    void Update() override;

private:
    IMapClickable* Find(const Ray& ray) const;

    MapCamera& _mapCamera;
    IInput& _input;
    std::optional<Ray> _pressed; // where the finger came down
    Ray _tap;
};

} // namespace Palvo
