#pragma once

#include "api/contracts/IApiClientTile.h"
#include "api/records/map/MapEntity.h"
#include "core/Frames.h"
#include "core/PromiseTimer.h"
#include "core/tests/FakeTime.h"
#include "engine/render/Camera.h"
#include "engine/render/VisualSet.h"
#include "engine/scene/Scene.h"
#include "foundation/PalvoTime.h"
#include "foundation/content/AssetBundleVFXProvider.h"
#include "foundation/tests/FakeInput.h"
#include "foundation/tests/FakeTextProvider.h"
#include "foundation/tests/FakeTutorial.h"
#include "modules/map/MappingState.h"
#include "modules/map/camera/MapCamera.h"
#include "modules/map/entities/MapBuildingServices.h"
#include "modules/map/entities/MapObjectKind.h"
#include "modules/map/entities/TowerProviderBridge.h"
#include "modules/map/tests/FakeMap.h"
#include "modules/map/tiles/IMapConfigurationProvider.h"
#include "modules/map/view/Footprints.h"
#include "stores/base/IPlayableRadius.h"
#include "stores/map/MapSignals.h"
#include "ui/ErrorNotices.h"
#include "ui/services/TickableCountLerpController.h"
#include "ui/services/tests/FakeBundles.h"
#include "ui/tests/FakeDialogService.h"
#include "world/InstallWorld.h"
#include "world/WorldObjects.h"

#include <cmath>

namespace Palvo {

// One tile of the map, whose south-west corner is the origin of the scene, and a player who stands there.
struct EntitiesWorld {
    using Type = TileEntityTypeEnum;

    struct Standing : FakeLocation {
        QVector3D Place;
        IMapTile* Here = nullptr;
        QVector3D ConvertCoordinateToVector(const GeoPoint&, float) override { return Place; }
        GeoPoint PlayerCoordinates() override { return {Place.z(), Place.x()}; }
        double LatLongToDistanceInMeters(const GeoPoint& a, const GeoPoint& b) override {
            return std::hypot(a.Latitude - b.Latitude, a.Longitude - b.Longitude);
        }
        Promise<IMapTile*> GetTilePlayerIsOn() override {
            return Here ? Promise<IMapTile*>::Resolved(Here)
                        : Promise<IMapTile*>::Rejected(Error("There is no tile"));
        }
    };
    struct Reach : IPlayableRadius {
        Promise<double> Now = Promise<double>::Resolved(57.57);
        Promise<double> GetPlayableRadius() override { return Now; }
        Promise<double> GetPreviousPlayableRadius() override { return Now; }
        Promise<bool> GetPlayableRadiusAvailable() override { return Promise<bool>::Resolved(true); }
        void SetBasePlayableRadius(double, double, DateTime) override {}
        void OnGreatHallChanged(DateTime) override {}
        void SetPlayableRadiusBoost(const Ref<ResourceBoostItem>&) override {}
        Promise<bool> IsBoosted() override { return Promise<bool>::Resolved(false); }
    };
    struct NoLook : IMapConfigurationProvider {
        Promise<std::shared_ptr<const MapVisualizerConfiguration>> Configuration() override { return {}; }
    } Look;
    struct OneTile : FakeMapper {
        IMapTile* Only = nullptr;
        IMapTile* TryGetTile(const Vector2& place) override {
            return place == Only->TileCoordinate() ? Only : nullptr;
        }
    };

    Container Services;
    Frames Loop;
    FakeTime Time;
    PalvoTime Clock{Time};
    PromiseTimerRunner Timers{Time};
    TickableCountLerpController Counting{Time};
    Scene World{Loop};
    SceneObject& Eye = World.Add("Eye");
    VisualSet Visuals;
    FakeInput Input;
    FakeUiHitTest Ui;
    MapCamera& View = Eye.Add<MapCamera>(Eye.Add<Camera>(Visuals), Time, Input, Ui);
    Standing Player;
    Reach Radius;
    FakeTutorial Tutorial;
    FakeTextProvider Texts;
    FakeDialogService Dialogs;
    FakeBundles Bundles;
    MappingStateSignal State;
    IApiClientTile Api;
    FakeMapTile Here{World.Add("Tile"), {5, 6}, true};
    OneTile Map;
    std::vector<Ref<MapEntity>> OnServer;

    EntitiesWorld() {
        Map.Only = &Here;
        State.Fire(MappingState::Default);
        Api.Get = [this](uint32_t, uint32_t) {
            const auto tile = std::make_shared<TileRetrieve>();
            tile->Buildings = OnServer;
            return Promise<Ref<TileRetrieve>>::Resolved(tile);
        };
        Bind<ITime>(Time);
        Bind<Frames>(Loop);
        Bind<PromiseTimerRunner>(Timers);
        Bind<ICountLerpController>(Counting);
        Bind<VisualSet>(Visuals);
        Bind<IMapConfigurationProvider>(Look);
        Bind<MapCamera>(View);
        Bind<ILocationService>(Player);
        Bind<IPlayableRadius>(Radius);
        Bind<ITutorialService>(Tutorial);
        Bind<ITextProvider>(Texts);
        Bind<IDialogService>(Dialogs);
        Bind<IAssetBundleProvider>(Bundles);
        Bind<MappingStateSignal>(State);
        Bind<IApiClientTile>(Api);
        Bind<IMapper>(Map);
        InstallWorld(Services);
        Services.BindEach<Footprints, MapBuildingServices, UpdateNextAvailableInteractionDateSignal,
                          ErrorNotices>();
        Services.Bind<IVfxProvider>().To<AssetBundleVFXProvider>();
        Services.Bind<ITileEntityProvider>().To<TowerProviderBridge>();
    }
    ~EntitiesWorld() { World.Clear(); }

    template <class Contract> void Bind(Contract& instance) {
        Services.Bind<Contract>().ToInstance(instance);
    }
    // The content has a box of each of these names, and no others.
    void HasModels(const std::vector<std::string>& names) {
        std::string models;
        for (const std::string& name : names)
            models += (models.empty() ? "\"" : ",\"") + name +
                      R"(": {"parts": [{"box": [1, 2, 1], "tint": "#ffffff"}]})";
        Bundles.Bundles["Models"] = FakeBundles::Loaded(
            "models", {{AssetType::Document, "map", "json", R"({"models": {)" + models + "}}"}});
    }

    ITileEntityProvider& Entities() { return Services.Resolve<ITileEntityProvider>(); }
    MapBuilding* Find(const std::string& id) {
        const auto found = Entities().GetCreatedBuildingById(id).Catch(
            nullptr, [](const std::exception&) -> MapBuilding* { return nullptr; });
        return found.Value();
    }
    static Ref<MapEntity> Put(Type type, const std::string& id, uint32_t parcel) {
        const auto entity = std::make_shared<MapEntity>();
        entity->BuildingType = type;
        entity->EntityId = id;
        entity->ParcelId = parcel;
        entity->Location = {5, 6};
        entity->BuildingLevel = 1;
        return entity;
    }
    void Pass(float seconds = 0.1f) {
        for (; seconds > 0.001f; seconds -= 0.05f) {
            Time.Advance(0.05f);
            Timers.Tick();
            Counting.Tick();
            Loop.Advance(0.05f);
        }
    }
    void Refresh() {
        Entities().RefreshTileEntities(Here);
        Pass(1);
    }
};

} // namespace Palvo
