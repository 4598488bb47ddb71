#pragma once

#include "core/Ref.h"
#include "modules/empire/war/StrongholdWarAttackPopupViewModel.h"
#include "modules/empire/war/StrongholdWarAttackResultsPopupViewModel.h"
#include "modules/empire/war/StrongholdWarCompletePopupViewModel.h"
#include "modules/empire/war/StrongholdWarDetailsEmpireEntryViewModel.h"
#include "modules/empire/war/StrongholdWarEmpireDetailPopupViewModel.h"

#include <string_view>

namespace Palvo {

class IDialogService;
class IEmpireCityService;
class ITextProvider;
class WayToStronghold;
enum class StrongholdWarEntryIntent : int32_t;
struct SetEmpireCityServiceEmpireServiceEntrySignal;
struct StrongholdWarEntryIntentSignal;

// The war of the player's empire against another one: who leads, what is attacked next, how long it goes on.
class StrongholdWarDetailsViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(bool, IsUpcoming, false)
    QUIET_PROPERTY(bool, IsOver, false)
    COMPUTED(double, SecondsLeft)              // until it begins, or ends
    QUIET_PROPERTY(bool, IsScouting, false)    // one of the strongholds
    QUIET_PROPERTY(bool, IsChestActive, false) // shows what the winners get
    QUIET_PROPERTY(QVariantList, ChestContent) // of each its kind and how many
    QUIET_PROPERTY(QVariantList, ChestCards)   // of each its rarity and how many
    PROPERTY(Palvo::StrongholdWarDetailsEmpireEntryViewModel*, PlayerEmpireEntry)
    PROPERTY(Palvo::StrongholdWarDetailsEmpireEntryViewModel*, OpponentEmpireEntry)
    PROPERTY(Palvo::StrongholdWarAttackPopupViewModel*, AttackPopup)
    PROPERTY(Palvo::StrongholdWarAttackResultsPopupViewModel*, AttackResultsPopup)
    PROPERTY(Palvo::StrongholdWarEmpireDetailPopupViewModel*, EmpireDetailPopup)
    PROPERTY(Palvo::StrongholdWarCompletePopupViewModel*, CompletePopup)
public:
    struct Needs {
        IEmpireService& Empires;
        IEmpireCityService& City;
        StrongholdWarEntryIntentSignal& Intent;
        SetEmpireCityServiceEmpireServiceEntrySignal& SetEmpire;
        WayToStronghold& Way;
        Palvo::Navigator& Navigator;
        IDialogService& Dialogs;
        ITextProvider& Texts;
        StrongholdWarAttackPopupViewModel& Attack;
        StrongholdWarAttackResultsPopupViewModel& Results;
        StrongholdWarEmpireDetailPopupViewModel& EmpireDetail;
        StrongholdWarCompletePopupViewModel& Complete;
    };
    explicit StrongholdWarDetailsViewModel(const Needs& needs);

    void OnOpened(std::string_view previous);
    void OnClosed();
    Q_INVOKABLE void OnRewardInfoButtonPressed();
    Q_INVOKABLE void OnChestCloseButtonPressed() { SetIsChestActive(false); }
    Q_INVOKABLE void OnAttackButtonPressed();
    Q_INVOKABLE void OnCloseButtonPressed();

private:
    void Take(const Ref<EventDetails>& event);
    void OpenPopups(StrongholdWarEntryIntent wanted);
    void EndIfOver();
    void LookForCrate();
    void LookAt(int tier, bool isEnemyBase);
    void StopScouting();
    void ShowEmpire(bool isOpponent);

    const Needs _needs;
    Ref<EventDetails> _war; // or none
    StrongholdWarEntryIntent _intent{};
    bool _isOpen = false;
};

} // namespace Palvo
