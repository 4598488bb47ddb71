#pragma once

#include "api/records/army/TroopUnit.h"
#include "core/Owned.h"
#include "engine/views/ViewModel.h"
#include "engine/views/ViewModelList.h"

#include <string_view>
#include <vector>

namespace Palvo {

class Armory;
class ITextProvider;
class Navigator;
class SoldierInfoViewModel;

// What the cards of the training ground need.
struct TrainingServices {
    Palvo::Armory& Armory;
    Palvo::Navigator& Navigator;
    SoldierInfoViewModel& SoldierInfo;
    ITextProvider& Texts;
};

// The card of a troop that the player has, and how near it is to its next level.
class TrainingListEntryViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(int, TroopType, 0)
    QUIET_PROPERTY(QString, TroopName)
    QUIET_PROPERTY(bool, Available, false)
    QUIET_PROPERTY(int, Level, 0)
    QUIET_PROPERTY(int, CardCount, 1)
    QUIET_PROPERTY(int, NextLevelCardCount, 1) // 0 at the top level
    QUIET_PROPERTY(QString, CardCountRatioString)
    QUIET_PROPERTY(float, CardCountRatio, 0) // from 0 to 1
    QUIET_PROPERTY(bool, CanUpgrade, false)
    QUIET_PROPERTY(bool, NotMaxedOut, true)
public:
    TrainingListEntryViewModel(TroopTypeEnum type, TrainingServices& services);

    TroopTypeEnum Type() const { return TroopTypeEnum(GetTroopType()); }
    const TroopUnit& Troop() const { return _troop; }
    void Refresh();
    Q_INVOKABLE void OnCardPressed();

private:
    TrainingServices& _services;
    TroopUnit _troop;
};

// Where troops rise to their next levels. The cards that can do so come first.
class TrainingGroundViewModel final : public ViewModel {
    Q_OBJECT
    ROWS(ListEntries)
    QUIET_PROPERTY(bool, IsKnown, false)
    QUIET_PROPERTY(int, ActiveTabIndex, 1) // melee, all troops, ranged
public:
    enum class ExitIntent { BaseViewDefault = 0, BaseViewEditingBase = 1 };

    explicit TrainingGroundViewModel(TrainingServices& services);

    ExitIntent CurrentExitIntent = ExitIntent::BaseViewDefault;

    Q_INVOKABLE void MeleeTabPressed() { ShowTab(0); }
    Q_INVOKABLE void AllTroopsTabPressed() { ShowTab(1); }
    Q_INVOKABLE void RangedTabPressed() { ShowTab(2); }
    Q_INVOKABLE void OnExitButtonPressed();

private:
    void ShowTab(int index);
    void RefreshCards();

    TrainingServices& _services;
    std::vector<Owned<TrainingListEntryViewModel>> _possibleEntries;
};

} // namespace Palvo
