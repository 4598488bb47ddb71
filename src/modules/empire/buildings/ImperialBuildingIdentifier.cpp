#include "modules/empire/buildings/ImperialBuildingIdentifier.h"

#include "core/Frames.h"
#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "engine/scene/Scene.h"
#include "foundation/contracts/IDialogService.h"
#include "modules/empire/EmpireCitySignals.h"
#include "modules/empire/EmpireCityState.h"
#include "modules/empire/buildings/ImperialBuildingServices.h"
#include "modules/empire/buildings/PortOverlays.h"
#include "stores/inbox/IAlertIconService.h"
#include "ui/Texts.h"
#include "ui/contracts/ISoundProvider.h"
#include "ui/contracts/ISoundService.h"
#include "ui/contracts/SoundTables.h"
#include "world/HeldEffect.h"
#include "world/IModels.h"
#include "world/MaterialFloatProperty.h"
#include "world/ModelAnimator.h"
#include "world/ParticleEffect.h"
#include "world/WorldObjects.h"

#include <algorithm>
#include <cmath>

namespace Palvo {
namespace {

constexpr float glowSpeed = 5; // a second
constexpr float effectScale = 2;
constexpr float riseSeconds = 1.3f;
constexpr float sinkShare = 0.4f;             // of that time, in which the ruin goes
const QVector3D bubblePlace(1.4f, 2.5f, -1);  // over the port, in cells
const QVector3D newStarsPlace(1.2f, 2, 3.7f); // over its ship

} // namespace

// In the order in which they are told.
const OrderedMap<ImperialBuildingTypeEnum, AlertTypeEnum>& UnlockAlerts() {
    using Type = ImperialBuildingTypeEnum;
    static const OrderedMap<Type, AlertTypeEnum> alerts = {
        {Type::ImperialPort, AlertTypeEnum::ImperialPortUnlocked},
        {Type::SpellLab, AlertTypeEnum::ImperialSpellLabUnlocked},
        {Type::TradingHut, AlertTypeEnum::ImperialTradingHutUnlocked},
        {Type::ImperialVillage, AlertTypeEnum::ImperialVillageUnlocked},
        {Type::SummoningTree, AlertTypeEnum::ImperialSummoningTreeUnlocked}};
    return alerts;
}

ImperialBuildingIdentifier::ImperialBuildingIdentifier(ImperialBuildingTypeEnum type,
                                                       ImperialBuildingServices& services)
    : _type(type), _services(services), _rebuilt(AddLook(ToString(type))),
      _ruin(AddLook(ToString(type) + "Ruin")) {
    ShowLook();
}

ImperialBuildingIdentifier::Look ImperialBuildingIdentifier::AddLook(const std::string& recipe) {
    SceneObject* model = _services.Objects.AddModel(Object(), recipe);
    return {model, model ? &model->Add<MaterialFloatPropertyAnimationEvaluator>() : nullptr};
}

void ImperialBuildingIdentifier::ShowLook() {
    const bool isRebuilt = _isActive && !_awaitsEffects;
    if (_rebuilt.Model) _rebuilt.Model->SetActive(isRebuilt);
    if (_ruin.Model) _ruin.Model->SetActive(!isRebuilt);
    if (_type == ImperialBuildingTypeEnum::ImperialPort && isRebuilt && !_newStars) {
        SceneObject& place =
            _rebuilt.Model ? _rebuilt.Model->AddChild("Bubble") : Object().AddChild("Bubble");
        place.SetLocalPosition(bubblePlace * CellSize);
        place.Add<BattleStarShipmentBubbleViewModel>(_services);
        SceneObject& ship = Object().AddChild("NewStars");
        ship.SetLocalPosition(newStarsPlace * CellSize);
        _newStars = &ship.Add<NewBattleStarsTextContainerViewModel>(_services.Overlays);
    }
}

void ImperialBuildingIdentifier::SetIsActive(bool isActive) {
    if (isActive == _isActive) return;
    _isActive = isActive;
    ShowLook();
}

void ImperialBuildingIdentifier::OnBuildingHighlighted() { _isHighlighted = true; }

void ImperialBuildingIdentifier::OnBuildingPressed() {
    if (std::exchange(_isHighlighted, false) && _services.State.CurrentState() == EmpireCityState::Default) {
        PlaySound(&SoundsEffects::DefaultButtonSound);
        _services.Pressed.Fire(_type);
    }
    if (_type == ImperialBuildingTypeEnum::ImperialPort)
        _services.Alerts.DismissAlertIcons({AlertTypeEnum::EmpireStarShipmentClaimable});
}

void ImperialBuildingIdentifier::PlaySound(Ref<AudioClip> SoundsEffects::*clip) {
    _services.Sounds.SoundsEffects()
        .Then(this,
              [this, clip](const Ref<SoundsEffects>& sounds) {
                  return _services.SoundService.PlayEffect((*sounds).*clip).WithoutValue();
              })
        .Catch(this, [](const std::exception&) {}); // it is silent then
}

void ImperialBuildingIdentifier::Update() {
    if (_rising) Rise();
    const float wanted = _isHighlighted ? 1 : 0;
    if (_glow == wanted) return;
    const float step = Object().OwnScene().Loop().DeltaTime() * glowSpeed;
    _glow = std::clamp(wanted, _glow - step, _glow + step);
    for (const Look& look : {_rebuilt, _ruin})
        if (look.Glow) look.Glow->SetMaterialValue(_glow);
}

// Its effects

void ImperialBuildingIdentifier::AwaitUnlockEffects() {
    _awaitsEffects = true;
    ShowLook();
}

Promise<> ImperialBuildingIdentifier::PlayUnlockEffects() {
    const AlertTypeEnum* alert = UnlockAlerts().Find(_type);
    if (alert) _services.Alerts.DismissAlertIcons({*alert});
    PlaySound(&SoundsEffects::BuildingCompleteSound);
    TellRebuilt();
    _rising = 0;
    const bool isPort = _type == ImperialBuildingTypeEnum::ImperialPort;
    const IVfxProvider::Vfx vfx =
        isPort ? _services.Vfx.ImperialBoatRepairComplete() : _services.Vfx.ImperialRepairComplete();
    return vfx
        .Then(&_effects,
              [this](const Ref<const Asset>& effect) {
                  _particles = PlayOnce(Object(), _services.Objects, *effect, effectScale);
                  return _services.Timers.While(&_effects, [this] { return bool(_particles); });
              })
        .Catch(&_effects, [this](const std::exception& error) { // the building rises without it
            Log::Exception(error, "Failed to play empire building unlock effect");
            return _services.Timers.Wait(&_effects, riseSeconds);
        });
}

void ImperialBuildingIdentifier::TellRebuilt() {
    GetTextOr(_services.Texts, this, "ImperialBuildingTypeEnum." + std::to_string(int32_t(_type)),
              "ImperialBuilding")
        .Then(this,
              [this](const std::string& name) {
                  return GetTextOr(_services.Texts, this, TextWithArgs("BuildingRebuilt", {name}),
                                   name + " Rebuilt!");
              })
        .Then(this, [this](const std::string& text) {
            _services.Dialogs.ShowText(text, 1.5f, false, NoticeHeight);
        });
}

Promise<> ImperialBuildingIdentifier::PlayCityEntranceEffects() {
    if (!_newStars || !_isActive) return Promise<>::Resolved();
    return _services.Alerts.CheckActiveAlertIcons({AlertTypeEnum::EmpireStarShipmentContributions})
        .Then(&_effects,
              [this](int32_t count) {
                  if (count < 1) return;
                  _services.Alerts.DismissAlertIcons({AlertTypeEnum::EmpireStarShipmentContributions});
                  _newStars->SetNewStarAmount(count);
                  _newStars->SetNewStarAmountTrigger(true);
                  LetShipEnter();
              })
        .Catch(&_effects, [](const std::exception& error) {
            Log::Exception(error, "Failed to play city entrance effects");
        });
}

void ImperialBuildingIdentifier::LetShipEnter() {
    if (auto* animator = _rebuilt.Model ? _rebuilt.Model->Find<ModelAnimator>() : nullptr)
        animator->SetTrigger("Enter");
}

void ImperialBuildingIdentifier::StopEffects() {
    _effects.Renew();
    if (_particles) _particles->Object().Destroy();
    _rising.reset();
    EndWait();
    for (const Look& look : {_rebuilt, _ruin})
        if (look.Model) look.Model->SetLocalScale({1, 1, 1});
}

void ImperialBuildingIdentifier::EndWait() {
    if (std::exchange(_awaitsEffects, false)) ShowLook();
}

// The ruin trembles and sinks, and the building springs up in its place.
void ImperialBuildingIdentifier::Rise() {
    *_rising += Object().OwnScene().Loop().DeltaTime();
    const float share = std::min(1.f, *_rising / riseSeconds);
    if (share < sinkShare) {
        const float tremble = 1 + 0.03f * std::sin(*_rising * 70);
        if (_ruin.Model) _ruin.Model->SetLocalScale({tremble, 1 - 0.5f * share / sinkShare, 2 - tremble});
        return;
    }
    if (_awaitsEffects && _type == ImperialBuildingTypeEnum::ImperialPort) LetShipEnter();
    EndWait();
    const float left = (share - sinkShare) / (1 - sinkShare) - 1;
    const float height = 1 + 2.7f * left * left * left + 1.7f * left * left; // a little too high first
    const float width = 0.6f + 0.4f * height;
    if (_rebuilt.Model) _rebuilt.Model->SetLocalScale({width, std::max(height, 0.02f), width});
    if (share < 1) return;
    if (_ruin.Model) _ruin.Model->SetLocalScale({1, 1, 1});
    _rising.reset();
}

} // namespace Palvo
