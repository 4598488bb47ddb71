#pragma once

#include "core/Owned.h"
#include "engine/views/ViewModel.h"

#include <vector>

namespace Palvo::inline Api::inline Poco {
struct SpellLevelStat;
}

namespace Palvo {

class ISpellService;
class ITextProvider;
class Navigator;
struct SpellInfoViewModelSetupSignal;

// One of the figures of a spell, in words.
class SpellInfoStatEntryViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(QString, StatName)
    QUIET_PROPERTY(QString, StatValue)
};

// The page of a spell: what it does, how long and how often.
class SpellInfoViewModel final : public ViewModel {
    Q_OBJECT
    OWN_PROPERTY(int, SpellItemType, 0)
    QUIET_PROPERTY(QString, SpellName)
    PROPERTY(Palvo::SpellInfoStatEntryViewModel*, StatOne)   // what this kind is cast for
    PROPERTY(Palvo::SpellInfoStatEntryViewModel*, StatTwo)   // duration
    PROPERTY(Palvo::SpellInfoStatEntryViewModel*, StatThree) // cooldown
    PROPERTY(Palvo::SpellInfoStatEntryViewModel*, Radius)
    PROPERTY(Palvo::SpellInfoStatEntryViewModel*, HousingSpace)
    PROPERTY(Palvo::SpellInfoStatEntryViewModel*, CooldownIncrease) // with each cast of a battle
public:
    SpellInfoViewModel(ISpellService& spells, ITextProvider& texts, Navigator& navigator,
                       SpellInfoViewModelSetupSignal& setup);

    Q_INVOKABLE void OnCloseButtonPressed();

private:
    using Entry = SpellInfoStatEntryViewModel;
    using Show = void (Entry::*)(const QString&);

    void ShowStats(const SpellLevelStat& stats);
    void ShowEffect(const SpellLevelStat& stats);
    // What a missing text leaves empty stays as it is.
    void Ask(const std::string& key, const std::string& builtIn, Entry* entry, Show show);

    ISpellService& _spells;
    ITextProvider& _texts;
    Navigator& _navigator;
    std::vector<Owned<Entry>> _entries;
    Scope _asked;          // for the spell on show
    bool _isKnown = false; // its figures have come
};

} // namespace Palvo
