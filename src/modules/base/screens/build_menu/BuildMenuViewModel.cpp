/*
 * Fills the build menu with one entry for each kind of building and shows those of the chosen tab
 * in order. SetupPossibleEntries makes and owns the entries; ShowEntries hands plain pointers to a
 * sorted selection of them to the visible list. The screen calls UpdateTab on opening, and
 * SelectTab moves between tabs and keeps the alerts in step. One table describes the tabs and is
 * shared with the build button, which gathers the alerts of them all.
 */
#include "modules/base/screens/build_menu/BuildMenuViewModel.h"

#include "api/records/base/ParcelBase.h"
#include "api/records/base/ParcelBuilding.h"
#include "core/Log.h"
#include "foundation/AttributionEvents.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "protocol/enumerations/Notifications.h"
#include "stores/base/IBaseProvider.h"
#include "stores/base/IBuildingTypeProvider.h"
#include "stores/base/IGreatHallProvider.h"
#include "stores/inbox/IAlertIconService.h"

#include <algorithm>
#include <tuple>

namespace Palvo {
namespace {

struct TabKind {
    ParcelBuildingListEntryEnum Entries;
    std::vector<AlertTypeEnum> Alerts;
    const char* TutorialEvent; // counted when a tutorial leads here; may be none
};

// Indexed by BuildMenuTab, as are the alert icons and the tutorial's marks, so the rows must keep
// the order of that enum.
const std::array<TabKind, 3>& TabKinds() {
    using Alert = AlertTypeEnum;
    static const std::array<TabKind, 3> kinds{
        {{ParcelBuildingListEntryEnum::Defense,
          {Alert::WallUnlocked, Alert::TurretUnlocked, Alert::MortarUnlocked, Alert::BarrelRocketUnlocked,
           Alert::SentryPostUnlocked},
          "BuildMenuDefenseTabInTutorial"},
         {ParcelBuildingListEntryEnum::Resource,
          {Alert::TreasuryUnlocked, Alert::LumberYardUnlocked, Alert::StoneStorageUnlocked},
          nullptr},
         {ParcelBuildingListEntryEnum::Base,
          {Alert::HouseUnlocked, Alert::BarracksUnlocked, Alert::UniversityUnlocked,
           Alert::TrainingGroundUnlocked},
          "BuildMenuBaseTabInTutorial"}}};
    return kinds;
}

} // namespace

BuildMenuViewModel::BuildMenuViewModel(BaseViewStateSignal& baseViewStateSignal,
                                       IBuildingTypeProvider& buildingTypeProvider,
                                       IGreatHallProvider& greatHallProvider,
                                       IAlertIconService& alertIconService, EntryFactory entryFactory,
                                       IBaseProvider& baseProvider,
                                       Factory<AlertIconViewModel, std::vector<AlertTypeEnum>> alertIcons,
                                       ITutorialService& tutorialService)
    : GuidedViewModel(tutorialService), _baseViewStateSignal(baseViewStateSignal),
      _buildingTypeProvider(buildingTypeProvider), _greatHallProvider(greatHallProvider),
      _alertIconService(alertIconService), _entryFactory(std::move(entryFactory)),
      _baseProvider(baseProvider) {
    QList<ViewModel*> shown;
    for (size_t i = 0; i < _alertIcons.size(); ++i) {
        _alertIcons[i] = alertIcons.Create(TabKinds()[i].Alerts);
        shown.append(_alertIcons[i].get());
    }
    TabAlertIcons().Set(shown);
}

// Makes the entries anew for the player's own base. With no base loaded, or somebody else's, it is
// done at once and the entries stay as they are.
Promise<> BuildMenuViewModel::SetupPossibleEntries() {
    const Ref<IBase> base = _baseProvider.LoadedBase();
    Promise<> done;
    if (!base || !base->IsPlayers) {
        done.ReportProgress(1);
        done.Resolve();
        return done;
    }
    const Promise<uint32_t> level = _greatHallProvider.GetGreatHallLevel();
    level.Progress(this, [done](float progress) { done.ReportProgress(progress); });
    // Progress is brought to 1 whether or not the level could be got. A failure still reaches the
    // caller through the promise, and the old entries are kept.
    done.Follow(
        level.Finally(this, [done] { done.ReportProgress(1); }).Then(this, [this, base](uint32_t hall) {
            Entries entries;
            for (const Ref<ParcelBuildingTypeEntry>& type : _buildingTypeProvider.BuildingTypes()) {
                // The great hall stands from the start.
                if (type->BuildingListEntry == ParcelBuildingListEntryEnum::None ||
                    type->ParcelBuildingType == ParcelBuildingTypeEnum::CenterTower)
                    continue;
                const auto count = std::count_if(
                    base->ParcelBuildings.begin(), base->ParcelBuildings.end(), [&](const auto& one) {
                        return one.second->ParcelBuildingType == type->ParcelBuildingType;
                    });
                // A kind with no limit at this level of the hall gets 0, so its entry starts out
                // locked.
                const uint32_t* limit = type->MaxBuildingCount.Find(hall);
                entries.push_back(_entryFactory.Create(type, int(count), limit ? int(*limit) : 0));
            }
            // The visible list points into the old entries, so it is emptied before they are
            // destroyed by the next line.
            ListEntries().Set({});
            _possibleEntries = std::move(entries);
        }));
    return done;
}

// Gives null for a kind without an entry, such as the great hall. The pointer holds until the
// entries are made anew.
BuildListEntryViewModel* BuildMenuViewModel::Find(ParcelBuildingTypeEnum type) const {
    for (const auto& entry : _possibleEntries)
        if (entry->BuildingType().ParcelBuildingType == type) return entry.get();
    return nullptr;
}

void BuildMenuViewModel::SelectTab(BuildMenuTab tab) {
    // Takes the other tabs' alerts off the list first, so that just those of the open tab are
    // dismissed on activation.
    for (size_t i = 0; i < TabKinds().size(); ++i)
        if (i != size_t(tab)) _alertIconService.RemoveFromDismissOnActivation(TabKinds()[i].Alerts);
    const TabKind& kind = TabKinds()[size_t(tab)];
    _alertIconService.AddToDismissOnActivation(kind.Alerts);
    if (TabAlertIcon(tab).GetIsActive()) _alertIconService.DismissAlertIcons(kind.Alerts);

    // Has to be compared before the index is overwritten.
    const bool isNew = GetActiveTabIndex() != int(tab);
    SetActiveTabIndex(int(tab));
    // An arrow points at a tab only while that is closed, so both the tab left and the one opened
    // need an update.
    for (const BuildMenuTab one : {BuildMenuTab::Defense, BuildMenuTab::Resource, BuildMenuTab::Base})
        UpdateAlertIcon(one);
    // Choosing the open tab again does not sort it anew, so the rows keep their places under the
    // player's finger.
    if (isNew || ListEntries().Count() == 0) ShowEntries();
    if (kind.TutorialEvent && GetIsGuided()) AttributionEvents::Log(kind.TutorialEvent);
}

// Sorts even if the tab has not changed, as locks and prices may have since the last visit.
void BuildMenuViewModel::UpdateTab() {
    SelectTab(BuildMenuTab(GetActiveTabIndex()));
    ShowEntries();
}

void BuildMenuViewModel::ShowEntries() {
    std::vector<BuildListEntryViewModel*> entries;
    for (const auto& entry : _possibleEntries)
        if (entry->EntryType() == TabKinds()[size_t(GetActiveTabIndex())].Entries)
            entries.push_back(entry.get());
    // False sorts before true: unlocked entries come first, among them those that can be bought,
    // then the cheaper ones. One for 300 that can be bought thus precedes one for 100 that cannot.
    // The kind settles ties, so the order is the same each time.
    std::ranges::sort(entries, {}, [](const BuildListEntryViewModel* entry) {
        return std::tuple(!entry->GetUnlocked(), !entry->GetPurchasable(), entry->ResourceCost(),
                          entry->BuildingType().ParcelBuildingType);
    });
    ListEntries().Set({entries.begin(), entries.end()});
}

void BuildMenuViewModel::UpdateAlertIcon(BuildMenuTab tab) {
    const bool isPointedAt = _isPointedAt[size_t(tab)] && GetActiveTabIndex() != int(tab);
    TabAlertIcon(tab).SetParentOverride(isPointedAt);
    TabAlertIcon(tab).SetShowArrow(isPointedAt);
}

// The mark is remembered even while the tab is open, so the arrow comes back when the player turns
// to another one.
void BuildMenuViewModel::SetTabAlertIconActive(BuildMenuTab tab, bool isActive) {
    _isPointedAt[size_t(tab)] = isActive;
    UpdateAlertIcon(tab);
}

// The answers arrive later and change the entries in place; the visible list is not sorted again
// by them.
void BuildMenuViewModel::RefreshBuildMenuEntryAffordabilityText() {
    for (const auto& entry : _possibleEntries) {
        entry->SetResourceAffordableTextColors();
        entry->CheckPurchasable().Catch(this, [](const std::exception&) {}); // it stays as it was
    }
}

void BuildMenuViewModel::OnExitButtonPressed() {
    // A guided player has to stay in the menu, so the press does nothing then.
    if (!GetIsGuided()) _baseViewStateSignal.Fire(BaseViewState::PlayerBaseView);
}

BuildButtonViewModel::BuildButtonViewModel(BaseViewStateSignal& baseViewStateSignal,
                                           Factory<AlertIconViewModel, std::vector<AlertTypeEnum>> alertIcons)
    : _baseViewStateSignal(baseViewStateSignal) {
    // Joins the alerts of the three tabs, 5, 3 and 4 of them, so the button lights up for any of
    // the 12.
    std::vector<AlertTypeEnum> all;
    for (const TabKind& kind : TabKinds()) all.insert(all.end(), kind.Alerts.begin(), kind.Alerts.end());
    std::ranges::sort(all);
    _alertIcon = alertIcons.Create(all);
    SetBuildButtonAlertIcon(_alertIcon.get());
}

void BuildButtonViewModel::OnBuildButtonPressed() { _baseViewStateSignal.Fire(BaseViewState::BuildMenu); }
// Lets others switch the icon on without an alert behind it, as a tab's icon is when a tutorial
// points at it.
void BuildButtonViewModel::SetAlertIconActive(bool isActive) { _alertIcon->SetParentOverride(isActive); }

} // namespace Palvo

#include "moc_BuildMenuViewModel.cpp"
