#include "modules/base/buildings/RadiusController.h"

#include "engine/render/Collider.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/SceneObject.h"
#include "ui/contracts/ICountLerpController.h"

namespace Palvo {

RadiusController::RadiusController(float maxSize, ICountLerpController& countLerpController)
    : MaxSize(maxSize), _countLerpController(countLerpController) {
    Object().SetLocalPosition({0, 0.2f, 0});
    Object().SetLocalScale({0, 0, 0});
    if (auto* renderer = Object().Find<MeshRenderer>()) renderer->SetCastsShadow(false);
    // The cells below stay within reach of the finger.
    if (auto* collider = Object().Find<Collider>()) collider->Destroy();
}

void RadiusController::Show() {
    Object().SetActive(true);
    GrowTo(MaxSize);
}

void RadiusController::Hide() {
    GrowTo(0).Then(&_growing, [this] {
        if (Object().LocalScale().x() < 0.1f) Object().SetActive(false);
    });
}

Promise<> RadiusController::GrowTo(float size) {
    _growing.Renew();
    return _countLerpController.CountTo(
        &_growing,
        [this](Decimal scale) {
            const auto uniform = float(scale.ToDouble());
            Object().SetLocalScale({uniform, uniform, uniform});
        },
        Decimal(Object().LocalScale().x()), Decimal(size), 0.2f);
}

} // namespace Palvo
