#pragma once

namespace Palvo {

// A component whose object the player can tap on the map, anywhere on its models.
class IMapClickable {
public:
    virtual ~IMapClickable() = default;
    virtual void OnClicked() = 0;
};

} // namespace Palvo
