#include "modules/base/battle/views/BattleUnit.h"

#include "core/Log.h"
#include "engine/scene/SceneObject.h"
#include "modules/base/battle/BattleFrame.h"
#include "modules/base/battle/IBattlePositioner.h"
#include "modules/base/battle/views/BattleStage.h"
#include "modules/base/view/ClearView.h"
#include "world/Figure.h"
#include "world/IModels.h"

#include <algorithm>
#include <cmath>

namespace Palvo {

using namespace Battle;

BattleUnit::BattleUnit(BattleStage& stage, const TroopLooks& looks, const std::string& model)
    : _stage(stage), _looks(looks), _figure(Object().Add<Figure>(model, stage.Models, stage.Visuals)) {
    if (_figure.IsEmpty() && stage.MissingModels.insert(model).second)
        Log::Exception("There is no model " + model, "BattleUnit.SetupUnitModel()");
    _figure.SetTrigger("StartIdle");
    _stage.Sounds.Play(looks.Bank, "PlacedSounds", {}, 0.1f);
}

void BattleUnit::Show(const BattleSnapshot::Unit& unit, const BattleFrame& frame) {
    if (unit.State == BattleUnitState::Dead || unit.CurHealth <= 0) return Die();
    Place(unit, frame);
    if (std::exchange(_state, unit.State) != unit.State) {
        if (unit.State == BattleUnitState::Running) _figure.SetTrigger("StartRun");
        if (unit.State == BattleUnitState::Idle) _figure.SetTrigger("StartIdle");
    }
    _figure.SetSpeed(unit.IsFrozen ? 0 : frame.TimeScale);
    _figure.SetTint(unit.IsFrozen ? _stage.FreezeColor : Color::White());

    const QVector3D place = Object().LocalPosition();
    _stage.Clearing->Show(place + QVector3D(0, 0.5f * _figure.Height(), 0));
    const float above = Flies() ? 2 : 0.5f;
    _stage.Marks.AddHealthBar(place + QVector3D(0, _figure.Height() + above, 0), 0.36f * CellSize,
                              unit.CurHealth, unit.MaxHealth);
    Follow(unit, frame);
}

void BattleUnit::Place(const BattleSnapshot::Unit& unit, const BattleFrame& frame) {
    if (!_isPlaced && !_figure.IsEmpty()) frame.Positioner.SetOutline(*unit.Entry, _figure.Outline());
    QVector3D place = frame.Positioner.GetBattleUnitPosition(*unit.Entry);
    place.setY(_looks.Elevation);
    Object().SetLocalPosition(place);
    if (!Flies() || !_isPlaced || unit.State != BattleUnitState::Idle)
        Object().SetLocalRotation(frame.Positioner.GetBattleUnitRotation(*unit.Entry));
    _isPlaced = true;
}

void BattleUnit::Attack(const BattleAttack&, const BattleFrame&) {
    _figure.SetTrigger("Attack");
    if (_looks.Bank == SoundBank::Axeman) PlaySound("AttackContact", 0.2f);
    if (_looks.Bank != SoundBank::BatteringRam) return PlaySound("AttackSounds", 0.2f);
    constexpr float swing = 0.4f; // of its log, which falls also when the ram has
    _stage.PlayLater(swing, _looks.Bank, "AttackSounds", Object().Position(), 0.2f);
}

void BattleUnit::Die() {
    PlaySound("HurtSounds", 0.1f);
    const float size = std::clamp(_figure.Width() / (0.5f * CellSize), 1.f, 2.5f);
    _stage.Play(_stage.Vfx.TroopDeath(_looks.Type), Object().LocalPosition(), size);
    Object().Destroy();
}

HitPoint BattleUnit::GetHitPoint() { return {Object(), {0, 0.4f * _figure.Height(), 0}}; }

HitPoint BattleUnit::Muzzle() { return {Object(), _figure.PlaceOf("ProjectileMarker")}; }

void BattleUnit::PlaySound(const std::string& list, float pitchRange, size_t clip) {
    const bool isHeardEverywhere =
        _looks.Heard == Hearing::Everywhere || (_looks.Heard == Hearing::DiesLoudly && list == "HurtSounds");
    const BattleSounds::Place place = isHeardEverywhere ? BattleSounds::Place() : Object().Position();
    _stage.Sounds.Play(_looks.Bank, list, place, pitchRange, clip);
}

} // namespace Palvo
