#pragma once

#include "engine/views/ViewModel.h"

namespace Palvo {

class ILandClaimer;
class ILocationService;
class IPlayerBaseInfoProvider;
class ITextProvider;
class ITutorialService;
struct LandClaimParcel;
struct LandClaimParcelSelectedSignal;
class MappingStateSignal;

// Lets the player choose a parcel, and tells what can be done there.
class ParcelChoiceViewModel : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(bool, HasOpenedLandClaimParcelMap, false)
    QUIET_PROPERTY(bool, CanSeeClaimableLand, true)
    QUIET_PROPERTY(bool, SelectedLand, false) // it is free
    QUIET_PROPERTY(bool, IsBuilding, false)   // the server has yet to answer
    QUIET_PROPERTY(bool, IsForOutpost, false) // the rest gains nothing by a hotspot
    QUIET_PROPERTY(QString, ParcelSpawnTypeText)
public:
    void OnOpened();
    virtual void OnLandClaimParcelMapOpened();
    Q_INVOKABLE virtual void OnCancelButtonPressed();

protected:
    ParcelChoiceViewModel(MappingStateSignal& mappingStateSignal, ILandClaimer& landClaimer,
                          LandClaimParcelSelectedSignal& selectedSignal, ITextProvider& textProvider,
                          ILocationService& locationService);

    virtual void OnLandClaimParcelSelected(const LandClaimParcel* parcel);

    MappingStateSignal& _mappingStateSignal;
    ILandClaimer& _landClaimer;

private:
    ITextProvider& _textProvider;
};

// Claims a parcel for the first base or for an outpost, or has a trader come there who was called by a card.
class LandClaimViewModel final : public ParcelChoiceViewModel {
    Q_OBJECT
    OWN_PROPERTY(bool, IsSummoningCardDealer, false) // at most one of the two
    OWN_PROPERTY(bool, IsSummoningOutlawTrader, false)
    QUIET_PROPERTY(bool, ShouldShowCancelButton, true)
public:
    LandClaimViewModel(MappingStateSignal& mappingStateSignal, ILandClaimer& landClaimer,
                       LandClaimParcelSelectedSignal& selectedSignal, ITextProvider& textProvider,
                       ILocationService& locationService, IPlayerBaseInfoProvider& playerBaseInfoProvider,
                       ITutorialService& tutorialService);

    void OnOpened();
    Q_INVOKABLE void OnBuildButtonPressed();
    void OnCancelButtonPressed() override;

private:
    IPlayerBaseInfoProvider& _playerBaseInfoProvider;
    ITutorialService& _tutorialService;
};

} // namespace Palvo
