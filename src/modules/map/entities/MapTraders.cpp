#include "modules/map/entities/MapTraders.h"

#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "foundation/contracts/ITutorialService.h"
#include "foundation/contracts/IVfxProvider.h"
#include "modules/map/camera/MapCamera.h"
#include "modules/map/entities/MapBuildingServices.h"
#include "modules/map/outlaw/OutlawTradeViewModel.h"
#include "modules/map/player/MapPlayer.h"
#include "stores/base/BaseInfoOf.h"
#include "stores/base/BaseSignals.h"
#include "ui/contracts/ILoadingScreenArt.h"
#include "world/HeldEffect.h"
#include "world/ParticleEffect.h"

namespace Palvo {

void MapTrader::OnModelSet() {
    SetUpHourGlassTimer();
    if (!Entity()->BuildingExpiresAt || std::exchange(_wasSummoned, true)) return;
    _services.Vfx.CardDealerSummonEffect().Then(
        this, [this](const Ref<const Asset>& effect) { PlayOnce(Object(), _services.Objects, *effect, 1); });
}

void MapTrader::DestroyMapBuilding() {
    // The effect outlives the trader.
    const SceneRef<SceneObject> tile = Object().Parent();
    const QVector3D place = Object().Position();
    if (Object().IsActiveInHierarchy())
        _services.Vfx.CardDealerDisapear().Then(
            nullptr, [tile, place, &objects = _services.Objects](const Ref<const Asset>& effect) {
                if (tile) PlayOnce(*tile, objects, *effect, 1).Object().SetPosition(place);
            });
    Object().Destroy();
}

void MapTrader::OnOutOfReach() {
    if (_services.Camera.IsViewingPlayer() && _services.State.CurrentState() != MappingState::LandClaim &&
        !_services.Tutorial.IsInTutorial())
        TellOutOfReach();
}

void MapTrader::Update() {
    if (_hasBeenRendered || !Model() || !_services.Tutorial.IsInTutorial()) return;
    const Camera& camera = _services.Camera.MainCamera();
    const Vector2 onScreen = camera.WorldToScreenPoint(Object().Position());
    const QSizeF& size = camera.PixelSize();
    if (onScreen.X < 0 || onScreen.Y < 0 || onScreen.X > size.width() || onScreen.Y > size.height()) return;
    _hasBeenRendered = true;
    _rendered.Fire(*this);
}

void MapTrader::Approach(MappingState state) {
    _services.Camera.SetViewTargetProperties(Entity()->BuildingType, false);
    _services.Camera.SetViewTarget(*Model()); // from where they look
    _services.State.Fire(state);
}

void MapCardDealer::OnReached() {
    _loadingScreen.ShowArt(LoadingScreenArtType::CardDealer);
    _baseInfoSignal.Fire(BaseInfoOf(*Entity(), EntryIntentEnum::EnemyBaseView));
    Approach(MappingState::CardDealerSelection);
}

void MapCardDealer::TellOutOfReach() {
    Tell("CardDealerOutOfRange", "Card Dealer out of range. Move closer to enter her shop.");
}

void MapOutlawTradeBuilding::Update() {
    MapTrader::Update();
    SceneObject* model = Model();
    if (!model) return;
    QVector3D way = _player.Object().Position() - model->Position();
    way.setY(0);
    if (!way.isNull()) model->SetRotation(QQuaternion::fromDirection(way, {0, 1, 0}));
}

void MapOutlawTradeBuilding::OnReached() {
    _shop.Setup(*Entity()); // it is there when the player has arrived
    Approach(MappingState::OutlawSelection);
}

void MapOutlawTradeBuilding::TellOutOfReach() {
    Tell("OutlawTradeOutOfRange", "Outlaw Trader out of range. Move closer to enter the shop.",
         Color(1, 0, 0));
}

} // namespace Palvo
