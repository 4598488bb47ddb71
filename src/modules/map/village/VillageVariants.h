#pragma once

#include "core/Container.h"
#include "engine/views/ViewModel.h"

namespace Palvo {

class IEmpireService;
class IGreatHallProvider;
class MappingStateSignal;

// What the popup of a village offers, by who holds the village and who looks at it.
class VillageVariantViewModel : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(bool, IsActive, false)
public:
    explicit VillageVariantViewModel(MappingStateSignal& signal) : _signal(signal) {}
    Q_INVOKABLE void OnFindEmpireButtonPressed();
    Q_INVOKABLE void OnViewObjectivesButtonPressed();

private:
    MappingStateSignal& _signal;
};

// A free one, and a player without an empire.
class UnclaimedVillageMapViewModel final : public VillageVariantViewModel {
    Q_OBJECT
    QUIET_PROPERTY(bool, IsRequiredGreatHallLevel, false)
public:
    using VillageVariantViewModel::VillageVariantViewModel;
};

// A free one, and a member of an empire.
class NeutralVillageMapViewModel final : public VillageVariantViewModel {
    Q_OBJECT
    QUIET_PROPERTY(bool, IsGreatHallLevel4, false)
public:
    using VillageVariantViewModel::VillageVariantViewModel;
    bool IsPendingEmpireJoinRequest = false;
};

// One that another empire holds, or that the player cannot capture.
class EnemyVillageMapViewModel final : public VillageVariantViewModel {
    Q_OBJECT
    QUIET_PROPERTY(bool, ShowFindEmpireButton, false)
    QUIET_PROPERTY(bool, ShowDonateButton, false)
    QUIET_PROPERTY(bool, ShowViewObjectivesButton, false)
public:
    using VillageVariantViewModel::VillageVariantViewModel;
    void Setup(bool hasLevel, bool isPlayerInEmpire, bool isPending);
    bool IsPendingEmpireJoinRequest = false;
};

// One of the player's own empire.
class OwnedVillageMapViewModel final : public VillageVariantViewModel {
    Q_OBJECT
public:
    using VillageVariantViewModel::VillageVariantViewModel;
};

} // namespace Palvo
