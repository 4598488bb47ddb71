#include "screens/resource_bars/ResourceBarsViewModel.h"

#include "api/contracts/IRequestInfoService.h"
#include "api/records/ApiRoute.h"
#include "api/records/inventory/Resource.h"
#include "core/Log.h"
#include "foundation/AttributionEvents.h"
#include "foundation/contracts/ITutorialResourceProvider.h"
#include "foundation/contracts/ITutorialService.h"
#include "stores/base/IPlayerProduction.h"
#include "stores/inventory/IPlayerInventory.h"
#include "stores/inventory/InventorySignals.h"
#include "ui/ErrorNotices.h"
#include "ui/contracts/ICountLerpController.h"

namespace Palvo {

ResourceBarsPopupSubViewModel::ResourceBarsPopupSubViewModel(IPlayerProduction& playerProduction)
    : _playerProduction(playerProduction) {
    playerProduction.OnResourceProductionChanged.Subscribe(this,
                                                           &ResourceBarsPopupSubViewModel::SetupProperties);
    SetupProperties();
}

void ResourceBarsPopupSubViewModel::OnBarClicked(ResourceItemTypeEnum kind) {
    UpdatePopups(kind == ResourceItemTypeEnum::Gold && !GetIsGoldPopupActive(),
                 kind == ResourceItemTypeEnum::Wood && !GetIsWoodPopupActive(),
                 kind == ResourceItemTypeEnum::Stone && !GetIsStonePopupActive());
}

void ResourceBarsPopupSubViewModel::UpdatePopups(bool gold, bool wood, bool stone) {
    SetIsGoldPopupActive(gold);
    SetIsWoodPopupActive(wood);
    SetIsStonePopupActive(stone);
}

template <class T>
void ResourceBarsPopupSubViewModel::Read(const Promise<T>& value,
                                         void (ResourceBarsPopupSubViewModel::*set)(const T&),
                                         const std::string& name) {
    value.Then(this, [this, set](const T& arrived) { (this->*set)(arrived); })
        .Catch(this, [name](const std::exception& error) {
            Log::Exception(error, "ResourceBarsPopupSubViewModel.SetupProperties()-" + name + "()");
        });
}

void ResourceBarsPopupSubViewModel::SetupProperties() {
    using Self = ResourceBarsPopupSubViewModel;
    IPlayerProduction& production = _playerProduction;
    Read(production.GetGoldProductionPerHour(), &Self::SetGoldProductionPerHour, "GetGoldProductionPerHour");
    Read(production.GetIsGoldProductionBoosted(), &Self::SetIsGoldProductionBoosted,
         "GetIsGoldProductionBoosted");
    Read(production.GetWoodProductionPerHour(), &Self::SetWoodProductionPerHour, "GetWoodProductionPerHour");
    Read(production.GetIsWoodProductionBoosted(), &Self::SetIsWoodProductionBoosted,
         "GetIsWoodProductionBoosted");
    Read(production.GetStoneProductionPerHour(), &Self::SetStoneProductionPerHour,
         "GetStoneProductionPerHour");
    Read(production.GetIsStoneProductionBoosted(), &Self::SetIsStoneProductionBoosted,
         "GetIsStoneProductionBoosted");
}

ResourceBarsViewModel::ResourceBarsViewModel(const Needs& needs) : _needs(needs) {
    SetResourceBarsPopupSubViewModel(&needs.Popups);
    needs.GoldValueSignal.Subscribe(this, &ResourceBarsViewModel::UpdateGold);
    needs.StoneValueSignal.Subscribe(this, &ResourceBarsViewModel::UpdateStone);
    needs.WoodValueSignal.Subscribe(this, &ResourceBarsViewModel::UpdateWood);
    needs.RuneValueSignal.Subscribe(this, &ResourceBarsViewModel::UpdateRunes);
    const auto read = [this](ResourceItemTypeEnum kind,
                             void (ResourceBarsViewModel::*update)(const Resource&)) {
        _needs.PlayerInventory.GetResourceItem(kind)
            .Then(this, [this, update](const Resource& resource) { (this->*update)(resource); })
            .Catch(this, [](const std::exception&) {}); // the player has none
    };
    read(ResourceItemTypeEnum::Gold, &ResourceBarsViewModel::UpdateGold);
    read(ResourceItemTypeEnum::Stone, &ResourceBarsViewModel::UpdateStone);
    read(ResourceItemTypeEnum::Wood, &ResourceBarsViewModel::UpdateWood);
    read(ResourceItemTypeEnum::Rune, &ResourceBarsViewModel::UpdateRunes);
    UpdateRuneShop();
    _needs.TutorialService.OnTutorialCurrentStageChanged.Subscribe(this, [this] { UpdateRuneShop(); });
    _needs.TutorialService.OnTutorialFinished.Subscribe(this, [this] {
        OnPropertyChanged("GoldAmount");
        OnPropertyChanged("WoodAmount");
        UpdateRuneShop();
    });
}

float ResourceBarsViewModel::GetPercentage(int value, int maxCapacity) {
    return maxCapacity == 0 ? 0 : float(value) / float(maxCapacity);
}

int ResourceBarsViewModel::GetGoldAmount() const { return _needs.TutorialResourceProvider.Gold(); }
int ResourceBarsViewModel::GetWoodAmount() const { return _needs.TutorialResourceProvider.Wood(); }
float ResourceBarsViewModel::GetGoldPercent() const {
    return GetPercentage(GetGoldAmount(), GetGoldCapacity());
}
float ResourceBarsViewModel::GetWoodPercent() const {
    return GetPercentage(GetWoodAmount(), GetWoodCapacity());
}
float ResourceBarsViewModel::GetStonePercent() const {
    return GetPercentage(GetStoneAmount(), GetStoneCapacity());
}
float ResourceBarsViewModel::GetRunePercent() const { return GetRuneAmount() < 1 ? 0 : 1; }

void ResourceBarsViewModel::CountTo(int wanted, std::function<int()> current, std::function<void(int)> set,
                                    const std::string& name) {
    const auto setOther = [current, set = std::move(set)](int amount) {
        if (amount != current()) set(amount);
    };
    try {
        _needs.CountLerpController.CountTo(this, setOther, current(), wanted, 1);
    } catch (const std::exception& error) {
        Log::Exception(error, "ResourceBarsViewModel." + name + "() Failed!");
    }
}

void ResourceBarsViewModel::UpdateGold(const Resource& gold) {
    SetGoldCapacity(gold.ResourceMaxCapacity < 1 ? 2000 : gold.ResourceMaxCapacity);
    OnPropertyChanged("GoldAmount"); // a tutorial may tell another
    OnPropertyChanged("GoldPercent");
    CountTo(
        gold.ResourceValue, [this] { return _goldAmount; },
        [this](int amount) {
            _goldAmount = amount;
            OnPropertyChanged("GoldAmount");
            OnPropertyChanged("GoldPercent");
        },
        "UpdateGoldAmount");
}

void ResourceBarsViewModel::UpdateWood(const Resource& wood) {
    SetWoodCapacity(wood.ResourceMaxCapacity < 1 ? 2000 : wood.ResourceMaxCapacity);
    OnPropertyChanged("WoodAmount");
    OnPropertyChanged("WoodPercent");
    CountTo(
        wood.ResourceValue, [this] { return _woodAmount; },
        [this](int amount) {
            _woodAmount = amount;
            OnPropertyChanged("WoodAmount");
            OnPropertyChanged("WoodPercent");
        },
        "UpdateWoodAmount");
}

void ResourceBarsViewModel::UpdateStone(const Resource& stone) {
    SetStoneCapacity(stone.ResourceMaxCapacity < 1 ? 1000 : stone.ResourceMaxCapacity);
    OnPropertyChanged("StonePercent");
    CountTo(
        stone.ResourceValue, [this] { return GetStoneAmount(); },
        [this](int amount) {
            SetStoneAmount(amount);
            OnPropertyChanged("StonePercent");
        },
        "UpdateStoneAmount");
}

void ResourceBarsViewModel::UpdateRunes(const Resource& runes) {
    CountTo(
        runes.ResourceValue, [this] { return GetRuneAmount(); },
        [this](int amount) {
            SetRuneAmount(amount);
            OnPropertyChanged("RunePercent");
        },
        "UpdateRuneAmount");
}

Promise<> ResourceBarsViewModel::UpdateRuneShop() {
    SetRuneShopEnabled(false);
    if (_needs.TutorialService.IsInTutorial()) return Promise<>::Resolved();
    return _needs.RequestInfoService.GetBaseApiUri()
        .Then(this,
              [this](const Ref<ApiRoute>& route) {
                  SetRuneShopEnabled(!route->InAppPurchasesDisabled &&
                                     !_needs.TutorialService.IsInTutorial());
              })
        .Catch(this, [](const std::exception&) {}); // the next tap asks again
}

void ResourceBarsViewModel::OnGoldBarClicked() {
    GetResourceBarsPopupSubViewModel()->OnBarClicked(ResourceItemTypeEnum::Gold);
}
void ResourceBarsViewModel::OnWoodBarClicked() {
    GetResourceBarsPopupSubViewModel()->OnBarClicked(ResourceItemTypeEnum::Wood);
}
void ResourceBarsViewModel::OnStoneClicked() {
    GetResourceBarsPopupSubViewModel()->OnBarClicked(ResourceItemTypeEnum::Stone);
}

void ResourceBarsViewModel::OnRuneIconClicked() {
    if (GetRuneShopEnabled()) return OpenRuneShop();
    UpdateRuneShop().Then(this, [this] {
        if (GetRuneShopEnabled()) return OpenRuneShop();
        _needs.Notices.Show("RuneShopDisabled", "The rune shop is currently disabled");
    });
}

void ResourceBarsViewModel::OpenRuneShop() {
    OnRuneIconPressedAction.Raise();
    AttributionEvents::Log("RuneIconPressed");
}

} // namespace Palvo

#include "moc_ResourceBarsViewModel.cpp"
