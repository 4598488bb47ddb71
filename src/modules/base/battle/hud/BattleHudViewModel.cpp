#include "modules/base/battle/hud/BattleHudViewModel.h"

#include "ui/contracts/ICountLerpController.h"

namespace Palvo {

BattleHudViewModel::BattleHudViewModel(ICountLerpController& countLerpController,
                                       OnBattleItemTypeSelectedSignal& selected)
    : _countLerpController(countLerpController), _deployBar(MakeOwned<DeployBarViewModel>(selected)) {
    SetDeployBar(_deployBar.get());
}

void BattleHudViewModel::SetCurrentBuildings(const int& value) {
    _valueCurrentBuildings = value;
    const int total = GetTotalBuildings();
    SetDestructionPercentage(total ? 1 - float(value) / float(total) : 0);
    OnPropertyChanged("CurrentBuildings");
}

void BattleHudViewModel::SetDestructionPercentage(float value) {
    _count.Renew(); // an older count would flicker
    const auto show = [this](Decimal share) {
        _destructionPercentage = float(share.ToDouble());
        OnPropertyChanged("DestructionPercentage");
        OnPropertyChanged("DestructionPercentageString");
    };
    _countLerpController.CountTo(&_count, show, Decimal(_destructionPercentage), Decimal(value), 1);
}

float BattleHudViewModel::GetDestructionPercentage() const { return _destructionPercentage; }

QString BattleHudViewModel::GetDestructionPercentageString() const {
    return QString("%1% Destroyed").arg(int(_destructionPercentage * 100));
}

} // namespace Palvo

#include "moc_BattleHudViewModel.cpp"
