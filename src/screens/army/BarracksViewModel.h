#pragma once

#include "core/Container.h"
#include "core/Lifecycle.h"
#include "core/OrderedMap.h"
#include "screens/army/ArmyListEntryViewModel.h"
#include "screens/army/ArmySignals.h"
#include "screens/army/BarracksRecruitingQueueViewModel.h"
#include "screens/army/NewCardsViewModel.h"
#include "ui/AlertIconViewModel.h"
#include "ui/OwnedRows.h"

namespace Palvo::inline Api::inline Poco {
struct ArmyFormationItem;
}

namespace Palvo {

class GameStateSignal;
class ISpeedUpService;
class Travel;

// The barracks: what can be recruited, the army and its spells, and the troops that fell last. They open from
// the base, the map and the empire city, and are the same everywhere.
class BarracksViewModel final : public NewCardsViewModel, public ITickable {
    Q_OBJECT
    OWNED_ROWS(RecruitListEntryViewModel, RecruitListEntries)
    OWNED_ROWS(SpellRecruitListEntryViewModel, SpellRecruitListEntries)
    OWNED_ROWS(ArmyListEntryViewModel, ArmyListEntries)
    OWNED_ROWS(EquippedSpellEntryViewModel, EquippedSpellEntries)
    PROPERTY(Palvo::BarracksRecruitingQueueViewModel*, BarracksRecruitingQueueViewModel)
    QUIET_PROPERTY(bool, IsKnown, false)     // what there is to recruit
    QUIET_PROPERTY(bool, IsArmyKnown, false) // who is there
    QUIET_PROPERTY(int, ActiveTabIndex, 0)   // recruit, army, fallen army
    OWN_PROPERTY(float, ArmySize, -1)
    OWN_PROPERTY(float, ArmyCapacity, 10)
    QUIET_PROPERTY(QString, ArmyBarText, "?/?")
    QUIET_PROPERTY(QString, ArmyTabText, "Army")
    QUIET_PROPERTY(bool, ShouldShowRuneButton, false)
    QUIET_PROPERTY(int, RuneCost, 0) // of finishing the whole queue now
    QUIET_PROPERTY(bool, IsAskingForFallenArmy, false)
    QUIET_PROPERTY(bool, IsFallenArmyKnown, true) // whether there is one
    QUIET_PROPERTY(bool, HasFallenArmy, false)
    QUIET_PROPERTY(bool, FallenArmyRecruitable, false)
    PROPERTY(QVariantList, FallenTroops) // [{type, count}]
    QUIET_PROPERTY(int, RecruitFallenTroopsCost, 0)
    QUIET_PROPERTY(bool, CanAffordFormation, false)
    QUIET_PROPERTY(bool, IsFallenTroopsPopupVisible, false)
    PROPERTY(Palvo::AlertIconViewModel*, RuneRecruitButtonAlertIcon) // tutorials light these
    PROPERTY(Palvo::AlertIconViewModel*, BarracksExitButtonAlertIcon)
    QUIET_PROPERTY(Palvo::BarracksExitIntent, CurrentExitIntent, BarracksExitIntent::BaseviewDefault)
public:
    using ExitIntent = BarracksExitIntent;
    struct Needs {
        NewCardsViewModel::Needs& NewCards;
        RecruitServices& Services;
        Palvo::BarracksRecruitingQueueViewModel& Queue;
        Lazy<ISpeedUpService> SpeedUpService;
        GameStateSignal& GameState;
        Palvo::Travel& Travel;
        Palvo::BarracksExitIntentSignal& BarracksExitIntentSignal;
        Factory<AlertIconViewModel, std::vector<AlertTypeEnum>> AlertIcons;
    };
    explicit BarracksViewModel(const Needs& needs);

    // Shows everything anew, as on each visit.
    void Initialize();
    bool IsSpeedingUp() const { return _isSpeedingUp; } // the recruits of a newcomer
    void Leave();
    // The screen to which the exit leads back in the base.
    void SetLastBaseScreen(std::string_view screen) { _lastBaseScreen = screen; }
    void Tick() override;

    // For those who change the army.
    float RoomLeft() const { return GetArmyCapacity() - GetArmySize(); }
    void SetArmy(const std::vector<Ref<BarrackUnit>>& units);
    void AddToArmy(const std::vector<Ref<BarrackUnit>>& units);
    void RemoveFromArmy(TroopTypeEnum troop); // one of them
    void EquipSpell(SpellTypeEnum spell);
    void UnequipSpell(SpellTypeEnum spell);
    void RefreshSpells(); // as the player's items say

    Q_INVOKABLE void RecruitTabPressed() { SetActiveTabIndex(0); }
    Q_INVOKABLE void ArmyTabPressed();
    Q_INVOKABLE void FormationsTabPressed();
    Q_INVOKABLE void OnRecruitLastArmyPressed();
    Q_INVOKABLE void OnRecruitFallenTroopsButtonPressed();
    Q_INVOKABLE void OnRecruitFallenTroopsExitButtonPressed() { SetIsFallenTroopsPopupVisible(false); }
    Q_INVOKABLE void OnSpeedUpButtonClicked();
    Q_INVOKABLE void OnExitButtonPressed();

private:
    using TroopCounts = OrderedMap<TroopTypeEnum, int>;

    void MakeAvailable(ItemTypeEnum card) override;
    void SetupRecruitTab();
    void SetupSpells();
    void RefreshEntries();
    void ShowArmy(const TroopCounts& counts);
    TroopCounts CountArmy() const;
    void ShowEquippedSpells(const std::vector<SpellTypeEnum>& spells);
    std::vector<SpellTypeEnum> EquippedSpells() const;
    void SetupArmyStrings();
    void ShowFallenArmy(const ArmyFormationItem* fallen);

    Needs _needs;
    ITutorialService& _tutorial;
    IArmyProvider& _armyProvider;
    const Owned<AlertIconViewModel> _runeArrow, _exitArrow;
    std::string _lastBaseScreen = "PlayerBaseView";
    Scope _formations; // the latest question about them
    bool _isSpeedingUp = false;
    bool _hasPrice = false; // the end of the training
};

} // namespace Palvo
