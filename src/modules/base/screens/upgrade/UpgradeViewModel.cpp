/*
 * Keeps what the building view shows and decides whether a press on the upgrade button may start
 * the upgrade. Setters store a value, ask for the texts that depend on it and announce the
 * computed properties that read it. A press enters at OnUpgradePressed, which refuses it or runs
 * the check for that kind of building, and goes on to UpgradeLogic, where a builder is sought and
 * the signals are fired. The checks that wait for an answer note the place of the press with Here
 * and drop the answer if the player has left it.
 */
#include "modules/base/screens/upgrade/UpgradeViewModel.h"

#include "api/records/army/Army.h"
#include "api/records/base/Pets.h"
#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "foundation/PalvoTime.h"
#include "foundation/TimeExtensions.h"
#include "foundation/contracts/IDialogService.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/contracts/IConstructionService.h"
#include "modules/base/data/upgrades/PlannedUpgrade.h"
#include "protocol/enumerations/Buildings.h"
#include "stores/army/IArmyProvider.h"
#include "stores/base/ILabResearchService.h"
#include "stores/base/IPetService.h"
#include "ui/ErrorNotices.h"
#include "ui/Texts.h"
#include "ui/TutorialArrow.h"

namespace Palvo {

// The base class is built before _needs, so it takes its service from the parameter. The alert
// icon is owned here and its property gets a bare pointer; the citizen timer and the tax meter
// belong to the caller.
UpgradeViewModel::UpgradeViewModel(const Needs& needs)
    : GuidedViewModel(needs.TutorialService), _needs(needs),
      _upgradeButtonAlertIcon(MakeTutorialArrow(needs.AlertIcons)),
      _lastState(BaseViewState::PlayerBaseView) {
    SetUpgradeButtonAlertIcon(_upgradeButtonAlertIcon.get());
    SetCitizenTimerSubViewModel(&needs.CitizenTimer);
    SetTaxMeterSubViewModel(&needs.TaxMeter);
    needs.BaseViewStateSignal.Subscribe(this, &UpgradeViewModel::OnBaseViewStateChange);
}

void UpgradeViewModel::OnBaseViewStateChange(BaseViewState state) {
    if (state == BaseViewState::BuildMenu || state == BaseViewState::EditingBase) _lastState = state;
}

void UpgradeViewModel::ResetStats() {
    UpgradeStatsList().Clear();
    DefenseDetailsList().Clear();
    SentryDetailsList().Clear();
    SpellDefenseDetailsList().Clear();
}

// What the player reads

void UpgradeViewModel::RequestText(const std::string& key, const std::vector<std::string>& args,
                                   const QString& fallback, void (UpgradeViewModel::*set)(const QString&)) {
    // The Catch stands before the last Then, so that the setter runs in either case, with the text
    // or with the fallback.
    _needs.TextProvider.GetText(TextWithArgs(key, args))
        .Then(this, [](const std::string& text) { return QString::fromStdString(text); })
        .Catch(this, [fallback](const std::exception&) { return fallback; })
        .Then(this, [this, set](const QString& text) { (this->*set)(text); });
}

// ShowNewBuildings and LevelToShow are computed from the mode, so they are announced with it;
// otherwise the view would keep their old values.
void UpgradeViewModel::SetIsUpgrading(const bool& value) {
    _valueIsUpgrading = value;
    for (const char* name : {"IsUpgrading", "ShowNewBuildings", "LevelToShow"}) OnPropertyChanged(name);
}

void UpgradeViewModel::SetGreatHallUpgrade(const bool& value) {
    _valueGreatHallUpgrade = value;
    for (const char* name : {"GreatHallUpgrade", "ShowNewBuildings"}) OnPropertyChanged(name);
}

bool UpgradeViewModel::GetShowNewBuildings() const { return GetIsUpgrading() && GetGreatHallUpgrade(); }

// Level 4 asks for the text of 4 and for the upgrade text of 5, and each has a fallback with the
// same number.
void UpgradeViewModel::SetCurrentLevel(const int& value) {
    _valueCurrentLevel = value;
    const std::string next = std::to_string(value + 1);
    RequestText("UpgradeView.Info.CurrentLevelText", {std::to_string(value)}, QString("LVL %1").arg(value),
                &UpgradeViewModel::SetCurrentLevelText);
    RequestText("UpgradeView.Upgrade.NextLevelText", {next},
                QString("UPGRADE TO <color=#F4BD27>LEVEL %1</color>").arg(value + 1),
                &UpgradeViewModel::SetNextLevelText);
    for (const char* name : {"CurrentLevel", "LevelToShow"}) OnPropertyChanged(name);
}

// At level 4 the upgrade mode shows the picture of 5 and the info mode that of 4. Level 0 gives 1
// in both modes.
int UpgradeViewModel::GetLevelToShow() const {
    return GetIsUpgrading() ? GetCurrentLevel() + 1 : std::max(1, GetCurrentLevel());
}

void UpgradeViewModel::SetBuildingKind(const int& value) {
    _valueBuildingKind = value;
    const std::string kind = ToString(ParcelBuildingTypeEnum(value));
    // The details text takes the name as its argument, so it is asked for once the name has come.
    _needs.TextProvider.GetText(kind)
        .Then(this,
              [this](const std::string& name) {
                  SetBuildingTypeName(QString::fromStdString(name));
                  RequestText("BuildingDetails", {name}, QString::fromStdString(name + " Details"),
                              &UpgradeViewModel::SetBuildingDetailsText);
              })
        .Catch(this, [](const std::exception&) {}); // it keeps the old one
    _needs.TextProvider.GetText(kind + ".Description")
        .Then(this, [this](const std::string& text) { SetBuildingDescription(QString::fromStdString(text)); })
        .Catch(this, [](const std::exception&) {});
    for (const char* name : {"BuildingKind", "DisplayTaxMeter"}) OnPropertyChanged(name);
}

bool UpgradeViewModel::GetDisplayTaxMeter() const {
    return GetBuildingKind() == int(ParcelBuildingTypeEnum::CenterTower);
}

void UpgradeViewModel::SetAdBoostEndsAt(DateTime value) {
    _adBoostEndsAt = value;
    OnPropertyChanged("AdBoostSecondsLeft");
}

// Counted from the clock at each read: an end 90 seconds ahead gives 90, and one that has passed
// gives a negative number. A change is announced only when the end is set, not as time goes by.
double UpgradeViewModel::GetAdBoostSecondsLeft() const {
    return (_adBoostEndsAt - PalvoTime::UtcNow()).TotalSeconds();
}

// The upgrade

void UpgradeViewModel::SetCanPressUpgradeButton(bool value) {
    _canUpgrade = value;
    OnPropertyChanged("CanPressUpgradeButton");
}

void UpgradeViewModel::SetIsStartingUpgradeOfBuilding(bool value) {
    _isStartingUpgradeOfBuilding = value;
    OnPropertyChanged("CanPressUpgradeButton");
}

// The two flags are kept apart so that the end of a start can't enable a button that
// SetCanPressUpgradeButton has turned off.
bool UpgradeViewModel::GetCanPressUpgradeButton() const {
    return _canUpgrade && !_isStartingUpgradeOfBuilding;
}

void UpgradeViewModel::Refuse(const std::string& key, const std::string& fallback,
                              const std::vector<std::string>& args) {
    _needs.Notices.Show(TextWithArgs(key, args), fallback);
}

// A refusal gives the first reason that fits: work under way, then the great hall, then resources
// for whatever is left. Upgrade may be null, so it is tested before use. With a required level of
// 5 the fallback names level 5.
void UpgradeViewModel::OnUpgradePressed() {
    if (!GetCanPressUpgradeButton()) {
        if (Upgrade && Upgrade->IsUnderWay())
            return Refuse("UpgradeUnderWay", "The builders are still at work here!");
        const std::string level = std::to_string(GetGHLevelRequired());
        return GetGHUpgradeRequired() ? Refuse("MustUpgradeGreatHall",
                                               "Upgrade your Great Hall to level " + level + "!", {level})
                                      : Refuse("UnableToUpgradeBuilding", "Not enough resources to upgrade!");
    }
    switch (ParcelBuildingTypeEnum(GetBuildingKind())) {
    case ParcelBuildingTypeEnum::Barrack:
        return UpgradeUnlessRecruiting();
    case ParcelBuildingTypeEnum::Lab:
        return UpgradeUnlessResearching();
    case ParcelBuildingTypeEnum::Lair:
        return UpgradeUnlessPetIsAway();
    case ParcelBuildingTypeEnum::Bonfire:
        // Only a flame with more than two minutes left is worth a question. With 90 seconds left
        // the upgrade goes on as for other buildings.
        if (_specialDefenseEndAt - PalvoTime::UtcNow() > TimeSpan::FromMinutes(2))
            return AskToPutOutTheFlame();
        [[fallthrough]];
    default:
        return UpgradeLogic();
    }
}

// Here is taken at the press, not when the answer comes, so that IsLeft speaks of the place where
// the player asked.
void UpgradeViewModel::UpgradeUnlessRecruiting() {
    _needs.ArmyProvider.GetRecruitingBarrackUnits().Then(
        this, [this, here = _needs.BaseViewStateSignal.Here()](const IArmyProvider::BarrackUnits& recruits) {
            if (here.IsLeft()) return;
            if (recruits.empty()) return UpgradeLogic();
            Refuse("CannotUpgradeBarracksDuringRecruitment",
                   "Cannot upgrade barracks while recruiting troops!");
        });
}

void UpgradeViewModel::UpgradeUnlessResearching() {
    _needs.LabResearchService.GetActiveResearch().Then(this, [this, here = _needs.BaseViewStateSignal.Here()](
                                                                 const Ref<ResearchStat>& research) {
        if (here.IsLeft()) return;
        // Research whose end has been reached doesn't block the upgrade, even if the service still
        // returns it.
        if (!research || research->AvailableAt <= PalvoTime::UtcNow()) return UpgradeLogic();
        Refuse(
            "Charmory.Error.UpgradeWhileResearchInProgress",
            "Research in progress! You must wait for the Charmorist to finish researching before upgrading "
            "the Charmory.");
    });
}

// Finds the equipped pet and then its status. A failure of either request becomes a null status,
// which OnPetStatus treats as a pet not yet summoned.
void UpgradeViewModel::UpgradeUnlessPetIsAway() {
    _needs.PetService.GetEquippedPet()
        .Then(this, [this](PetTypeEnum pet) { return _needs.PetService.GetPetStatus(pet); })
        .Catch(this, [](const std::exception&) { return Ref<PetStatus>(); })
        .Then(this, [this, here = _needs.BaseViewStateSignal.Here()](const Ref<PetStatus>& status) {
            if (!here.IsLeft()) OnPetStatus(status);
        });
}

// The order of the tests decides the outcome. Once ActiveAt is reached the upgrade goes on,
// whatever the mission fields say. Before that, a running mission or a pending reward counts as
// away, and the rest as resting: ActiveAt in 30 minutes, with a mission that ended 5 minutes ago
// and no reward pending, gives the resting message.
void UpgradeViewModel::OnPetStatus(const Ref<PetStatus>& status) {
    const DateTime now = PalvoTime::UtcNow();
    if (!status)
        return Refuse("Pet.Error.UpgradeLairWithoutUnlockingPet",
                      "Cannot Upgrade Lair until Pet has been summoned!");
    if (status->ActiveAt <= now) return UpgradeLogic();
    if (status->FetchCompletesAt > now || status->IsFetchRewardPending)
        return Refuse("Pet.Error.UpgradeLairWhileAway", "Cannot Upgrade Lair while Pet is on a Mission!");
    Refuse("Pet.Error.UpgradeLairWhileResting", "Cannot Upgrade Lair while Pet is Resting!");
}

void UpgradeViewModel::AskToPutOutTheFlame() {
    // Keys and fallbacks pair up by position, and the dialog takes the texts by the same
    // positions, so both lists must keep one order and one length.
    GetTextsOr(
        _needs.TextProvider, this,
        {"ScorchTower.UpgradePopup.Title", "ScorchTower.UpgradePopup.Description", "Confirm", "Cancel"},
        {"Flame Active!",
         "Starting the upgrade now will put out the flame so the builder can work safely. Continue with "
         "upgrade?",
         "CONFIRM", "CANCEL"})
        .Then(this,
              [this](const std::vector<std::string>& texts) {
                  return _needs.DialogService.DisplayAlert(texts[0], texts[1], texts[2], texts[3], false);
              })
        .Then(this, [this, here = _needs.BaseViewStateSignal.Here()](bool isAccepted) {
            if (isAccepted && !here.IsLeft()) UpgradeLogic();
        });
}

// The flag goes up before the search for a builder and keeps the button off while the popup is
// open. It comes down after the wait if the upgrade starts, or at once if the popup ends without a
// free builder.
void UpgradeViewModel::UpgradeLogic() {
    if (_isStartingUpgradeOfBuilding) return; // pressed again while a question was open
    SetIsStartingUpgradeOfBuilding(true);
    const auto kind = ParcelBuildingTypeEnum(GetBuildingKind());
    // The upgrade and the place are captured now, so that a change of Upgrade while the popup is
    // open can't alter what is started. The upgrade is fired before the move back to the base.
    const auto start = [this, upgrade = Upgrade, here = _needs.BaseViewStateSignal.Here()] {
        _needs.Timers.Wait(this, 2).Then(this, [this] { SetIsStartingUpgradeOfBuilding(false); });
        _needs.UpgradeSignal.Fire(upgrade);
        _needs.BaseViewStateSignal.FireFrom(here, BaseViewState::PlayerBaseView);
    };
    if (_needs.ConstructionService->CanConstruct(kind)) return start();
    // A failed popup counts as canceled. Only CompletedBuildingWithRunes leads on to the start,
    // without a second look at CanConstruct.
    _needs.ConstructionService->NotEnoughBuildersPopup(kind, false)
        .Catch(this, [](const std::exception&) { return NotEnoughBuildersPopupResult::Canceled; })
        .Then(this, [this, start](NotEnoughBuildersPopupResult result) {
            if (result == NotEnoughBuildersPopupResult::CompletedBuildingWithRunes) return start();
            SetIsStartingUpgradeOfBuilding(false);
        });
}

// While the player is being guided the exit does nothing, so the guided steps can't be left this
// way.
void UpgradeViewModel::OnExitButtonPressed() {
    if (!GetIsGuided()) _needs.BaseViewStateSignal.Fire(_lastState);
}

} // namespace Palvo

#include "moc_UpgradeViewModel.cpp"
