/*
 * Holds the state of the building view that the info and the upgrade screen share. Its properties
 * are filled from outside, and the view calls back through OnUpgradePressed and
 * OnExitButtonPressed. The OWN_PROPERTY members have setters written by hand, because computed
 * properties or texts hang on them. The private methods carry a press from the checks for certain
 * kinds of building to UpgradeLogic, often across answers that come later.
 */
#pragma once

#include "core/Container.h"
#include "core/DateTime.h"
#include "core/Promise.h"
#include "core/Ref.h"
#include "modules/base/screens/upgrade/CitizenTimerViewModel.h"
#include "modules/base/screens/upgrade/DetailRows.h"
#include "modules/base/screens/upgrade/TaxMeterSubViewModel.h"
#include "modules/base/screens/upgrade/UpgradeRequirementViewModel.h"
#include "modules/base/screens/upgrade/UpgradeStatsViewModel.h"
#include "screens/GuidedViewModel.h"
#include "ui/AlertIconViewModel.h"
#include "ui/OwnedRows.h"

#include <vector>

namespace Palvo::inline Api::inline Poco {
struct PetStatus;
}

namespace Palvo {

class BaseViewStateSignal;
class ErrorNotices;
class IArmyProvider;
class IConstructionService;
class IDialogService;
class ILabResearchService;
class IPetService;
class ITextProvider;
class ITutorialService;
class PromiseTimerRunner;
enum class BaseViewState : int32_t;
struct PlannedUpgrade;
struct UpgradeSignal;

// A building, or a row of walls: what it is now and, in the upgrade mode, what the next level costs and
// brings. The upgrade provider fills it.
class UpgradeViewModel final : public GuidedViewModel {
    Q_OBJECT
    OWN_PROPERTY(bool, IsUpgrading, false) // the upgrade mode
    PROPERTY(bool, IsUpgradingAssortedMultiSelectedWalls, false)
    PROPERTY(int, BuildingCount, 1) // of the row
    OWN_PROPERTY(bool, GreatHallUpgrade, false)
    COMPUTED(bool, ShowNewBuildings)
    OWN_PROPERTY(int, CurrentLevel, 0)
    PROPERTY(QString, CurrentLevelText)
    PROPERTY(QString, NextLevelText)
    COMPUTED(int, LevelToShow) // of the picture
    OWN_PROPERTY(int, BuildingKind, 0)
    PROPERTY(QString, BuildingTypeName)
    PROPERTY(QString, BuildingDescription)
    PROPERTY(QString, BuildingDetailsText)
    COMPUTED(bool, DisplayTaxMeter)
    PROPERTY(double, TimeToBuild, 0) // seconds
    COMPUTED(bool, CanPressUpgradeButton)
    PROPERTY(bool, GHUpgradeRequired, false)
    PROPERTY(int, GHLevelRequired, 0)
    PROPERTY(bool, IsMaxLevel, false)
    PROPERTY(bool, IsAdBoosted, false)
    COMPUTED(double, AdBoostSecondsLeft)
    PROPERTY(Palvo::AlertIconViewModel*, UpgradeButtonAlertIcon) // tutorials point at the button with it
    PROPERTY(Palvo::CitizenTimerViewModel*, CitizenTimerSubViewModel)
    PROPERTY(Palvo::TaxMeterSubViewModel*, TaxMeterSubViewModel)
    OWNED_ROWS(UpgradeStatsViewModel, UpgradeStatsList)
    OWNED_ROWS(DefenseDetailsViewModel, DefenseDetailsList)
    OWNED_ROWS(SentryDetailsViewModel, SentryDetailsList)
    OWNED_ROWS(SpellDefenseDetailsViewModel, SpellDefenseDetailsList)
    OWNED_ROWS(UpgradeRequirementViewModel, UpgradeRequirementsList)
    OWNED_ROWS(UnlockedUpgradeBuildingViewModel, UnlockedUpgradeBuildingsList)
public:
    // Gathers what the view model works with and is copied as a whole into _needs. The copy holds
    // mostly references, so the objects behind them must outlive the view model.
    struct Needs {
        // The member bears the name of its type, so the type is written with its namespace;
        // otherwise the name would change its meaning within the struct.
        Palvo::UpgradeSignal& UpgradeSignal;
        Palvo::BaseViewStateSignal& BaseViewStateSignal;
        ITextProvider& TextProvider;
        Factory<AlertIconViewModel, std::vector<AlertTypeEnum>> AlertIcons;
        Lazy<IConstructionService> ConstructionService;
        ITutorialService& TutorialService;
        IArmyProvider& ArmyProvider;
        IDialogService& DialogService;
        ErrorNotices& Notices;
        ILabResearchService& LabResearchService;
        IPetService& PetService;
        CitizenTimerViewModel& CitizenTimer;
        Palvo::TaxMeterSubViewModel& TaxMeter;
        PromiseTimerRunner& Timers;
    };
    explicit UpgradeViewModel(const Needs& needs);

    // May be null, so test it before use. UpgradeLogic keeps its own Ref for the start, and a
    // later change here doesn't touch an upgrade already on its way.
    Ref<PlannedUpgrade> Upgrade; // what the button starts

    // Empties the figures and the three lists of details; requirements and unlocked buildings
    // stay. Go through UpgradeStatistics::Clear while its answers may be pending, as it first
    // drops those that refer to these rows.
    void ResetStats();
    // Sets one of two conditions: even with true the button stays off while an upgrade is being
    // started.
    void SetCanPressUpgradeButton(bool value);
    // Read only at a press on the button, so no change is announced to the view.
    void SetSpecialDefenseEndAt(DateTime value) {
        _specialDefenseEndAt = value;
    } // of the scorch tower's flame
    void SetAdBoostEndsAt(DateTime value);

    Q_INVOKABLE void OnUpgradePressed();
    Q_INVOKABLE void OnExitButtonPressed();

private:
    void OnBaseViewStateChange(BaseViewState state);
    void RequestText(const std::string& key, const std::vector<std::string>& args, const QString& fallback,
                     void (UpgradeViewModel::*set)(const QString&));
    // Shows the text of the key with its arguments put in, or the fallback, which must already
    // contain them.
    void Refuse(const std::string& key, const std::string& fallback,
                const std::vector<std::string>& args = {});
    void UpgradeUnlessRecruiting();
    void UpgradeUnlessResearching();
    void UpgradeUnlessPetIsAway();
    void OnPetStatus(const Ref<PetStatus>& status);
    void AskToPutOutTheFlame();
    void UpgradeLogic();
    void SetIsStartingUpgradeOfBuilding(bool value);

    Needs _needs;
    // Owns the icon to which the UpgradeButtonAlertIcon property points.
    Owned<AlertIconViewModel> _upgradeButtonAlertIcon;

    BaseViewState _lastState; // where the player came from
    DateTime _specialDefenseEndAt;
    // The end is kept rather than the seconds left, so that each read can be counted from the
    // clock.
    DateTime _adBoostEndsAt;
    bool _canUpgrade = false;
    bool _isStartingUpgradeOfBuilding = false; // until the base has had time to show it
};

} // namespace Palvo
