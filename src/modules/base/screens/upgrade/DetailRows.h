#pragma once

#include "engine/views/ViewModel.h"

#include <cstdint>

namespace Palvo {

struct UnlockedUpgradeBuilding;

// The rows that only some kinds of buildings have.

class DefenseDetailsViewModel final : public ViewModel {
    Q_OBJECT
    OWN_PROPERTY(int, Range, 0)
    COMPUTED(QString, TileRange)
    PROPERTY(QString, DamageType)
};

class SentryDetailsViewModel final : public ViewModel {
    Q_OBJECT
    PROPERTY(int, SentryCount, 0)
    PROPERTY(QString, SentryCountString)
    OWN_PROPERTY(int, Range, 0)
    COMPUTED(QString, RangeString)
};

// Whether the scorch tower cannot be frozen by a spell.
class SpellDefenseDetailsViewModel final : public ViewModel {
    Q_OBJECT
    PROPERTY(bool, DoesDefend, false)
    PROPERTY(QString, SpellTypeText)
    PROPERTY(int, SpellType, 0)
};

// Something that the next level of the great hall brings.
class UnlockedUpgradeBuildingViewModel final : public ViewModel {
    Q_OBJECT
    PROPERTY(int, BuildingKind, 0)
    PROPERTY(int, BuildingLevel, 1)
    PROPERTY(bool, IsNewBuilding, false)
    PROPERTY(bool, IsBuildingUpgrade, false)
    PROPERTY(bool, IsBuildingCapacityIncrease, false)
    PROPERTY(QString, AdditionalBuildingsText)
public:
    explicit UnlockedUpgradeBuildingViewModel(const UnlockedUpgradeBuilding& unlocked);
};

} // namespace Palvo
