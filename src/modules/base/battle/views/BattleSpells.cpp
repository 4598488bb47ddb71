#include "modules/base/battle/views/BattleSpells.h"

#include "battle/IBattle.h"
#include "core/Errors.h"
#include "engine/scene/SceneObject.h"
#include "modules/base/battle/views/BattleStage.h"
#include "modules/base/view/BaseViewCamera.h"
#include "world/Figure.h"
#include "world/IModels.h"

#include <algorithm>
#include <cmath>

namespace Palvo {

struct SpellLooks {
    SpellTypeEnum Type;
    Ref<AudioClip> SoundsEffects::*Sound;
    Color Tint;           // of the ground
    bool Strikes = false; // once, from the sky
};

namespace {

const SpellLooks looks[] = {
    {SpellTypeEnum::HealSpell, &SoundsEffects::HealSpellSound, {0.45f, 0.95f, 0.5f, 0.4f}},
    {SpellTypeEnum::FreezeSpell, &SoundsEffects::FreezeSpellSound, {0.5f, 0.85f, 1, 0.5f}},
    {SpellTypeEnum::FireballSpell, &SoundsEffects::FireballSpellSound, {0.25f, 0.16f, 0.12f, 0.5f}, true},
    {SpellTypeEnum::RageSpell, &SoundsEffects::RageSpellSound, {1, 0.4f, 0.3f, 0.4f}},
    {SpellTypeEnum::MegaHealSpell, &SoundsEffects::HealSpellSound, {0.95f, 0.95f, 0.4f, 0.4f}},
    {SpellTypeEnum::MegaFreezeSpell, &SoundsEffects::FreezeSpellSound, {0.6f, 0.65f, 1, 0.5f}},
};

constexpr float scorchTime = 1.5f; // what a fireball leaves on the ground
constexpr float fadeTime = 0.4f;

} // namespace

void BattleSpells::Add(const Battle::BattleSpellEntry& spell, const SpellLevelStat& figures,
                       const QVector3D& place) {
    const SpellTypeEnum spellType = spell.SpellType;
    const auto* found = std::find_if(std::begin(looks), std::end(looks),
                                     [spellType](const auto& one) { return one.Type == spellType; });
    if (found == std::end(looks)) throw Error("SpellTypeEnum " + ToString(spellType) + " not supported!");
    SceneObject& object = _stage.Ground.AddChild(ToString(spellType));
    object.SetLocalPosition(place);
    auto effect = std::make_unique<HeldEffect>(object, _stage.Objects, "BattleSpell.CreateEffect()",
                                               [this, spellType] { return _stage.Vfx.Spell(spellType); });
    const float radius = float(figures.AoERange) / Battle::IBattle::TileGridSizeMultiplier;
    const float seconds = found->Strikes ? scorchTime : float(figures.AoEDuration.TotalSeconds());
    _spells.push_back({found, place, spell.DeployAtTime, radius, seconds, object, std::move(effect)});
    _stage.Sounds.Play(found->Sound, 0.1f);
}

void BattleSpells::Show(float battleTime) {
    for (BattleSpell& spell : _spells) {
        const float seconds = battleTime - spell.AtTime;
        const bool strikes = spell.Looks->Strikes;
        if (seconds < 0) {
            if (strikes) Fall(spell, -seconds);
            continue;
        }
        if (!std::exchange(spell.HasBegun, true)) Begin(spell);
        const float left = spell.Seconds - seconds;
        if (left <= 0 && spell.Effect->IsPlaying()) spell.Effect->Stop();
        const float strength = std::clamp(std::min(seconds, left) / fadeTime, 0.f, 1.f);
        if (strength == 0) continue;
        Color tint = spell.Looks->Tint;
        tint.A *= strength;
        const float growth = 1 - std::pow(1 - std::min(seconds / fadeTime, 1.f), 2.f);
        _stage.Marks.AddSign("SpellArea", spell.Place + QVector3D(0, 0.35f, 0),
                             spell.Radius * (strikes ? 1 : growth), tint);
    }
}

// A ball of fire comes from the sky.
void BattleSpells::Fall(BattleSpell& spell, float secondsLeft) {
    if (!spell.Object) return;
    const QVector3D speed(-12, -55, 12);
    const QVector3D above(0, 2, 0);
    if (!spell.Object->Find<Figure>()) {
        spell.Object->Add<Figure>("Meteor", _stage.Models, _stage.Visuals);
        spell.Object->SetLocalRotation(QQuaternion::fromDirection(speed.normalized(), {0, 1, 0}));
    }
    spell.Object->SetLocalPosition(spell.Place + above - speed * secondsLeft);
}

void BattleSpells::Begin(BattleSpell& spell) {
    if (!spell.Object) return;
    if (auto* meteor = spell.Object->Find<Figure>()) {
        meteor->SetTint({1, 1, 1, 0});
        spell.Object->SetLocalPosition(spell.Place);
        spell.Object->SetLocalRotation({});
        _stage.Camera->ShakeCamera();
    }
    spell.Effect->Play();
}

void BattleSpells::Clear() {
    for (const BattleSpell& spell : _spells)
        if (spell.Object) spell.Object->Destroy(2);
    _spells.clear();
}

} // namespace Palvo
