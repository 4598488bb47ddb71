#include "modules/empire/buildings/ImperialBuildingIdentifier.h"

#include "core/Frames.h"
#include "engine/scene/Scene.h"
#include "modules/empire/EmpireCitySignals.h"
#include "modules/empire/EmpireCityState.h"
#include "modules/empire/buildings/ImperialBuildingServices.h"
#include "modules/empire/city/EmpireCityViewCamera.h"
#include "protocol/enumerations/Notifications.h"
#include "stores/inbox/IAlertIconService.h"
#include "ui/contracts/ISoundProvider.h"
#include "ui/contracts/ISoundService.h"
#include "ui/contracts/SoundTables.h"
#include "world/MaterialFloatProperty.h"
#include "world/WorldObjects.h"

#include <algorithm>

namespace Palvo {
namespace {

constexpr float glowSpeed = 5; // a second

} // namespace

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
    if (_rebuilt.Model) _rebuilt.Model->SetActive(_isActive);
    if (_ruin.Model) _ruin.Model->SetActive(!_isActive);
}

void ImperialBuildingIdentifier::SetIsActive(bool isActive) {
    if (isActive == _isActive) return;
    _isActive = isActive;
    ShowLook();
}

void ImperialBuildingIdentifier::OnBuildingHighlighted() { _isHighlighted = true; }

void ImperialBuildingIdentifier::OnBuildingPressed() {
    if (std::exchange(_isHighlighted, false) &&
        _services.State.CurrentState() == EmpireCityState::Default) {
        _services.Sounds.SoundsEffects().Then(this, [this](const Ref<SoundsEffects>& sounds) {
            _services.SoundService.PlayEffect(sounds->DefaultButtonSound);
        });
        _services.Pressed.Fire(_type);
    }
    if (_type == ImperialBuildingTypeEnum::ImperialPort)
        _services.Alerts.DismissAlertIcons({AlertTypeEnum::EmpireStarShipmentClaimable});
}

void ImperialBuildingIdentifier::Update() {
    if (_services.Camera.IsPanning || _services.Camera.IsZooming) _isHighlighted = false;
    const float wanted = _isHighlighted ? 1 : 0;
    if (_glow == wanted) return;
    const float step = Object().OwnScene().Loop().DeltaTime() * glowSpeed;
    _glow = std::clamp(wanted, _glow - step, _glow + step);
    for (const Look& look : {_rebuilt, _ruin})
        if (look.Glow) look.Glow->SetMaterialValue(_glow);
}

} // namespace Palvo
