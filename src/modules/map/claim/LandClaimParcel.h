#pragma once

#include "core/Signal.h"
#include "core/Vector2.h"
#include "protocol/enumerations/Buildings.h"

namespace Palvo {

// A parcel as the parcel map shows it. It names its tile instead of holding it: tiles leave with the player.
struct LandClaimParcel {
    Vector2 Tile; // column and row
    int32_t Cell = 0;
    Vector2 Position; // of its middle, in the scene
    bool IsUsable = false;
    ParcelSpawningTypeEnum SpawnType{};

    bool operator==(const LandClaimParcel&) const = default;
    bool IsSamePlace(const LandClaimParcel& other) const { return Tile == other.Tile && Cell == other.Cell; }
};

struct LandClaimParcelSelectedSignal : Signal<const LandClaimParcel*> {}; // null: none is selected

} // namespace Palvo
