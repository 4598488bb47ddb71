#include "modules/base/view/BaseHudViewModel.h"

#include "modules/base/contracts/BaseViewSignals.h"

namespace Palvo {

BaseHudViewModel::BaseHudViewModel(Palvo::WorldButtonViewModel& worldButton,
                                   Palvo::BuildButtonViewModel& buildButton,
                                   Palvo::BarracksButtonViewModel& barracksButton,
                                   Palvo::ObjectiveButtonViewModel& objectiveButton,
                                   Palvo::UserProfileButtonViewModel& profileButton,
                                   Palvo::ShopButtonViewModel& shopButton,
                                   const Factory<AlertIconViewModel, std::vector<AlertTypeEnum>>& alertIcons,
                                   BaseViewStateSignal& baseViewStateSignal)
    : _valueWorldButton(&worldButton), _valueBuildButton(&buildButton), _valueBarracksButton(&barracksButton),
      _valueObjectiveButton(&objectiveButton), _valueProfileButton(&profileButton),
      _valueShopButton(&shopButton), _inventoryAlertIcon(alertIcons.Create({})),
      _baseViewStateSignal(baseViewStateSignal) {
    SetInventoryButtonAlertIcon(_inventoryAlertIcon.get());
}

void BaseHudViewModel::OnItemsPressed() { _baseViewStateSignal.Fire(BaseViewState::PlayerInventory); }

} // namespace Palvo
