#pragma once

#include "modules/base/battle/hud/ResourceCells.h"

#include <vector>

namespace Palvo::inline Api::inline Poco {
struct Resource;
}

namespace Palvo {

class ITutorialService;

// A store of the player's: what was in it, and what the battle adds.
class GainedResourceBarViewModel final : public ViewModel {
    Q_OBJECT
    PROPERTY(int, ResourceType, int(ItemTypeEnum::Gold))
    OWN_PROPERTY(int, ResourceMax, 0)
    OWN_PROPERTY(int, InitialQuantity, 0)
    OWN_PROPERTY(int, GainedQuantity, 0) // counts to its new value
    COMPUTED(int, QuantityShown)         // no more than fits in
    COMPUTED(bool, IsMaxed)
    COMPUTED(float, PercentFull)
public:
    GainedResourceBarViewModel(ItemTypeEnum resourceType, ICountLerpController& countLerpController);
    void SetInitialValues(const Resource& resource);

private:
    void AnnounceQuantity();

    ICountLerpController& _countLerpController;
    int _wantedGainedQuantity = 0;
    Scope _count;
};

// What the attacked base offers, and to whom it belongs.
class EnemyResourcesSubViewModel final : public ViewModel {
    Q_OBJECT
    OWN_PROPERTY(QString, EnemyUsername, "Unknown")
    PROPERTY(Palvo::ResourceCellsSubViewModel*, Cells)
public:
    EnemyResourcesSubViewModel(ICountLerpController& countLerpController, ITutorialService& tutorialService);
    void Initialize(const QString& enemyUsername, const std::vector<Resource>& resources);
    // So much of it has been taken.
    void Update(ItemTypeEnum resourceType, int alreadyCaptured);

private:
    ITutorialService& _tutorialService;
    Owned<ResourceCellsSubViewModel> _cells;
};

// What the attacker gains.
class PlayerResourcesSubViewModel final : public ViewModel {
    Q_OBJECT
    OWN_PROPERTY(QString, PlayerUsername, "Unknown")
    PROPERTY(Palvo::GainedResourceBarViewModel*, PlayerGold)
    PROPERTY(Palvo::GainedResourceBarViewModel*, PlayerWood)
    PROPERTY(Palvo::GainedResourceBarViewModel*, PlayerStone)
public:
    PlayerResourcesSubViewModel(ICountLerpController& countLerpController, ITutorialService& tutorialService);
    void Initialize(const QString& playerUsername, const std::vector<Resource>& resources);
    void ShowStored(const Resource& resource); // before anything is gained
    void Update(ItemTypeEnum resourceType, int alreadyCaptured);

private:
    GainedResourceBarViewModel* Find(ItemTypeEnum resourceType);

    ITutorialService& _tutorialService;
    Owned<GainedResourceBarViewModel> _gold, _wood, _stone;
};

} // namespace Palvo
