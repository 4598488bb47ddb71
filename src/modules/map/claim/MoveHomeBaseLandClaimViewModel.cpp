#include "modules/map/claim/MoveHomeBaseLandClaimViewModel.h"

#include "api/records/inventory/Resource.h"
#include "core/Log.h"
#include "modules/map/MappingState.h"
#include "modules/map/claim/ILandClaimer.h"
#include "modules/map/claim/LandClaimParcel.h"
#include "stores/CommandNews.h"
#include "stores/base/IMoveBaseService.h"
#include "stores/inventory/IPlayerInventory.h"

namespace Palvo {

MoveHomeBaseLandClaimViewModel::MoveHomeBaseLandClaimViewModel(
    MappingStateSignal& mappingStateSignal, ILandClaimer& landClaimer,
    LandClaimParcelSelectedSignal& selectedSignal, ITextProvider& textProvider,
    ILocationService& locationService, IMoveBaseService& moveBaseService, IPlayerInventory& playerInventory)
    : ParcelChoiceViewModel(mappingStateSignal, landClaimer, selectedSignal, textProvider, locationService),
      _moveBaseService(moveBaseService), _playerInventory(playerInventory) {
    // It may have been a move, which makes the next one dearer.
    CommandNews::Instance().DoneAfterAll.Subscribe(this, [this] {
        if (_mappingStateSignal.CurrentState() == MappingState::MoveBaseLandClaim) AskForCost();
    });
}

void MoveHomeBaseLandClaimViewModel::OnOpened() {
    ParcelChoiceViewModel::OnOpened();
    SetCanAfford(false); // until the price is known
    AskForCost();
}

void MoveHomeBaseLandClaimViewModel::AskForCost() {
    _moveBaseService.GetCost()
        .Then(this,
              [this](const std::optional<Resource>& cost) {
                  const bool isFree =
                      !cost || cost->ResourceValue == 0 || cost->ResourceType == ResourceItemTypeEnum::None;
                  SetResourceCost(isFree ? 0 : cost->ResourceValue);
                  SetResourceType(int(isFree ? ResourceItemTypeEnum::Rune : cost->ResourceType));
                  if (isFree) return SetCanAfford(true);
                  _playerInventory.GetResourceItem(cost->ResourceType)
                      .Then(this, [this](const Resource& owned) {
                          SetCanAfford(owned.ResourceValue >= GetResourceCost());
                      });
              })
        .Catch(this, [](const std::exception& error) {
            Log::Exception(error, "MoveHomeBaseLandClaimViewModel.OnLandClaimParcelMapOpened Failed!");
        });
}

void MoveHomeBaseLandClaimViewModel::OnBuildButtonPressed() {
    if (!GetCanAfford() || !_landClaimer.MayBuild()) return;
    SetIsBuilding(true);
    _landClaimer.MoveBase().Catch(this, [this](const std::exception&) {
        OnOpened();
        _landClaimer.OpenParcelMap(false).Then(this, [this] { OnLandClaimParcelMapOpened(); });
    });
}

} // namespace Palvo

#include "moc_MoveHomeBaseLandClaimViewModel.cpp"
