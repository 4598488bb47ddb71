#include "modules/base/battle/hud/BattleResources.h"

#include "api/records/inventory/Resource.h"
#include "foundation/contracts/ITutorialService.h"
#include "ui/contracts/ICountLerpController.h"

#include <algorithm>

namespace Palvo {

GainedResourceBarViewModel::GainedResourceBarViewModel(ItemTypeEnum resourceType,
                                                       ICountLerpController& countLerpController)
    : _countLerpController(countLerpController) {
    SetResourceType(int(resourceType));
}

void GainedResourceBarViewModel::SetInitialValues(const Resource& resource) {
    SetResourceMax(resource.ResourceMaxCapacity);
    SetInitialQuantity(resource.ResourceValue);
    SetGainedQuantity(0);
}

void GainedResourceBarViewModel::SetResourceMax(const int& value) {
    _valueResourceMax = value;
    OnPropertyChanged("ResourceMax");
    AnnounceQuantity();
}

void GainedResourceBarViewModel::SetInitialQuantity(const int& value) {
    _valueInitialQuantity = value;
    OnPropertyChanged("InitialQuantity");
    AnnounceQuantity();
}

void GainedResourceBarViewModel::SetGainedQuantity(const int& value) {
    if (value == _wantedGainedQuantity) return;
    _wantedGainedQuantity = value;
    _count.Renew();
    const auto show = [this](int32_t quantity) {
        _valueGainedQuantity = quantity;
        OnPropertyChanged("GainedQuantity");
        AnnounceQuantity();
    };
    _countLerpController.CountTo(&_count, show, _valueGainedQuantity, value, 0.5f);
}

void GainedResourceBarViewModel::AnnounceQuantity() {
    for (const char* name : {"QuantityShown", "IsMaxed", "PercentFull"}) OnPropertyChanged(name);
}

int GainedResourceBarViewModel::GetQuantityShown() const {
    return std::min(_valueInitialQuantity + _valueGainedQuantity,
                    std::max(_valueResourceMax, _valueInitialQuantity));
}

bool GainedResourceBarViewModel::GetIsMaxed() const { return GetQuantityShown() >= _valueResourceMax; }

float GainedResourceBarViewModel::GetPercentFull() const {
    return GetIsMaxed() ? 1 : float(GetQuantityShown()) / float(_valueResourceMax);
}

EnemyResourcesSubViewModel::EnemyResourcesSubViewModel(ICountLerpController& countLerpController,
                                                       ITutorialService& tutorialService)
    : _tutorialService(tutorialService), _cells(MakeOwned<ResourceCellsSubViewModel>(countLerpController)) {
    SetCells(_cells.get());
}

void EnemyResourcesSubViewModel::SetEnemyUsername(const QString& value) {
    _valueEnemyUsername = _tutorialService.IsInTutorial() ? "Enemy Resources" : value;
    OnPropertyChanged("EnemyUsername");
}

void EnemyResourcesSubViewModel::Initialize(const QString& enemyUsername,
                                            const std::vector<Resource>& resources) {
    SetEnemyUsername(enemyUsername);
    _cells->Clear();
    for (const Resource& resource : resources)
        _cells->Set(ItemTypeEnum(resource.ResourceType), resource.ResourceValue, resource.ResourceValue);
}

void EnemyResourcesSubViewModel::Update(ItemTypeEnum resourceType, int alreadyCaptured) {
    if (ResourceCellViewModel* cell = _cells->Find(resourceType))
        cell->SetQuantity(cell->GetResourceMax() - alreadyCaptured);
}

PlayerResourcesSubViewModel::PlayerResourcesSubViewModel(ICountLerpController& countLerpController,
                                                         ITutorialService& tutorialService)
    : _tutorialService(tutorialService),
      _gold(MakeOwned<GainedResourceBarViewModel>(ItemTypeEnum::Gold, countLerpController)),
      _wood(MakeOwned<GainedResourceBarViewModel>(ItemTypeEnum::Wood, countLerpController)),
      _stone(MakeOwned<GainedResourceBarViewModel>(ItemTypeEnum::Stone, countLerpController)) {
    SetPlayerGold(_gold.get());
    SetPlayerWood(_wood.get());
    SetPlayerStone(_stone.get());
}

void PlayerResourcesSubViewModel::SetPlayerUsername(const QString& value) {
    _valuePlayerUsername = _tutorialService.IsInTutorial() ? "My Resources" : value;
    OnPropertyChanged("PlayerUsername");
}

void PlayerResourcesSubViewModel::Initialize(const QString& playerUsername,
                                             const std::vector<Resource>& resources) {
    SetPlayerUsername(playerUsername);
    for (const Resource& resource : resources) ShowStored(resource);
}

void PlayerResourcesSubViewModel::ShowStored(const Resource& resource) {
    if (GainedResourceBarViewModel* bar = Find(ItemTypeEnum(resource.ResourceType)))
        bar->SetInitialValues(resource);
}

void PlayerResourcesSubViewModel::Update(ItemTypeEnum resourceType, int alreadyCaptured) {
    if (GainedResourceBarViewModel* bar = Find(resourceType)) bar->SetGainedQuantity(alreadyCaptured);
}

GainedResourceBarViewModel* PlayerResourcesSubViewModel::Find(ItemTypeEnum resourceType) {
    for (GainedResourceBarViewModel* bar : {_gold.get(), _wood.get(), _stone.get()})
        if (bar->GetResourceType() == int(resourceType)) return bar;
    return nullptr;
}

} // namespace Palvo

#include "moc_BattleResources.cpp"
