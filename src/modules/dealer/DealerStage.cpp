#include "modules/dealer/DealerStage.h"

#include "core/ITime.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "stores/map/MapSignals.h"
#include "world/IModels.h"
#include "world/ModelAnimator.h"
#include "world/WorldObjects.h"

#include <algorithm>
#include <cmath>
#include <random>

namespace Palvo {
namespace {

constexpr float widthSeen = 4.3f * CellSize, heightSeen = 7.4f * CellSize; // at least
constexpr float fieldOfView = 30;
constexpr float pitch = 9;
constexpr float middle = 1.55f * CellSize; // the buttons cover the foot of the picture
constexpr float whirl = 1.6f;              // seconds

float NextSigh() {
    static std::minstd_rand chance{std::random_device()()};
    return std::uniform_real_distribution(1.5f, 10.f)(chance);
}

} // namespace

DealerStage::DealerStage(Camera& camera, const Needs& needs)
    : _camera(camera), _needs(needs), _untilSigh(NextSigh()) {
    camera.SetView("DealerSceneView");
    camera.SetFieldOfView(fieldOfView);
    WorldLook look;
    look.Light = {1, 0.86f, 0.74f};
    look.Ambient = {0.62f, 0.53f, 0.74f};
    look.LightAngles = {24, 212, 0}; // below the awning
    camera.SetLook(look);
    needs.DrawCard.Subscribe(this, [this] { Whirl(); });
}

Promise<> DealerStage::Initialize() {
    return _needs.Models.Load().Then(this, [this] {
        if (!_dealer) Build();
    });
}

void DealerStage::Build() {
    const auto add = [this](const char* model) { return _needs.Objects.AddModel(Object(), model); };
    add("DealerMeadow");
    add("DealerCart");
    if (SceneObject* cards = add("DealerCards")) _cards = cards->Find<ModelAnimator>();
    if (SceneObject* dealer = add("Dealer")) {
        dealer->SetLocalPosition(QVector3D(0, 0.74f, -0.5f) * CellSize);
        dealer->SetLocalScale({2.2f, 2.2f, 2.2f});
        _dealer = dealer->Find<ModelAnimator>();
        if (_dealer) _dealer->SetTrigger("StartIdle");
    }
}

void DealerStage::Whirl() {
    _whirl = whirl;
    if (_dealer) _dealer->SetTrigger("Deal");
}

void DealerStage::Update() {
    if (_camera.PixelSize() != _windowSize) LookAtCart();
    const float seconds = _needs.Time.DeltaTime();
    _whirl = std::max(0.f, _whirl - seconds);
    if (_cards) _cards->SetSpeed(1 + 14 * _whirl / whirl);
    _untilSigh -= seconds;
    if (_untilSigh > 0) return;
    _untilSigh = NextSigh();
    if (_dealer && _whirl == 0) _dealer->SetTrigger("StartSigh");
}

// All of the cart is to be seen, also on a narrow screen.
void DealerStage::LookAtCart() {
    _windowSize = _camera.PixelSize();
    const float height =
        std::max(heightSeen, widthSeen * float(_windowSize.height() / std::max(1., _windowSize.width())));
    const QQuaternion look = QQuaternion::fromEulerAngles(pitch, 180, 0);
    const float distance = height / 2 / std::tan(fieldOfView / 114.59f);
    _camera.Object().SetPosition(Object().Position() + QVector3D(0, middle, 0) -
                                 look.rotatedVector({0, 0, distance}));
    _camera.Object().SetRotation(look);
}

} // namespace Palvo
