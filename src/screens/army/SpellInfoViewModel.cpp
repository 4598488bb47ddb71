#include "screens/army/SpellInfoViewModel.h"

#include "core/Log.h"
#include "foundation/TimeExtensions.h"
#include "screens/Navigator.h"
#include "screens/army/ArmySignals.h"
#include "stores/army/ISpellService.h"
#include "ui/Texts.h"

#include <cmath>

namespace Palvo {
namespace {

constexpr double LargestSmallRadius = 10, LargestMediumRadius = 20;

QString AsNumber(double value) { return QString::number(value, 'g', 15); }
QString AsPercentage(double share) { return AsNumber(std::round(share * 10'000) / 100) + "%"; }
// What a factor adds: 1.25 is 25%. One below 1 is a share, such as of a troop's health.
QString AsIncrease(double factor) { return AsPercentage(factor < 1 ? factor : factor - 1); }

std::string EffectOf(SpellTypeEnum spell) {
    switch (spell) {
    case SpellTypeEnum::HealSpell:
    case SpellTypeEnum::MegaHealSpell:
        return "Healing Per Second";
    case SpellTypeEnum::FreezeSpell:
    case SpellTypeEnum::MegaFreezeSpell:
        return "Enemy Movement Speed";
    case SpellTypeEnum::FireballSpell:
        return "Damage";
    case SpellTypeEnum::RageSpell:
        return "Troop Attack Damage";
    default:
        return "";
    }
}

QString FriendlyText(TimeSpan span) {
    return QString::fromStdString(TimeSpanExtensions::ToFriendlyString(span));
}

} // namespace

SpellInfoViewModel::SpellInfoViewModel(ISpellService& spells, ITextProvider& texts, Navigator& navigator,
                                       SpellInfoViewModelSetupSignal& setup)
    : _spells(spells), _texts(texts), _navigator(navigator) {
    for (auto set : {&SpellInfoViewModel::SetStatOne, &SpellInfoViewModel::SetStatTwo,
                     &SpellInfoViewModel::SetStatThree, &SpellInfoViewModel::SetRadius,
                     &SpellInfoViewModel::SetHousingSpace, &SpellInfoViewModel::SetCooldownIncrease})
        (this->*set)(_entries.emplace_back(MakeOwned<Entry>()).get());
    setup.Subscribe(this, [this](SpellTypeEnum spell) { SetSpellItemType(int(spell)); });
}

void SpellInfoViewModel::SetSpellItemType(int const& value) {
    if (value == GetSpellItemType() && _isKnown) return;
    _valueSpellItemType = value;
    OnPropertyChanged("SpellItemType");
    _asked.Renew();
    _isKnown = false;
    for (const Owned<Entry>& entry : _entries) {
        entry->SetStatName("");
        entry->SetStatValue("");
    }
    const std::string name = "ItemTypeEnum." + std::to_string(value);
    GetTextOr(_texts, &_asked, name, ToString(SpellTypeEnum(value)))
        .Then(&_asked, [this](const std::string& text) { SetSpellName(QString::fromStdString(text)); });
    _spells.GetSpellStat(SpellTypeEnum(value), 1)
        .Then(&_asked, [this](const SpellLevelStat& stats) { ShowStats(stats); })
        .Catch(&_asked, [](const std::exception& error) {
            Log::Exception(error, "SpellInfoViewModel.SpellItemType: Failed to get the spell's figures!");
        });
}

void SpellInfoViewModel::Ask(const std::string& key, const std::string& builtIn, Entry* entry, Show show) {
    GetTextOr(_texts, &_asked, key, builtIn).Then(&_asked, [entry, show](const std::string& text) {
        if (!text.empty()) (entry->*show)(QString::fromStdString(text));
    });
}

void SpellInfoViewModel::ShowStats(const SpellLevelStat& stats) {
    _isKnown = true;
    const std::string spell = std::to_string(GetSpellItemType());
    const auto name = [this](Entry* entry, const std::string& key, const char* builtIn) {
        Ask("SpellInfoView." + key + ".StatName", builtIn, entry, &Entry::SetStatName);
    };
    ShowEffect(stats);
    name(GetStatTwo(), "StatTwo." + spell, "Duration");
    if (stats.AoEDuration >= TimeSpan::FromSeconds(1))
        GetStatTwo()->SetStatValue(FriendlyText(stats.AoEDuration));
    else
        Ask("Instant", "Instant", GetStatTwo(), &Entry::SetStatValue);
    name(GetStatThree(), "StatThree." + spell, "Cooldown");
    GetStatThree()->SetStatValue(FriendlyText(stats.BaseCooldown));
    name(GetRadius(), "Radius", "Radius");
    const std::string radius = stats.AoERange <= LargestSmallRadius    ? "Small"
                               : stats.AoERange <= LargestMediumRadius ? "Medium"
                                                                       : "Large";
    Ask("SpellInfoView.Radius." + radius, radius, GetRadius(), &Entry::SetStatValue);
    name(GetHousingSpace(), "HousingSpace", "Housing Space");
    GetHousingSpace()->SetStatValue(QString::number(stats.ArmySpace));
    name(GetCooldownIncrease(), "CooldownIncrease", "Cooldown Increase");
    GetCooldownIncrease()->SetStatValue(FriendlyText(stats.CooldownAdditive));
}

void SpellInfoViewModel::ShowEffect(const SpellLevelStat& stats) {
    const auto spell = SpellTypeEnum(GetSpellItemType());
    const std::string key = "SpellInfoView.StatOne." + std::to_string(GetSpellItemType());
    Ask(key + ".StatName", EffectOf(spell), GetStatOne(), &Entry::SetStatName);
    switch (spell) {
    case SpellTypeEnum::HealSpell:
    case SpellTypeEnum::MegaHealSpell:
        return GetStatOne()->SetStatValue(stats.AoEOperator == BuffOperatorEnum::Multiplier
                                              ? AsIncrease(stats.AoEHealth)
                                              : AsNumber(stats.AoEHealth));
    case SpellTypeEnum::FireballSpell:
        return GetStatOne()->SetStatValue(AsNumber(stats.AoEAttackPower));
    case SpellTypeEnum::RageSpell:
        return GetStatOne()->SetStatValue("+" + AsIncrease(stats.AoEAttackPower));
    case SpellTypeEnum::FreezeSpell:
    case SpellTypeEnum::MegaFreezeSpell:
        return Ask(key + ".StatValue", "0%", GetStatOne(), &Entry::SetStatValue);
    default:
        return Ask(key + ".StatValue", "", GetStatOne(), &Entry::SetStatValue);
    }
}

void SpellInfoViewModel::OnCloseButtonPressed() { _navigator.Back(); }

} // namespace Palvo

#include "moc_SpellInfoViewModel.cpp"
