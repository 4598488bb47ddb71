#include "modules/base/view/BaseHudViewModel.h"

#include "bridges/contracts/IGreatHallProvider.h"
#include "bridges/contracts/IPlayerProfile.h"
#include "modules/base/contracts/BaseViewSignals.h"

namespace Palvo {

BaseHudViewModel::BaseHudViewModel(Palvo::WorldButtonViewModel& worldButton,
                                   Palvo::BuildButtonViewModel& buildButton,
                                   BaseViewStateSignal& baseViewStateSignal, IPlayerProfile& playerProfile,
                                   IGreatHallProvider& greatHallProvider)
    : _valueWorldButton(&worldButton), _valueBuildButton(&buildButton),
      _baseViewStateSignal(baseViewStateSignal), _playerProfile(playerProfile),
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

void BaseHudViewModel::OnProfilePressed() { _baseViewStateSignal.Fire(BaseViewState::UserProfile); }
void BaseHudViewModel::OnArmyPressed() { _baseViewStateSignal.Fire(BaseViewState::Barracks); }
void BaseHudViewModel::OnItemsPressed() { _baseViewStateSignal.Fire(BaseViewState::PlayerInventory); }
void BaseHudViewModel::OnObjectivesPressed() { _baseViewStateSignal.Fire(BaseViewState::Objectives); }

} // namespace Palvo
