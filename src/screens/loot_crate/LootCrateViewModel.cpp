#include "screens/loot_crate/LootCrateViewModel.h"

namespace Palvo {

bool LootCrateViewModel::GetIsMaxed() const { return GetTotalLootInventory() >= GetLootCapacity(); }

QString LootCrateViewModel::GetCardCountString() const {
    const QString count = QString::number(GetLootValue());
    return GetLootCapacity() == 0 ? count : count + "/" + QString::number(GetLootCapacity());
}

bool LootCrateViewModel::GetCardCanUpgrade() const { return GetLootValue() >= GetLootCapacity(); }

bool LootCrateViewModel::GetShowNewCardDialog() const { return GetIsNewCard() && GetIsCard(); }

void LootCrateViewModel::OnPropertyChanged(const std::string& propertyName) {
    ViewModel::OnPropertyChanged(propertyName);
    if (propertyName == "LootValue" || propertyName == "LootCapacity") {
        ViewModel::OnPropertyChanged("CardCountString");
        ViewModel::OnPropertyChanged("CardCanUpgrade");
    }
    if (propertyName == "TotalLootInventory" || propertyName == "LootCapacity")
        ViewModel::OnPropertyChanged("IsMaxed");
    if (propertyName == "IsCard" || propertyName == "IsNewCard")
        ViewModel::OnPropertyChanged("ShowNewCardDialog");
}

} // namespace Palvo

#include "moc_LootCrateViewModel.cpp"
