#include "modules/base/screens/upgrade/DetailRows.h"

#include "api/records/base/ParcelBuilding.h"
#include "modules/base/contracts/IUpgradedBuildingsProvider.h"

namespace Palvo {
namespace {

QString InTiles(int range) { return QString("%1 tiles").arg(range); }

} // namespace

void DefenseDetailsViewModel::SetRange(const int& value) {
    _valueRange = value;
    for (const char* name : {"Range", "TileRange"}) OnPropertyChanged(name);
}
QString DefenseDetailsViewModel::GetTileRange() const { return InTiles(GetRange()); }

void SentryDetailsViewModel::SetRange(const int& value) {
    _valueRange = value;
    for (const char* name : {"Range", "RangeString"}) OnPropertyChanged(name);
}
QString SentryDetailsViewModel::GetRangeString() const { return InTiles(GetRange()); }

UnlockedUpgradeBuildingViewModel::UnlockedUpgradeBuildingViewModel(const UnlockedUpgradeBuilding& unlocked) {
    SetBuildingKind(int(unlocked.BuildingType->ParcelBuildingType));
    SetBuildingLevel(int(unlocked.BuildingLevel));
    SetIsNewBuilding(unlocked.IsNewBuilding);
    SetIsBuildingUpgrade(unlocked.IsBuildingUpgrade);
    SetIsBuildingCapacityIncrease(unlocked.IsBuildingCapacityIncrease);
    SetAdditionalBuildingsText(QString("+%1").arg(unlocked.AdditionalBuildings));
}

} // namespace Palvo

#include "moc_DetailRows.cpp"
