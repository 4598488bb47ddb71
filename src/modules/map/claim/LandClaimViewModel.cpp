#include "modules/map/claim/LandClaimViewModel.h"

#include "foundation/contracts/ITutorialService.h"
#include "modules/map/MappingState.h"
#include "modules/map/claim/ILandClaimer.h"
#include "modules/map/claim/LandClaimParcel.h"
#include "modules/map/location/ILocationService.h"
#include "stores/base/IPlayerBaseInfoProvider.h"
#include "ui/Texts.h"

namespace Palvo {

ParcelChoiceViewModel::ParcelChoiceViewModel(MappingStateSignal& mappingStateSignal,
                                             ILandClaimer& landClaimer,
                                             LandClaimParcelSelectedSignal& selectedSignal,
                                             ITextProvider& textProvider, ILocationService& locationService)
    : _mappingStateSignal(mappingStateSignal), _landClaimer(landClaimer), _textProvider(textProvider) {
    selectedSignal.Subscribe(this,
                             [this](const LandClaimParcel* parcel) { OnLandClaimParcelSelected(parcel); });
    locationService.OnLocationChanged.Subscribe(this, [this] {
        if (GetHasOpenedLandClaimParcelMap()) SetCanSeeClaimableLand(_landClaimer.HasClaimableLand());
    });
}

void ParcelChoiceViewModel::OnOpened() {
    SetHasOpenedLandClaimParcelMap(false);
    SetCanSeeClaimableLand(true);
    SetIsBuilding(false);
}

void ParcelChoiceViewModel::OnLandClaimParcelMapOpened() {
    SetHasOpenedLandClaimParcelMap(true);
    SetCanSeeClaimableLand(_landClaimer.HasClaimableLand());
}

void ParcelChoiceViewModel::OnLandClaimParcelSelected(const LandClaimParcel* parcel) {
    SetSelectedLand(parcel && parcel->IsUsable);
    if (!parcel) return;
    const bool isHotspot = parcel->SpawnType == ParcelSpawningTypeEnum::DoubleRare;
    GetTextOr(_textProvider, this,
              std::string(isHotspot ? "LandClaim.DoubleRareParcel" : "LandClaim.ValidParcel"),
              isHotspot ? "Tap <color=#69B31F>BUILD</color> to claim land in a <color=#0266C4>DOUBLE RARE "
                          "HOTSPOT</color>"
                        : "Tap <color=#69B31F>BUILD</color> to claim land here")
        .Then(this,
              [this](const std::string& text) { SetParcelSpawnTypeText(QString::fromStdString(text)); });
}

void ParcelChoiceViewModel::OnCancelButtonPressed() {
    _landClaimer.CloseParcelMap();
    SetHasOpenedLandClaimParcelMap(false);
    _mappingStateSignal.Fire(MappingState::Default);
}

LandClaimViewModel::LandClaimViewModel(MappingStateSignal& mappingStateSignal, ILandClaimer& landClaimer,
                                       LandClaimParcelSelectedSignal& selectedSignal,
                                       ITextProvider& textProvider, ILocationService& locationService,
                                       IPlayerBaseInfoProvider& playerBaseInfoProvider,
                                       ITutorialService& tutorialService)
    : ParcelChoiceViewModel(mappingStateSignal, landClaimer, selectedSignal, textProvider, locationService),
      _playerBaseInfoProvider(playerBaseInfoProvider), _tutorialService(tutorialService) {}

void LandClaimViewModel::SetIsSummoningCardDealer(const bool& isSummoning) {
    if (isSummoning) SetIsSummoningOutlawTrader(false);
    _valueIsSummoningCardDealer = isSummoning;
    OnPropertyChanged("IsSummoningCardDealer");
}

void LandClaimViewModel::SetIsSummoningOutlawTrader(const bool& isSummoning) {
    if (isSummoning) SetIsSummoningCardDealer(false);
    _valueIsSummoningOutlawTrader = isSummoning;
    OnPropertyChanged("IsSummoningOutlawTrader");
}

// Without a base there is nothing else to do on the map.
void LandClaimViewModel::OnOpened() {
    ParcelChoiceViewModel::OnOpened();
    SetShouldShowCancelButton(!_tutorialService.IsInTutorial());
    _playerBaseInfoProvider.HasBase().Then(this, [this](bool hasBase) {
        if (!hasBase) SetShouldShowCancelButton(false);
        SetIsForOutpost(hasBase && !GetIsSummoningCardDealer() && !GetIsSummoningOutlawTrader());
    });
}

void LandClaimViewModel::OnBuildButtonPressed() {
    if (!_landClaimer.MayBuild()) return;
    SetIsBuilding(true);
    if (GetIsSummoningCardDealer()) {
        SetIsSummoningCardDealer(false);
        return _landClaimer.SummonCardDealer();
    }
    if (GetIsSummoningOutlawTrader()) {
        SetIsSummoningOutlawTrader(false);
        return _landClaimer.SummonOutlawTrader();
    }
    _landClaimer.CreateBuilding();
}

void LandClaimViewModel::OnCancelButtonPressed() {
    SetIsSummoningCardDealer(false);
    SetIsSummoningOutlawTrader(false);
    ParcelChoiceViewModel::OnCancelButtonPressed();
}

} // namespace Palvo

#include "moc_LandClaimViewModel.cpp"
