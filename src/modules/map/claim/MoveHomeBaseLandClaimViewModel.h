#pragma once

#include "modules/map/claim/LandClaimViewModel.h"

namespace Palvo {

class IMoveBaseService;
class IPlayerInventory;

// Chooses where the player's base moves, and names the price.
class MoveHomeBaseLandClaimViewModel final : public ParcelChoiceViewModel {
    Q_OBJECT
    QUIET_PROPERTY(int, ResourceCost, 0) // 0: the move is free
    QUIET_PROPERTY(int, ResourceType, 0)
    QUIET_PROPERTY(bool, CanAfford, false)
public:
    MoveHomeBaseLandClaimViewModel(MappingStateSignal& mappingStateSignal, ILandClaimer& landClaimer,
                                   LandClaimParcelSelectedSignal& selectedSignal, ITextProvider& textProvider,
                                   ILocationService& locationService, IMoveBaseService& moveBaseService,
                                   IPlayerInventory& playerInventory);

    void OnOpened();
    Q_INVOKABLE void OnBuildButtonPressed();

private:
    void AskForCost();

    IMoveBaseService& _moveBaseService;
    IPlayerInventory& _playerInventory;
};

} // namespace Palvo
