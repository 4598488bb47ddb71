#pragma once

#include "core/Enumeration.h"
#include "core/Signal.h"

namespace Palvo::inline Communication::inline Protobuf {
enum class SpellTypeEnum : int32_t;
} // namespace Palvo::inline Communication::inline Protobuf

namespace Palvo {

// Where the barracks' exit leads. Whoever opens them tells it first.
ENUMERATION(BarracksExitIntent, BaseviewDefault = 0, MappingMatchmakingScreen = 1,
            StrongholdWarAttackScreen = 2)
struct BarracksExitIntentSignal : Signal<BarracksExitIntent> {};

// What the screens of the stronghold war show when they are entered.
ENUMERATION(StrongholdWarEntryIntent, None = 0, AttackResults = 1, PostLootCrate = 2, AttackPopup = 3,
            BattleReplays = 4)
struct StrongholdWarEntryIntentSignal : Signal<StrongholdWarEntryIntent> {};

// Which spell its page shows. The page itself is opened afterwards.
struct SpellInfoViewModelSetupSignal : Signal<SpellTypeEnum> {};

} // namespace Palvo
