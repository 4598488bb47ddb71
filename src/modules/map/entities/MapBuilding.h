#pragma once

#include "api/records/map/MapEntity.h"
#include "core/Color.h"
#include "core/Signal.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneRef.h"
#include "foundation/contracts/ITextProvider.h"
#include "modules/map/IMapClickable.h"

#include <string>

namespace Palvo {

struct MapBuildingServices;

// Something of the server's that stands on a parcel of the map. It is shown while the player is near, and
// hears of taps.
//
// A kind derives from it and says what a tap within the player's reach does; its model is that of the content
// which has the name of the entity's type. One line in InstallMapEntities makes it known.
class MapBuilding : public Component, public IMapClickable {
public:
    static constexpr float DistanceToHide = 400;
    static constexpr int32_t UsualFallDistance = 60;
    static constexpr char OnlyToLookAt[] = "fake"; // the identifier of what never hears of taps within reach

    MapBuilding(const Ref<MapEntity>& entity, MapBuildingServices& services);

    Event<> OnGone; // its object was destroyed, by whomever

    const Ref<MapEntity>& Entity() const { return _entity; }
    void SetEntity(const Ref<MapEntity>& entity); // a newer record of the same
    uint32_t ElevationLevel = 0;                  // one thing of each level fits on a parcel

    // Shows it: the model drops from this height, or from 0 and less stands at once. A running tutorial holds
    // back what is not the player's, unless the distance is -1.
    void CreateMapBuilding(int32_t fallDistance);
    // What has just come is not shown before.
    void AppearAt(const Promise<>& moment) { _appearance = moment; }
    virtual void DestroyMapBuilding();
    // Builds the model, again if there is one.
    virtual Promise<> SetModel();

    Promise<bool> CanClick(); // whether it is within the player's reach, and the map open for taps
    void OnClicked() override;

    // How high the model reaches above the ground.
    float Height() const;

protected:
    struct Look {
        std::string Recipe;
        int32_t Level = 1;
        BuildingSkinEnum Skin{};
        float Scale = 1;
    };
    virtual Look ModelLook() const; // of the entity's type and level
    virtual void OnModelSet() {}    // there is a new model
    virtual void OnReached() = 0;   // tapped, and within reach
    virtual void OnOutOfReach() {}  // tapped from too far away
    virtual void OnMapEntityUpdated() {}

    void Start() override;
    void OnDestroy() override { OnGone.Raise(); }

    virtual void CheckIfShouldHide();
    void AddPlayerOwnedEffect(); // the flourish over what belongs to the player
    void SetUpHourGlassTimer();  // over what stands for a while only

    // A model below this object. None if the content has no such model.
    SceneObject* CreateSceneObject(const Look& look);
    void DropModel(SceneObject& model);
    SceneObject* Model() const { return _model.Get(); }
    // Shows a short text, the second one if the content lacks the first.
    void Tell(const TextWithArgs& key, const std::string& otherwise, const Color& color = Color::White());
    void Tell(const char* key, const std::string& otherwise, const Color& color = Color::White()) {
        Tell(TextWithArgs(key), otherwise, color);
    }

    MapBuildingServices& _services;

private:
    bool IsNear() const;
    float DistanceToPlayer() const;
    QVector3D PlaceAbove() const; // of what hangs over it

    Ref<MapEntity> _entity;
    Promise<> _appearance = Promise<>::Resolved();
    int32_t _fallDistance = 59;
    SceneRef<SceneObject> _model, _patches;
    SceneRef<SceneObject> _playerOwnedEffect, _hourglass;
    Scope _holdingBack;
};

} // namespace Palvo
