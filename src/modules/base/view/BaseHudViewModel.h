#pragma once

#include "modules/base/army/BarracksButtonViewModel.h"
#include "modules/base/overlays/WorldButtonViewModel.h"
#include "modules/base/screens/build_menu/BuildMenuViewModel.h"
#include "screens/events/ObjectiveButtonViewModel.h"
#include "screens/player/UserProfileButtonViewModel.h"
#include "screens/shop/ShopButtonViewModel.h"

#include <QStringList>

namespace Palvo {

class BaseViewStateSignal;

// What the player can do from their own base.
class BaseHudViewModel final : public ViewModel {
    Q_OBJECT
    PROPERTY(Palvo::WorldButtonViewModel*, WorldButton)
    PROPERTY(Palvo::BuildButtonViewModel*, BuildButton)
    PROPERTY(Palvo::BarracksButtonViewModel*, BarracksButton)
    PROPERTY(Palvo::ObjectiveButtonViewModel*, ObjectiveButton)
    PROPERTY(Palvo::UserProfileButtonViewModel*, ProfileButton)
    PROPERTY(Palvo::ShopButtonViewModel*, ShopButton)
    QUIET_PROPERTY(QStringList, OnlyButtons) // those that a tutorial shows; none shows all
    PROPERTY(Palvo::AlertIconViewModel*, InventoryButtonAlertIcon) // lit by guides
public:
    BaseHudViewModel(Palvo::WorldButtonViewModel& worldButton, Palvo::BuildButtonViewModel& buildButton,
                     Palvo::BarracksButtonViewModel& barracksButton,
                     Palvo::ObjectiveButtonViewModel& objectiveButton,
                     Palvo::UserProfileButtonViewModel& profileButton, Palvo::ShopButtonViewModel& shopButton,
                     const Factory<AlertIconViewModel, std::vector<AlertTypeEnum>>& alertIcons,
                     BaseViewStateSignal& baseViewStateSignal);
    Q_INVOKABLE void OnItemsPressed();

private:
    const Owned<AlertIconViewModel> _inventoryAlertIcon;
    BaseViewStateSignal& _baseViewStateSignal;
};

} // namespace Palvo
