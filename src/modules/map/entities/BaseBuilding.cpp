#include "modules/map/entities/BaseBuilding.h"

#include "engine/scene/SceneObject.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/ITutorialService.h"
#include "modules/map/MappingState.h"
#include "modules/map/camera/MapCamera.h"
#include "modules/map/entities/MapBuildingServices.h"
#include "screens/Travel.h"
#include "stores/base/BaseInfoOf.h"
#include "stores/base/BaseSignals.h"
#include "stores/base/ISkinProvider.h"
#include "stores/map/MapSignals.h"
#include "world/WorldObjects.h"

namespace Palvo {

BaseBuilding::BaseBuilding(const Ref<MapEntity>& entity, MapBuildingServices& services,
                           ISkinProvider& skinProvider, BaseInfoSignal& baseInfoSignal, Travel& travel,
                           UpdateNextAvailableInteractionDateSignal& interactionDateSignal)
    : MapBuilding(entity, services), _baseInfoSignal(baseInfoSignal), _travel(travel),
      _shield(Object(), services.Objects, "BaseBuilding.AddOutpostShield",
              [&vfx = services.Vfx] { return vfx.OutpostShield(); }) {
    interactionDateSignal.Subscribe(this, [this](const Ref<BaseInfo>& base, DateTime date) {
        const Ref<BaseInfo> own = BaseInfoOf(*Entity(), EntryIntentEnum::EnemyBaseView);
        if (base->TileX == own->TileX && base->TileY == own->TileY && base->ParcelID == own->ParcelID)
            Entity()->NextAvailableInteractionDate = date;
    });
    if (entity->IsPlayers)
        skinProvider.OnCurrentAppliedSkinChanged.Subscribe(this, [this](BuildingSkinEnum skin) {
            Entity()->BuildingSkin = skin;
            SetModel();
        });
}

bool BaseBuilding::HasShield() const { return Entity()->NextAvailableInteractionDate > PalvoTime::UtcNow(); }

void BaseBuilding::OnModelSet() {
    if (!Entity()->IsPlayers) return;
    AddPlayerOwnedEffect();
    _services.Objects.AddModel(*Model(), "OwnCastle"); // what tells it from the neighbour's at a glance
}

void BaseBuilding::Update() {
    if (HasShield() == _shield.IsPlaying() || !Model()) return;
    HasShield() ? _shield.Play() : _shield.Stop();
}

void BaseBuilding::OnReached() {
    const Ref<BaseInfo> base = BaseInfoOf(*Entity(), EntryIntentEnum::EnemyBaseView);
    if (!_services.Tutorial.IsInTutorial()) return _travel.ToBase(base);
    _baseInfoSignal.Fire(base);
    const MappingState state = _services.State.CurrentState();
    if (!Entity()->IsPlayers) {
        _services.State.Fire(MappingState::TutorialDynamic);
    } else if (state == MappingState::TutorialBarbarianBaseDiscover ||
               state == MappingState::TutorialWaitForBarbarianClick) {
        Tell("ThisIsYourBase", "This is your base. Search for the Barbarian base!");
    } else if (state == MappingState::TutorialStandby) {
        Tell("TapBaseIcon", "Tap the base icon to enter your base!");
    }
}

void BaseBuilding::OnOutOfReach() {
    const MappingState state = _services.State.CurrentState();
    if (state == MappingState::MoveBaseLandClaim)
        Tell("LandClaimOutOfRange",
             "Your base is out of range! Move closer or use the base button to enter your base.");
    else if (_services.Camera.IsViewingPlayer() && state != MappingState::LandClaim)
        Tell("BarbarianOutOfRange", "Base is out of range. Move closer to scout and attack.");
}

} // namespace Palvo
