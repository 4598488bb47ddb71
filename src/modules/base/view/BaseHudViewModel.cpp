#include "modules/base/view/BaseHudViewModel.h"

#include "modules/base/contracts/BaseViewSignals.h"

namespace Palvo {

BaseHudViewModel::BaseHudViewModel(Palvo::WorldButtonViewModel& worldButton,
                                   Palvo::BuildButtonViewModel& buildButton,
                                   Palvo::BarracksButtonViewModel& barracksButton,
                                   Palvo::ObjectiveButtonViewModel& objectiveButton,
                                   BaseViewStateSignal& baseViewStateSignal, IPlayerProfile& playerProfile,
                                   IGreatHallProvider& greatHallProvider)
    : PlayerBadgeViewModel(playerProfile, greatHallProvider), _valueWorldButton(&worldButton),
      _valueBuildButton(&buildButton), _valueBarracksButton(&barracksButton),
      _valueObjectiveButton(&objectiveButton), _baseViewStateSignal(baseViewStateSignal) {}

void BaseHudViewModel::OnProfilePressed() { _baseViewStateSignal.Fire(BaseViewState::UserProfile); }
void BaseHudViewModel::OnItemsPressed() { _baseViewStateSignal.Fire(BaseViewState::PlayerInventory); }

} // namespace Palvo
