#include "modules/map/village/VillageVariants.h"

#include "modules/map/MappingState.h"

namespace Palvo {

void VillageVariantViewModel::OnFindEmpireButtonPressed() { _signal.Fire(MappingState::EmpiresView); }

void VillageVariantViewModel::OnViewObjectivesButtonPressed() { _signal.Fire(MappingState::Objectives); }

void EnemyVillageMapViewModel::Setup(bool hasLevel, bool isPlayerInEmpire, bool isPending) {
    IsPendingEmpireJoinRequest = isPending;
    SetShowFindEmpireButton(hasLevel && !isPlayerInEmpire);
    SetShowDonateButton(hasLevel && isPlayerInEmpire);
    SetShowViewObjectivesButton(!hasLevel);
}

} // namespace Palvo

#include "moc_VillageVariants.cpp"
