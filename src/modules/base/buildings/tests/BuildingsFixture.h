#pragma once

#include "engine/device/EngineDestroyer.h"
#include "engine/render/VisualSet.h"
#include "foundation/content/AssetBundleVFXProvider.h"
#include "foundation/contracts/GameState.h"
#include "foundation/tests/FakePreferences.h"
#include "modules/base/buildings/DefaultBaseBuildingController.h"
#include "modules/base/buildings/InstallBaseBuildings.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/contracts/BuildingModel.h"
#include "modules/base/contracts/IBuildingCompanions.h"
#include "modules/base/data/tests/ChosenBuilding.h"
#include "modules/base/view/BaseViewer.h"
#include "modules/base/view/tests/BaseViewFakes.h"
#include "modules/base/view/tests/NoEditing.h"
#include "stores/InstallStores.h"
#include "stores/base/BaseSignals.h"
#include "stores/inventory/InventorySignals.h"
#include "stores/tests/StoreFixture.h"
#include "tutorial/TutorialStandIns.h"
#include "ui/services/TickableCountLerpController.h"
#include "ui/services/tests/FakeBundles.h"
#include "ui/services/tests/FakeSettings.h"
#include "ui/tests/FakeDialogService.h"
#include "ui/tests/FakeSounds.h"
#include "ui/tests/FakeTextProvider.h"
#include "world/BundleModels.h"
#include "world/ParticleEffect.h"

#include <string>
#include <vector>

namespace Palvo {

// A base with real buildings, in a scene that nobody draws.
struct BuildingsFixture : StoreFixture {
    using Type = ParcelBuildingTypeEnum;
    using Building = Ref<ParcelBuilding>;

    struct Handles : IEditHandles {
        std::string Shown;
        void ShowArrows(SceneObject&, float scale) override {
            Shown += "arrows" + std::to_string(int(scale));
        }
        void ShowConfirmButtons(SceneObject&) override { Shown += "confirm"; }
        void Hide() override { Shown.clear(); }
    } EditHandles;
    struct Loot : IEnemyResources {
        std::vector<Resource> Available;
        std::vector<Resource> AvailableResources() override { return Available; }
    } Lootable;
    struct Remembered : FakeSettings {
        DateTime ShownAt;
        void SetLastUpgradeCompletedShownAt(DateTime value) override { ShownAt = value; }
    } Settings;

    FakePreferences Preferences;
    FakeBundles Bundles;
    FakeBaseProvider Provider;
    FakeBuildingTypes Types;
    FakeTextProvider Texts;
    FakeDialogService Dialogs;
    FakeSoundService SoundService;
    FakeSoundProvider Sounds;
    EngineDestroyer Destroyer;
    TickableCountLerpController Counts{Time};
    VisualSet Visuals;
    NoBuildMenu Menu;
    Frames Loop;
    Container Services;
    Scene World{Loop};
    SceneObject& Ground = World.Add("Ground");
    BaseViewer* Viewer = nullptr;

    explicit BuildingsFixture(bool hasFakeHandles = true) {
        Bundles.Bundles["Models"] = FakeBundles::Loaded("models", Content());
        const auto bind = [this]<class Contract>(Contract& instance) {
            Services.Bind<Contract>().ToInstance(instance);
        };
        bind.operator()<IApiClientPlayer>(Api);
        bind.operator()<ITime>(Time);
        bind(Timers);
        bind.operator()<IPreferences>(Preferences);
        bind.operator()<ISettings>(Settings);
        bind.operator()<IAssetBundleProvider>(Bundles);
        bind.operator()<IBaseProvider>(Provider);
        bind.operator()<IBuildingTypeProvider>(Types);
        bind.operator()<ITextProvider>(Texts);
        bind.operator()<IDialogService>(Dialogs);
        bind.operator()<ISoundService>(SoundService);
        bind.operator()<ISoundProvider>(Sounds);
        bind.operator()<IDestroyer>(Destroyer);
        bind.operator()<ICountLerpController>(Counts);
        if (hasFakeHandles) bind.operator()<IEditHandles>(EditHandles);
        bind.operator()<IEnemyResources>(Lootable);
        bind(Visuals);
        bind(World);
        bind(Logout);
        Services.Bind<IVfxProvider>().To<AssetBundleVFXProvider>();
        Services.Bind<IModels>().To<BundleModels>();
        Services.Bind<IUpgradeProvider>().To<ChosenBuilding>().StandIn();
        Services.Bind<ITutorialService>().To<NoTutorialService>().StandIn();
        Declare<BaseViewStateSignal, RecalculateWallsSignal, ToggleResourceBubbleSignal, GameStateSignal,
                ParcelBuildingUpdateSignal, ResourcesCollectedSignal, UpdatedActiveBoostsSignal,
                PetStatusUpdatedSignal, UpdatePlayerInventoryETagSignal, GoldValueSignal, StoneValueSignal,
                WoodValueSignal, RuneValueSignal>();
        InstallStores(Services);
        InstallBaseBuildings(Services);
        Ground.AddChild("BuildingParent");
        Viewer = &World.Add("Viewer").Add<BaseViewer>(
            Ground, Lazy<BaseViewStateMachine>([]() -> BaseViewStateMachine& { throw Error("None"); }),
            Provider, Types, Settings, Lazy<IBaseBuildingControllerFactory>([this]() -> auto& {
                return Services.Resolve<IBaseBuildingControllerFactory>();
            }),
            Lazy<IBuildMenu>(Menu), Services.Resolve<IModels>(), Timers);
        bind.operator()<IBaseViewer>(*Viewer);
        Provider.Base->IsPlayers = Provider.Info->IsPlayers = true;
        for (const Type type : {Type::CenterTower, Type::House, Type::Barrack, Type::Wall, Type::Turret,
                                Type::LumberYard, Type::LumberMill, Type::EagleTemple, Type::Lair})
            Know(type);
    }
    ~BuildingsFixture() { World.Clear(); }

    template <class... Signals> void Declare() { (Services.BindSelf<Signals>(), ...); }

    static std::vector<Asset> Content() {
        const std::string box = R"({"parts": [{"box": [1, 2, 1], "tint": "#ffffff"}]})";
        std::string models = R"({"models": {)";
        for (const char* name :
             {"CenterTower", "House", "Barrack", "Wall", "WallSide", "UnderBuilding", "DefenseTargetRadius",
              "DefenseInnerRadius", "EagleTemple", "PetAlpha", "Spark"})
            models += '"' + std::string(name) + "\": " + box + ", ";
        const auto piles = [](const char* nodes, const char* rest) {
            return std::string(R"({"parts": [{"box": [1, 1, 1], "tint": "#ffffff", "node": "A"}],
                "nodes": {)") +
                   nodes + R"(}, "fill": {"of": "Wood", )" + rest + "}}";
        };
        models +=
            R"("LumberYard": )" +
            piles(R"("A": {}, "B": {}, "C": {}, "D": {})", R"("stages": ["A", "B", "C", "D"])") +
            R"(, "LumberMill": )" +
            piles(R"("A": {}, "B": {}, "C": {})", R"("stages": ["A", "B", "C"], "from": [0.25, 0.5, 1])") +
            R"(,
            "Lair": {"parts": [{"box": [1, 1, 1], "tint": "#ffffff"}], "nodes": {"PetSpawnMarker": {}}},
            "Turret": {"parts": [{"box": [1, 1, 1], "tint": "#ffffff"}], "nodes": {"YawRotationMarker": {}}}}})";
        std::vector<Asset> assets = {{AssetType::Document, "buildings", "json", models}};
        for (const char* effect : {"vfx_BuildingUpgradingGreen_v3", "vfx_BuildingUpgrade_v1", "UpgradeVFX",
                                   "vfx_ToopsRecruitingRedOrange_v1", "vfx_zZZZz_v1", "BuildingBoostedVfx"})
            assets.push_back(
                {AssetType::Template, effect, "json", R"({"shapes": ["Spark"], "looping": true})"});
        return assets;
    }
    void Know(Type type) {
        const auto entry = std::make_shared<ParcelBuildingTypeEntry>();
        entry->ParcelBuildingType = type;
        for (int32_t level = 1; level <= 10; ++level)
            entry->BuildingModelsByLevel[level - 1].Add(
                {}, std::make_shared<BuildingModel>(ToString(type), level, BuildingSkinEnum::Default));
        Types.Known.push_back(entry);
    }

    // A finished building of the base that is shown next.
    Building Stand(Type type, GridPosition cell, uint32_t size = 2, uint32_t level = 1) {
        const Building building = Provider.Add(type, cell, size);
        building->BuildingLevel = level;
        building->BuildingId = ToString(type) + cell.ToString();
        building->ActiveAt = Time.Utc;
        return building;
    }
    void Construct(const Building& building, float secondsDone, float secondsLeft) {
        building->BuildingStartAt = In(-double(secondsDone));
        building->BuildingAvailableAt = In(double(secondsLeft));
    }
    void Show() {
        Viewer->Deinitialize();
        Viewer->Initialize();
        Frame();
        Frame();
    }
    void Frame(float seconds = 0.02f) {
        Pass(seconds);
        Counts.Tick();
        Loop.Advance(seconds);
    }
    IBaseBuildingController& At(GridPosition cell) { return *Viewer->TryGetBaseBuildingController(cell); }
    SceneObject& ModelAt(GridPosition cell) {
        const SceneObject& building = At(cell).SceneObject();
        size_t i = 0;
        while (!building.Child(i).Find<Collider>() || building.Child(i).Name() == "UnderBuilding") ++i;
        return building.Child(i);
    }
    bool Plays(GridPosition cell, const char* effect) {
        const SceneObject* object = At(cell).SceneObject().Child(effect);
        return object && object->Find<ParticleEffect>()->IsPlaying();
    }
};

} // namespace Palvo
