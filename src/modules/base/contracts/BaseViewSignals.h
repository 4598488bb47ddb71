#pragma once

#include "core/GridPosition.h"
#include "core/Ref.h"
#include "core/StateSignal.h"
#include "core/Vector2.h"
#include "modules/base/contracts/BaseViewState.h"

#include <cstdint>

namespace Palvo::inline Communication::inline Protobuf {
enum class ItemTypeEnum : int32_t;
enum class ParcelBuildingTypeEnum : int32_t;
enum class TroopTypeEnum : int32_t;
} // namespace Palvo::inline Communication::inline Protobuf

namespace Palvo::inline Api::inline Poco {
struct ParcelBuilding;
struct ResearchStat;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {
struct PlannedUpgrade;
}

namespace Palvo::Grid {
struct Node;
}

// The messages inside the base view. Its container holds one instance of each.
namespace Palvo {

// Asks for another screen of the base view.
class BaseViewStateSignal : public StateSignal<BaseViewState> {};

// What the pointer does on the cells of the ground.
struct OnBaseNodeClicked : Signal<Vector2> {}; // with the cell
struct OnHoverOverNodeSignal : Signal<const Grid::Node&> {};
struct OnBaseNodePointerDownSignal : Signal<GridPosition> {};
struct OnBaseNodePointerUpSignal : Signal<GridPosition> {};
struct OnClickedOutsideOfGridSignal : Signal<> {};

// Buildings.
struct UpdateBuildMenuEntrySignal : Signal<ParcelBuildingTypeEnum> {}; // one was placed, or given up
struct UpgradeSignal : Signal<const Ref<PlannedUpgrade>&> {};          // the player starts it
struct RecalculateWallsSignal : Signal<GridPosition> {};               // a wall changed here
struct OnBuildingDamagedSignal : Signal<TroopTypeEnum, GridPosition> {};
struct FunctionButtonUpdatedSignal : Signal<ParcelBuildingTypeEnum> {};
struct SecondaryFunctionButtonUpdatedSignal : Signal<ParcelBuildingTypeEnum> {};

// Bubbles over buildings.
struct OnCitizenClaimedStart : Signal<> {};
struct ToggleResourceBubbleSignal : Signal<bool> {}; // shows or hides them
struct HideResourceCollectionBubbleSignal : Signal<const Ref<ParcelBuilding>&> {};

// Entries that the player chose.
struct CharmEntrySelectedSignal : Signal<const Ref<ResearchStat>&> {};
struct OnBattleItemTypeSelectedSignal : Signal<ItemTypeEnum> {};

struct BattleEnterSignal : Signal<> {};

} // namespace Palvo
