#pragma once

#include "core/Promise.h"
#include "engine/views/ViewModel.h"

#include <cstdint>
#include <optional>
#include <string>

namespace Palvo::inline Api::inline Poco {
struct Resource;
enum class ResourceItemTypeEnum : int32_t;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

class ErrorNotices;
class ICountLerpController;
class IPlayerInventory;
class IPlayerProduction;
class IRequestInfoService;
class ITutorialResourceProvider;
class ITutorialService;
struct GoldValueSignal;
struct RuneValueSignal;
struct StoneValueSignal;
struct WoodValueSignal;

// What each resource brings in an hour. At most one of its popups is open.
class ResourceBarsPopupSubViewModel final : public ViewModel {
    Q_OBJECT
    PROPERTY(bool, IsGoldPopupActive, false)
    PROPERTY(bool, IsWoodPopupActive, false)
    PROPERTY(bool, IsStonePopupActive, false)
    PROPERTY(int, GoldProductionPerHour, 0)
    PROPERTY(int, WoodProductionPerHour, 0)
    PROPERTY(int, StoneProductionPerHour, 0)
    PROPERTY(bool, IsGoldProductionBoosted, false)
    PROPERTY(bool, IsWoodProductionBoosted, false)
    PROPERTY(bool, IsStoneProductionBoosted, false)
public:
    explicit ResourceBarsPopupSubViewModel(IPlayerProduction& playerProduction);
    void OnBarClicked(ResourceItemTypeEnum kind);
    Q_INVOKABLE void OnClosePopupClicked() { UpdatePopups(false, false, false); }
    void UpdatePopups(bool gold, bool wood, bool stone);

private:
    void SetupProperties();
    template <class T>
    void Read(const Promise<T>& value, void (ResourceBarsPopupSubViewModel::*set)(const T&),
              const std::string& name);

    IPlayerProduction& _playerProduction;
};

// The strip at the top of every screen: gold, wood and stone with their stores, and runes.
class ResourceBarsViewModel final : public ViewModel {
    Q_OBJECT
    COMPUTED(int, GoldAmount)
    PROPERTY(int, GoldCapacity, 2000)
    COMPUTED(float, GoldPercent)
    PROPERTY(bool, GoldBarIsActive, true)
    COMPUTED(int, WoodAmount)
    PROPERTY(int, WoodCapacity, 2000)
    COMPUTED(float, WoodPercent)
    PROPERTY(bool, WoodBarIsActive, true)
    PROPERTY(int, StoneAmount, 0)
    PROPERTY(int, StoneCapacity, 1000)
    COMPUTED(float, StonePercent)
    PROPERTY(bool, StoneBarIsActive, true)
    PROPERTY(bool, HasResearchedStone, true)
    PROPERTY(int, RuneAmount, 0)
    COMPUTED(float, RunePercent)
    PROPERTY(bool, RuneBarIsActive, true)
    QUIET_PROPERTY(bool, RuneShopEnabled, false)
    PROPERTY(Palvo::ResourceBarsPopupSubViewModel*, ResourceBarsPopupSubViewModel)
public:
    struct Needs {
        Palvo::ResourceBarsPopupSubViewModel& Popups;
        IPlayerInventory& PlayerInventory;
        ICountLerpController& CountLerpController;
        ITutorialService& TutorialService;
        ITutorialResourceProvider& TutorialResourceProvider;
        IRequestInfoService& RequestInfoService;
        ErrorNotices& Notices;
        Palvo::GoldValueSignal& GoldValueSignal;
        Palvo::StoneValueSignal& StoneValueSignal;
        Palvo::WoodValueSignal& WoodValueSignal;
        Palvo::RuneValueSignal& RuneValueSignal;
    };
    explicit ResourceBarsViewModel(const Needs& needs);

    Q_INVOKABLE void OnGoldBarClicked();
    Q_INVOKABLE void OnWoodBarClicked();
    Q_INVOKABLE void OnStoneClicked();
    Q_INVOKABLE void OnRuneIconClicked();

    Event<> OnRuneIconPressedAction; // the player wants runes, and the shop is open

    static float GetPercentage(int value, int maxCapacity);

private:
    void UpdateGold(const Resource& gold);
    void UpdateWood(const Resource& wood);
    void UpdateStone(const Resource& stone);
    void UpdateRunes(const Resource& runes);
    void CountTo(int wanted, std::function<int()> current, std::function<void(int)> set,
                 const std::string& name);
    Promise<> UpdateRuneShop();
    void OpenRuneShop();

    Needs _needs;
    int _goldAmount = 0; // as far as it has counted
    int _woodAmount = 0;
};

} // namespace Palvo
