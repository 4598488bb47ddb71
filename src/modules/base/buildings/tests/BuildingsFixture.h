#pragma once

#include "engine/device/EngineDestroyer.h"
#include "engine/render/VisualSet.h"
#include "foundation/content/AssetBundleVFXProvider.h"
#include "foundation/contracts/GameState.h"
#include "foundation/tests/FakePreferences.h"
#include "foundation/tests/FakeTextProvider.h"
#include "modules/base/buildings/DefaultBaseBuildingController.h"
#include "modules/base/buildings/InstallBaseBuildings.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/contracts/BuildingModel.h"
#include "modules/base/contracts/IBuildingCompanions.h"
#include "modules/base/data/tests/ChosenBuilding.h"
#include "modules/base/view/BaseViewer.h"
#include "modules/base/view/tests/BaseViewFakes.h"
#include "modules/base/view/tests/NoEditing.h"
#include "screens/tests/FakeScreenHost.h"
#include "stores/InstallStores.h"
#include "stores/base/BaseSignals.h"
#include "stores/inventory/InventorySignals.h"
#include "stores/tests/StoreFixture.h"
#include "stores/tests/TutorialStandIns.h"
#include "ui/services/TickableCountLerpController.h"
#include "ui/services/tests/FakeBundles.h"
#include "ui/services/tests/FakeSettings.h"
#include "ui/tests/FakeDialogService.h"
#include "ui/tests/FakeSounds.h"
#include "world/IModels.h"
#include "world/InstallWorld.h"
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

    FakeScreenHost Screens{GameState::BaseView}; // where the player is, for those who may interrupt them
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

    explicit BuildingsFixture(bool hasFakeHandles = true);
    ~BuildingsFixture();

    template <class... Signals> void Declare() { (Services.BindSelf<Signals>(), ...); }

    static std::vector<Asset> Content();
    void Know(Type type);

    // A finished building of the base that is shown next.
    Building Stand(Type type, GridPosition cell, uint32_t size = 2, uint32_t level = 1);
    void Construct(const Building& building, float secondsDone, float secondsLeft);
    void Show();
    void Frame(float seconds = 0.02f);
    IBaseBuildingController& At(GridPosition cell) { return *Viewer->TryGetBaseBuildingController(cell); }
    SceneObject& ModelAt(GridPosition cell);
    bool Plays(GridPosition cell, const char* effect);
};

} // namespace Palvo
