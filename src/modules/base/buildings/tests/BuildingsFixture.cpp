#include "modules/base/buildings/tests/BuildingsFixture.h"

#include "api/contracts/IApiClientTile.h"
#include "stores/tests/PlainEmpireCity.h"
#include "ui/ErrorNotices.h"
#include "ui/overlays/WorldOverlays.h"

namespace Palvo {

BuildingsFixture::BuildingsFixture(bool hasFakeHandles) {
    Bundles.Bundles["Models"] = FakeBundles::Loaded("models", Content());
    const auto bind = [this]<class Contract>(Contract& instance) {
        Services.Bind<Contract>().ToInstance(instance);
    };
    bind.operator()<IApiClientPlayer>(Api);
    Services.BindSelf<IApiClientTile>().StandIn();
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
    InstallWorld(Services);
    Services.Bind<IUpgradeProvider>().To<ChosenBuilding>().StandIn();
    Services.Bind<ITutorialService>().To<NoTutorialService>().StandIn();
    Declare<BaseViewStateSignal, RecalculateWallsSignal, ToggleResourceBubbleSignal, GameStateSignal,
            ParcelBuildingUpdateSignal, ResourcesCollectedSignal, UpdatedActiveBoostsSignal,
            PetStatusUpdatedSignal, UpdatePlayerInventoryETagSignal, GoldValueSignal, StoneValueSignal,
            WoodValueSignal, RuneValueSignal, WorldOverlays, ErrorNotices>();
    InstallStores(Services);
    Services.Bind<IEmpireCityService>().To<PlainEmpireCity>().StandIn();
    Services.Bind<Navigator>().ToInstance(Screens.Navigator).StandIn();
    InstallBaseBuildings(Services);
    Ground.AddChild("BuildingParent");
    Viewer = &World.Add("Viewer").Add<BaseViewer>(
        Ground, Provider, Types, Settings, Lazy<IBaseBuildingControllerFactory>([this]() -> auto& {
            return Services.Resolve<IBaseBuildingControllerFactory>();
        }),
        Lazy<IBuildMenu>(Menu), Services.Resolve<IModels>(), Timers);
    bind.operator()<IBaseViewer>(*Viewer);
    Provider.Base->IsPlayers = Provider.Info->IsPlayers = true;
    for (const Type type : {Type::CenterTower, Type::House, Type::Barrack, Type::Wall, Type::Turret,
                            Type::LumberYard, Type::LumberMill, Type::EagleTemple, Type::Lair})
        Know(type);
}

BuildingsFixture::~BuildingsFixture() { World.Clear(); }

std::vector<Asset> BuildingsFixture::Content() {
    const std::string box = R"({"parts": [{"box": [1, 2, 1], "tint": "#ffffff"}]})";
    std::string models = R"({"models": {)";
    for (const char* name : {"CenterTower", "House", "Barrack", "Wall", "WallSide", "UnderBuilding",
                             "DefenseTargetRadius", "DefenseInnerRadius", "EagleTemple", "PetAlpha", "Spark"})
        models += '"' + std::string(name) + "\": " + box + ", ";
    const auto piles = [](const char* nodes, const char* rest) {
        return std::string(R"({"parts": [{"box": [1, 1, 1], "tint": "#ffffff", "node": "A"}],
                "nodes": {)") +
               nodes + R"(}, "fill": {"of": "Wood", )" + rest + "}}";
    };
    models += R"("LumberYard": )" +
              piles(R"("A": {}, "B": {}, "C": {}, "D": {})", R"("stages": ["A", "B", "C", "D"])") +
              R"(, "LumberMill": )" +
              piles(R"("A": {}, "B": {}, "C": {})", R"("stages": ["A", "B", "C"], "from": [0.25, 0.5, 1])") +
              R"(,
            "Lair": {"parts": [{"box": [1, 1, 1], "tint": "#ffffff"}], "nodes": {"PetSpawnMarker": {}}},
            "Turret": {"parts": [{"box": [1, 1, 1], "tint": "#ffffff"}], "nodes": {"YawRotationMarker": {}}}}})";
    std::vector<Asset> assets = {{AssetType::Document, "buildings", "json", models}};
    for (const char* effect : {"vfx_BuildingUpgradingGreen_v3", "vfx_BuildingUpgrade_v1", "UpgradeVFX",
                               "vfx_ToopsRecruitingRedOrange_v1", "vfx_zZZZz_v1", "BuildingBoostedVfx"})
        assets.push_back({AssetType::Template, effect, "json", R"({"shapes": ["Spark"], "looping": true})"});
    return assets;
}

void BuildingsFixture::Know(Type type) {
    const auto entry = std::make_shared<ParcelBuildingTypeEntry>();
    entry->ParcelBuildingType = type;
    for (int32_t level = 1; level <= 10; ++level)
        for (const auto skin : {BuildingSkinEnum::Default, BuildingSkinEnum::Jungle})
            entry->BuildingModelsByLevel[level - 1].Add(
                skin, std::make_shared<BuildingModel>(ToString(type), level, skin));
    Types.Known.push_back(entry);
}

BuildingsFixture::Building BuildingsFixture::Stand(Type type, GridPosition cell, uint32_t size,
                                                   uint32_t level) {
    const Building building = Provider.Add(type, cell, size);
    building->BuildingLevel = level;
    building->BuildingId = ToString(type) + cell.ToString();
    building->ActiveAt = Time.Utc;
    return building;
}

void BuildingsFixture::Construct(const Building& building, float secondsDone, float secondsLeft) {
    building->BuildingStartAt = In(-double(secondsDone));
    building->BuildingAvailableAt = In(double(secondsLeft));
}

void BuildingsFixture::Show() {
    Viewer->Deinitialize();
    Viewer->Initialize();
    Frame();
    Frame();
}

void BuildingsFixture::Frame(float seconds) {
    Pass(seconds);
    Counts.Tick();
    Loop.Advance(seconds);
}

SceneObject& BuildingsFixture::ModelAt(GridPosition cell) {
    const SceneObject& building = At(cell).SceneObject();
    size_t i = 0;
    while (!building.Child(i).Find<Collider>() || building.Child(i).Name() == "UnderBuilding") ++i;
    return building.Child(i);
}

bool BuildingsFixture::Plays(GridPosition cell, const char* effect) {
    const SceneObject* object = At(cell).SceneObject().Child(effect);
    return object && object->Find<ParticleEffect>()->IsPlaying();
}

} // namespace Palvo
