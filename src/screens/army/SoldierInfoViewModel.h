#pragma once

#include "api/records/army/TroopUnit.h"
#include "engine/views/ViewModel.h"

namespace Palvo {

class Armory;
class ErrorNotices;
class IArmyProvider;
class IBaseProvider;
class IPlayerInventory;
class ITextProvider;
class Navigator;
class TroopUpgradingViewModel;

// The page of a troop. The training ground shows on it what the next level brings and needs.
class SoldierInfoViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(bool, ShowUpgrade, false)
    QUIET_PROPERTY(int, TroopType, 0)
    QUIET_PROPERTY(QString, SoldierName, "Axeman")
    QUIET_PROPERTY(QString, DescriptionText)
    QUIET_PROPERTY(int, CurrentLevel, 0)
    QUIET_PROPERTY(QString, CurrentLevelText)

    // Beside those of the highest level, which fill their bars.
    QUIET_PROPERTY(int, CurrentHP, 0)
    QUIET_PROPERTY(float, PercentFullHP, 1)
    QUIET_PROPERTY(int, CurrentDPS, 0)
    QUIET_PROPERTY(float, PercentFullDPS, 1)
    QUIET_PROPERTY(int, CurrentRecruitCost, 0)
    QUIET_PROPERTY(float, PercentFullRecruitCost, 1)

    QUIET_PROPERTY(QString, RecruitmentTimeText)
    QUIET_PROPERTY(int, DamageClassType, 0)
    QUIET_PROPERTY(QString, TargetTypeText, "Single Target")
    QUIET_PROPERTY(QString, FavoriteTargetText)
    QUIET_PROPERTY(int, HousingSpace, 0)
    QUIET_PROPERTY(QString, TroopSpeedText)
    QUIET_PROPERTY(QString, AttackSpeedText)
    QUIET_PROPERTY(int, RangeType, 0) // SoldierRangeTypeEnum
    QUIET_PROPERTY(QString, RangeTypeText)

    // Of the next level; there is none above the highest.
    QUIET_PROPERTY(bool, HasNextLevel, false)
    QUIET_PROPERTY(QString, NextLevelText)
    QUIET_PROPERTY(int, IncreaseHP, 0)
    QUIET_PROPERTY(float, PercentFullNextHP, 1)
    QUIET_PROPERTY(int, IncreaseDPS, 0)
    QUIET_PROPERTY(float, PercentFullNextDPS, 1)
    QUIET_PROPERTY(int, IncreaseRecruitCost, 0)
    QUIET_PROPERTY(float, PercentFullNextRecruitCost, 1)
    QUIET_PROPERTY(int, Cards, 0)
    QUIET_PROPERTY(int, CardsNeeded, 0)
    QUIET_PROPERTY(float, CardCountRatio, 0)
    QUIET_PROPERTY(QString, CardBarText)
    QUIET_PROPERTY(bool, NeedsLevel, false) // of the training ground
    QUIET_PROPERTY(int, TrainingGroundLevelCap, 0)
    QUIET_PROPERTY(int, UpgradeCost, 0) // training scrolls
    QUIET_PROPERTY(int, TrainingBookCount, 0)
    QUIET_PROPERTY(bool, CanTrain, false)
    QUIET_PROPERTY(bool, CanUpgrade, false)
public:
    struct Needs {
        Palvo::Armory& Armory;
        IArmyProvider& ArmyProvider;
        IBaseProvider& BaseProvider;
        IPlayerInventory& PlayerInventory;
        ErrorNotices& Notices;
        ITextProvider& TextProvider;
        Palvo::Navigator& Navigator;
        TroopUpgradingViewModel& TroopUpgrading;
    };
    explicit SoldierInfoViewModel(const Needs& needs);

    void OpenPageOf(const TroopUnit& troop, bool withUpgrade = false);
    // Shows the troop as it is now, with or without its next level.
    void Refresh(bool withUpgrade);
    Q_INVOKABLE void OnExitButtonPressed();
    Q_INVOKABLE void OnUpgradeButtonPressed();
    Q_INVOKABLE void OnUpgradeNotAvailablePressed();

private:
    void NoteLevel();
    void UpdateTexts();
    void UpdateUpgrade();
    void ShowCutscene(const InventoryItem& card);
    void Ask(const std::string& key, const std::string& builtIn,
             void (SoldierInfoViewModel::*set)(const QString&));

    Needs _needs;
    TroopUnit _troop;
    Scope _texts; // of the troop on show
    bool _isUpgrading = false;
};

} // namespace Palvo
