#pragma once

#include "core/Container.h"
#include "modules/base/contracts/IBuildMenu.h"
#include "modules/base/screens/build_menu/BuildListEntryViewModel.h"
#include "screens/GuidedViewModel.h"
#include "ui/OwnedRows.h"

#include <array>

namespace Palvo {

class IAlertIconService;
class IBaseProvider;

// The tabs, from left to right.
enum class BuildMenuTab { Defense = 0, Resource = 1, Base = 2 };

// The menu of what the player can build, in three tabs. A badge on a tab tells of something new in it.
class BuildMenuViewModel final : public GuidedViewModel, public IBuildMenu {
    Q_OBJECT
    ROWS(ListEntries) // of the chosen tab: first what can be built now, the cheapest on top
    ROWS(TabAlertIcons)
    QUIET_PROPERTY(int, ActiveTabIndex, 0)
public:
    using EntryFactory = Factory<BuildListEntryViewModel, Ref<ParcelBuildingTypeEntry>, int, int>;
    using Entries = std::vector<Owned<BuildListEntryViewModel>>;

    BuildMenuViewModel(BaseViewStateSignal& baseViewStateSignal, IBuildingTypeProvider& buildingTypeProvider,
                       IGreatHallProvider& greatHallProvider, IAlertIconService& alertIconService,
                       EntryFactory entryFactory, IBaseProvider& baseProvider,
                       Factory<AlertIconViewModel, std::vector<AlertTypeEnum>> alertIcons,
                       ITutorialService& tutorialService);

    const Entries& PossibleEntries() const { return _possibleEntries; } // of all tabs
    BuildListEntryViewModel* Find(ParcelBuildingTypeEnum type) const;   // one of them, or none
    Promise<> SetupPossibleEntries() override;

    void DefenseTabPressed() override { SelectTab(BuildMenuTab::Defense); }
    void ResourceTabPressed() override { SelectTab(BuildMenuTab::Resource); }
    void BaseTabPressed() override { SelectTab(BuildMenuTab::Base); }
    Q_INVOKABLE void OnTabPressed(int index) { SelectTab(BuildMenuTab(index)); }
    void UpdateTab(); // lists the chosen tab anew
    void RefreshBuildMenuEntryAffordabilityText();
    Q_INVOKABLE void OnExitButtonPressed();

    AlertIconViewModel& TabAlertIcon(BuildMenuTab tab) const { return *_alertIcons[size_t(tab)]; }
    // Points at a tab until the player opens it.
    void SetTabAlertIconActive(BuildMenuTab tab, bool isActive);

private:
    void SelectTab(BuildMenuTab tab);
    void ShowEntries();
    void UpdateAlertIcon(BuildMenuTab tab);

    BaseViewStateSignal& _baseViewStateSignal;
    IBuildingTypeProvider& _buildingTypeProvider;
    IGreatHallProvider& _greatHallProvider;
    IAlertIconService& _alertIconService;
    const EntryFactory _entryFactory;
    IBaseProvider& _baseProvider;
    std::array<Owned<AlertIconViewModel>, 3> _alertIcons;
    std::array<bool, 3> _isPointedAt{};
    Entries _possibleEntries;
};

// The button that opens it.
class BuildButtonViewModel final : public ViewModel {
    Q_OBJECT
    PROPERTY(Palvo::AlertIconViewModel*, BuildButtonAlertIcon) // counts what is new in all tabs
public:
    BuildButtonViewModel(BaseViewStateSignal& baseViewStateSignal,
                         Factory<AlertIconViewModel, std::vector<AlertTypeEnum>> alertIcons);
    Q_INVOKABLE void OnBuildButtonPressed();
    void SetAlertIconActive(bool isActive); // whatever is new

private:
    BaseViewStateSignal& _baseViewStateSignal;
    Owned<AlertIconViewModel> _alertIcon;
};

} // namespace Palvo
