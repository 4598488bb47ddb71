#pragma once

#include <string>
#include <vector>

namespace Palvo {

// A picture of the content.
struct Sprite {
    std::string Name;
    std::string Source; // the address by which a view shows it

    bool operator==(const Sprite&) const = default;
};

// Pictures that were drawn together. A sheet is found by the beginning of its name.
struct SpriteSheet {
    Sprite WholeSpriteSheet;
    std::vector<Sprite> SpriteSheetMembers;
};

} // namespace Palvo
