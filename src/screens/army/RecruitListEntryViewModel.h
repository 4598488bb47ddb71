#pragma once

#include "core/Container.h"
#include "engine/views/ViewModel.h"
#include "protocol/enumerations/Army.h"

#include <functional>

namespace Palvo::inline Api::inline Poco {
struct TroopUnit;
}

namespace Palvo {

class Armory;
class BarracksViewModel;
class ErrorNotices;
class IArmyProvider;
class IBarracksHandler;
class ITextProvider;
class Navigator;
class SoldierInfoViewModel;
struct SpellInfoViewModelSetupSignal;

// What recruiting a troop or equipping a spell needs.
struct RecruitServices {
    Palvo::Armory& Armory;
    IArmyProvider& ArmyProvider;
    ErrorNotices& Notices;
    ITextProvider& Texts;
    Palvo::Navigator& Navigator;
    SpellInfoViewModelSetupSignal& ShowSpell;
    Lazy<IBarracksHandler> Handler;
    Lazy<BarracksViewModel> Barracks;
    Lazy<SoldierInfoViewModel> SoldierInfo;

    // Nobody recruits while all barracks are under construction: then the player is told so instead.
    void IfBarracksAreOpen(Owner* owner, std::function<void()> recruit);
};

// A kind of troop that the barracks can train.
class RecruitListEntryViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(int, MercenaryType, 0)
    QUIET_PROPERTY(QString, RecruitName)
    QUIET_PROPERTY(int, RecruitPrice, 100) // gold
    QUIET_PROPERTY(int, ArmySpace, 0)
    QUIET_PROPERTY(int, Level, 0)
    QUIET_PROPERTY(bool, CanAffordGoldCost, false)
    QUIET_PROPERTY(bool, HasRoom, true)
    QUIET_PROPERTY(bool, Available, false) // the player has its card, which has been revealed
public:
    RecruitListEntryViewModel(TroopTypeEnum troopType, RecruitServices& services);

    TroopTypeEnum Troop() const { return TroopTypeEnum(GetMercenaryType()); }
    // Shows what the player has by now.
    void Refresh(float roomLeft);
    Q_INVOKABLE void OnRecruitIconPressed();
    Q_INVOKABLE void OnInfoIconPressed();

private:
    void Recruit();
    // At the player's level; those of the first one are worth knowing before the card is found.
    const TroopUnit* Stats() const;

    RecruitServices& _services;
};

// A kind of spell that the army can take along.
class SpellRecruitListEntryViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(int, SpellItemType, 0)
    QUIET_PROPERTY(QString, SpellName)
    QUIET_PROPERTY(int, Count, 0)
    QUIET_PROPERTY(int, ArmySpace, 0)
    QUIET_PROPERTY(bool, HasRoom, true)
    QUIET_PROPERTY(bool, Available, false)
    QUIET_PROPERTY(bool, IsEquipped, false)
public:
    SpellRecruitListEntryViewModel(SpellTypeEnum spellType, RecruitServices& services);

    Event<> OnSpellEquipped;

    SpellTypeEnum Spell() const { return SpellTypeEnum(GetSpellItemType()); }
    void Refresh(float roomLeft);
    Q_INVOKABLE void OnEquipIconPressed();
    Q_INVOKABLE void OnInfoButtonPressed();

private:
    RecruitServices& _services;
};

} // namespace Palvo
