#pragma once

#include "core/Ref.h"
#include "engine/views/ViewModel.h"
#include "protocol/enumerations/Army.h"
#include "ui/OwnedRows.h"

namespace Palvo::inline Api::inline Poco {
struct BarrackUnit;
}

namespace Palvo {

class Armory;
class GameStateSignal;
class IArmyProvider;
class Navigator;
struct BarracksExitIntentSignal;
struct RecruitServices;

// Troops of one kind that are ready.
class MatchmakingReadyTroopViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(int, TroopType, 0)
    QUIET_PROPERTY(int, Count, 0)
public:
    MatchmakingReadyTroopViewModel(TroopTypeEnum type, int count)
        : _valueTroopType(int(type)), _valueCount(count) {}
};

// A spell that the army takes along.
class MatchmakingDeployableSpellViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(int, SpellType, 0)
    QUIET_PROPERTY(int, Count, 0)
public:
    MatchmakingDeployableSpellViewModel(SpellTypeEnum type, int count)
        : _valueSpellType(int(type)), _valueCount(count) {}
};

// The army with which the player would attack now, on the screens from which they do.
class ArmyFrameSubViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(QString, ArmySizeText, "[?/?]")
    QUIET_PROPERTY(bool, IsKnown, false)
    OWNED_ROWS(MatchmakingReadyTroopViewModel, AvailableTroops)
    OWNED_ROWS(MatchmakingDeployableSpellViewModel, AvailableSpells)
public:
    struct Needs {
        IArmyProvider& ArmyProvider;
        Palvo::Armory& Armory;
        RecruitServices& Recruiting;
        Palvo::Navigator& Navigator;
        GameStateSignal& GameState;
        BarracksExitIntentSignal& BarracksExitIntent;
    };
    explicit ArmyFrameSubViewModel(const Needs& needs);

    void UpdateTroopCounts();
    Q_INVOKABLE void OnRecruitButtonClicked();

private:
    void Show(const std::vector<Ref<BarrackUnit>>& units);

    const Needs _needs;
};

} // namespace Palvo
