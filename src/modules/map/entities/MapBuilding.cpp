#include "modules/map/entities/MapBuilding.h"

#include "core/PromiseTimer.h"
#include "engine/render/Collider.h"
#include "engine/scene/SceneObject.h"
#include "foundation/contracts/IDialogService.h"
#include "foundation/contracts/ITextProvider.h"
#include "foundation/contracts/ITutorialService.h"
#include "modules/map/MappingState.h"
#include "modules/map/entities/HourglassTimer.h"
#include "modules/map/entities/MapBuildingServices.h"
#include "modules/map/entities/MapFlourish.h"
#include "modules/map/location/ILocationService.h"
#include "modules/map/view/Footprints.h"
#include "modules/map/view/GivesWay.h"
#include "modules/map/view/GroundPatches.h"
#include "stores/base/IPlayableRadius.h"
#include "ui/Texts.h"
#include "ui/contracts/ICountLerpController.h"
#include "world/Figure.h"
#include "world/IModels.h"

#include <algorithm>

namespace Palvo {
namespace {

constexpr double usualReach = 57.57; // wherever the real one cannot be had
constexpr float fallSeconds = 0.2f;
constexpr float roomOfAvatar = 4.2f;       // so that nothing fades for it
constexpr float leastWidth = 6;            // of what a finger has to hit
constexpr QVector3D pole(1.7f, 0, -0.45f); // of an outpost, from its middle
constexpr float heightOfHourglass = 6.2f;

// Small things are as easy to hit as large ones.
MeshBounds BoundsForFingers(MeshBounds bounds) {
    for (const int axis : {0, 2}) {
        const float missing = leastWidth - (bounds.High[axis] - bounds.Low[axis]);
        if (missing <= 0) continue;
        bounds.Low[axis] -= missing / 2;
        bounds.High[axis] += missing / 2;
    }
    bounds.High[1] = std::max(bounds.High[1], leastWidth);
    return bounds;
}

} // namespace

MapBuilding::MapBuilding(const Ref<MapEntity>& entity, MapBuildingServices& services)
    : _services(services), _entity(entity) {
    services.Location.OnOriginSet.Subscribe(this, [this] { CheckIfShouldHide(); });
    services.Location.OnLocationChanged.Subscribe(this, [this] { CheckIfShouldHide(); });
}

void MapBuilding::SetEntity(const Ref<MapEntity>& entity) {
    _entity = entity;
    OnMapEntityUpdated();
}

void MapBuilding::Start() {
    _appearance.Then(this, [this] { CreateMapBuilding(UsualFallDistance); });
}

void MapBuilding::CreateMapBuilding(int32_t fallDistance) {
    if (_services.Tutorial.IsInTutorial() && fallDistance != -1 && !_entity->IsPlayers) {
        _holdingBack.Renew();
        _services.Timers.While(&_holdingBack, [this] { return _services.Tutorial.IsInTutorial(); })
            .Then(&_holdingBack, [this] { CreateMapBuilding(UsualFallDistance); });
        return;
    }
    _fallDistance = fallDistance;
    SetModel().Then(this, [this] { CheckIfShouldHide(); });
}

void MapBuilding::DestroyMapBuilding() { Object().Destroy(); }

MapBuilding::Look MapBuilding::ModelLook() const {
    const bool isBase = _entity->BuildingType == TileEntityTypeEnum::Base;
    return {.Recipe = ToString(_entity->BuildingType),
            .Level = std::max(1, _entity->BuildingLevel),
            .Skin = isBase ? _entity->BuildingSkin : BuildingSkinEnum{},
            .Scale = isBase ? 0.85f : 1};
}

Promise<> MapBuilding::SetModel() {
    return _services.Models.Load().Then(this, [this] {
        const Look look = ModelLook();
        SceneObject* model = CreateSceneObject(look);
        if (!model) throw Error("There is no model " + look.Recipe);
        if (_model) _model->DestroyNow();
        _model = model;
        if (_patches) _patches->DestroyNow();
        _patches = Object().AddChild("Patches");
        _patches->Add<GroundPatches>(model->Find<Figure>()->Width() * look.Scale, Height(), _services.Look,
                                     _services.Visuals);
        model->Find<GivesWay>()->SetPatches(*_patches);
        _services.Footprints.Set(Object(), model->Find<GivesWay>()->Reach() + roomOfAvatar);
        DropModel(*model);
        OnModelSet();
    });
}

SceneObject* MapBuilding::CreateSceneObject(const Look& look) {
    const auto whole = _services.Models.Get(look.Recipe, look.Level, look.Skin);
    if (!whole) return nullptr;
    SceneObject& model = Object().AddChild(look.Recipe);
    model.SetLocalScale({look.Scale, look.Scale, look.Scale});
    model.Add<Collider>(BoundsForFingers(whole->Bounds()));
    Figure& figure =
        model.Add<Figure>(look.Recipe, _services.Models, _services.Visuals, look.Level, look.Skin);
    model.Add<GivesWay>(figure, _services.Models.GetFromAfar(look.Recipe, look.Level, look.Skin),
                        _services.Camera, _services.Look, _services.Visuals);
    model.SetLayerOfAll(SceneLayer::AboveGround);
    const int32_t front = _entity->BuildingType == TileEntityTypeEnum::Base ? 180 : 0;
    Object().SetRotation(QQuaternion::fromEulerAngles(0, float(_entity->Rotation + front), 0));
    return &model;
}

void MapBuilding::DropModel(SceneObject& model) {
    if (_fallDistance <= 0) return;
    const auto lift = [falling = SceneRef(model), place = model.LocalPosition()](int32_t height) {
        if (falling) falling->SetLocalPosition(place + QVector3D(0, float(height), 0));
    };
    lift(_fallDistance); // the counting begins in the next frame
    _services.CountLerp.CountTo(this, lift, _fallDistance, 0, fallSeconds);
}

float MapBuilding::Height() const {
    const Figure* figure = _model ? _model->Find<Figure>() : nullptr;
    return figure ? figure->Height() * _model->LocalScale().y() : 0;
}

void MapBuilding::AddPlayerOwnedEffect() {
    if (!_playerOwnedEffect) {
        _playerOwnedEffect = Object().AddChild("PlayerOwned");
        _playerOwnedEffect->Add<MapFlourish>("PlayerOwned", _services.Camera, _services.Objects,
                                             _services.Models);
    }
    _playerOwnedEffect->Find<MapFlourish>()->HangOver(_hourglass ? heightOfHourglass : 0);
    _playerOwnedEffect->SetLocalPosition(PlaceAbove());
}

void MapBuilding::SetUpHourGlassTimer() {
    if (!_hourglass && _entity->BuildingExpiresAt) {
        _hourglass = Object().AddChild("Hourglass");
        _hourglass->Add<HourglassTimer>(*this, _services);
    }
    if (_hourglass) _hourglass->SetLocalPosition(PlaceAbove());
}

QVector3D MapBuilding::PlaceAbove() const {
    const bool isOutpost = _entity->BuildingType == TileEntityTypeEnum::Outpost;
    return QVector3D(0, Height() + 1, 0) + (isOutpost ? pole : QVector3D());
}

float MapBuilding::DistanceToPlayer() const {
    const QVector3D player =
        _services.Location.ConvertCoordinateToVector(_services.Location.PlayerCoordinates(), 0);
    return player.distanceToPoint(Object().Position());
}

bool MapBuilding::IsNear() const { return DistanceToPlayer() <= DistanceToHide; }

void MapBuilding::CheckIfShouldHide() { Object().SetActive(IsNear()); }

Promise<bool> MapBuilding::CanClick() {
    return _services.Radius.GetPresentRadius()
        .Catch(this, [](const std::exception&) { return usualReach; })
        .Then(this, [this](double reach) {
            const bool isOpen =
                _services.Tutorial.IsInTutorial() || _services.State.CurrentState() == MappingState::Default;
            return isOpen && DistanceToPlayer() <= reach && _entity->EntityId != OnlyToLookAt;
        });
}

void MapBuilding::OnClicked() {
    CanClick().Then(this, [this](bool can) { can ? OnReached() : OnOutOfReach(); });
}

void MapBuilding::Tell(const TextWithArgs& key, const std::string& otherwise, const Color& color) {
    GetTextOr(_services.Texts, this, key, otherwise).Then(this, [this, color](const std::string& text) {
        _services.Dialogs.ShowText(text, 1.3f, color, false, NoticeHeight);
    });
}

} // namespace Palvo
