#include "modules/base/view/BaseHudViewModel.h"

#include "bridges/contracts/IGreatHallProvider.h"
#include "bridges/contracts/IPlayerProfile.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/overlays/WorldButtonViewModel.h"

namespace Palvo {

BaseHudViewModel::BaseHudViewModel(BaseViewStateSignal& baseViewStateSignal,
                                   WorldButtonViewModel& worldButton, IPlayerProfile& playerProfile,
                                   IGreatHallProvider& greatHallProvider)
    : _baseViewStateSignal(baseViewStateSignal), _worldButton(worldButton), _playerProfile(playerProfile),
      _greatHallProvider(greatHallProvider) {
    playerProfile.OnDisplayNameChanged.Subscribe(this, &BaseHudViewModel::Refresh);
    greatHallProvider.OnGreatHallLevelChanged.Subscribe(this, &BaseHudViewModel::Refresh);
}

void BaseHudViewModel::Refresh() {
    _playerProfile.GetDisplayName().Then(
        this, [this](const std::string& name) { SetPlayerName(QString::fromStdString(name)); });
    _greatHallProvider.GetGreatHallLevel().Then(this,
                                                [this](uint32_t level) { SetGreatHallLevel(int(level)); });
}

QObject* BaseHudViewModel::WorldButton() const { return &_worldButton; }

void BaseHudViewModel::OnProfilePressed() { _baseViewStateSignal.Fire(BaseViewState::UserProfile); }
void BaseHudViewModel::OnArmyPressed() { _baseViewStateSignal.Fire(BaseViewState::Barracks); }
void BaseHudViewModel::OnItemsPressed() { _baseViewStateSignal.Fire(BaseViewState::PlayerInventory); }
void BaseHudViewModel::OnObjectivesPressed() { _baseViewStateSignal.Fire(BaseViewState::Objectives); }
void BaseHudViewModel::OnBuildPressed() { _baseViewStateSignal.Fire(BaseViewState::BuildMenu); }

} // namespace Palvo
