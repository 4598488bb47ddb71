/*
 * Puts the services of the base view among the real stores, with fakes for the scene, the dialogs
 * and the loading screens. The viewer holds a controller for each building added to it; services
 * act on these controllers, and tests read what they wrote down. BaseFixture owns the fakes and
 * binds them in Install(), which both of its constructors call.
 */
#pragma once

#include "foundation/contracts/GameState.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/contracts/IBaseBuildingController.h"
#include "modules/base/contracts/ISkinPreviewService.h"
#include "modules/base/data/InstallBaseData.h"
#include "modules/base/data/tests/ChosenBuilding.h"
#include "modules/base/data/tests/NoBaseViewer.h"
#include "stores/tests/LoadedBaseFixture.h"
#include "ui/contracts/ILoadingScreenService.h"
#include "ui/services/tests/FakeBundles.h"
#include "ui/tests/FakeDialogService.h"

#include <optional>
#include <string>
#include <vector>

namespace Palvo {

// A building of the scene that writes down what it is told.
struct FakeBuildingController : IBaseBuildingController, IBuilderHutBuildingController {
    // The type is written as Poco::ParcelBuilding because the method ParcelBuilding() hides the
    // plain name inside this struct.
    explicit FakeBuildingController(Ref<Poco::ParcelBuilding> building) : Building(std::move(building)) {}
    Ref<Poco::ParcelBuilding> Building;
    // Empty until a test fills it, so a building covers no cells by default, not even the one at
    // its GridPos.
    std::vector<GridPosition> Cells;
    int ModelUpdates = 0;
    // Holds the last position asked for. The building's own GridPos stays as it was, so a search
    // by cell still finds it at the old place.
    std::optional<GridPosition> MovedTo;
    bool IsRemoved = false;
    bool IsAsleep = false;

    Ref<Poco::ParcelBuilding> ParcelBuilding() override { return Building; }
    void SetParcelBuilding(const Ref<Poco::ParcelBuilding>& building) override { Building = building; }
    const std::vector<GridPosition>& OccupiedGridPositions() override { return Cells; }
    // Code that runs under this fixture must not ask a building for its scene object; the error
    // ends such a test at once.
    Palvo::SceneObject& SceneObject() override { throw Error("There is no scene"); }
    bool IsSetup() override { return true; }
    void MoveBuilding(GridPosition newPosition, bool) override { MovedTo = newPosition; }
    void RemoveBuilding() override { IsRemoved = true; }
    void SetRotation(int32_t) override {}
    void UpdateModel() override { ++ModelUpdates; }
    void OnBuildingSelected() override {}
    void OnBuildingUnselected() override {}
    void OnMultiSelection() override {}
    void StartSleepAnimation() override { IsAsleep = true; }
    void StopSleepAnimation() override { IsAsleep = false; }
};

// Keeps the buttons that it is asked to show.
struct FakeActionSheets : FakeDialogService {
    // Each new sheet replaces them, so the indices count the buttons of the latest sheet. The
    // shared pointers let a test press a button after the call has returned.
    std::vector<std::shared_ptr<IActionSheetButton>> Buttons;
    Promise<DialogActionType>
    DisplayActionSheet(const std::string& title, const std::string& message,
                       const std::vector<std::shared_ptr<IActionSheetButton>>& buttons) override {
        Buttons = buttons;
        return FakeDialogService::DisplayActionSheet(title, message, buttons);
    }
};

struct FakeLoadingScreens : ILoadingScreenService {
    std::vector<float> Progress;
    float TotalProgress() override { return 0; }
    int LoadingScreenAmount() override { return 0; }
    std::vector<std::string> AllLoadingScreens() override { return {}; }
    bool IsActive() override { return false; }
    // Creating any screen clears the list, so it holds the reports made since then, in order and
    // whatever screen they name.
    void Create(const std::string&) override { Progress.clear(); }
    void ReportProgress(const std::string&, float progress) override { Progress.push_back(progress); }
    float GetProgress(const std::string&) override { return 0; }
    bool HasLoadingScreen(const std::string&) override { return false; }
};

// A base that stands on nothing, before nothing.
class NoScenery final : public IBaseViewPlatform, public IBaseViewBackground {
public:
    Promise<> SetupPlatform(BuildingSkinEnum) override { return Promise<>::Resolved(); }
    void SetupBackgroundImage() override {}
};

struct FakeBaseViewer : NoBaseViewer {
    // The viewer owns the controllers, and the lookups below hand out plain pointers that must not
    // outlive it.
    std::vector<Owned<FakeBuildingController>> Controllers;
    int Releases = 0;

    void Deinitialize() override { ++Releases; }
    std::vector<IBaseBuildingController*> BaseBuildingControllers() override {
        std::vector<IBaseBuildingController*> all;
        for (const auto& controller : Controllers) all.push_back(controller.get());
        return all;
    }
    IBaseBuildingController* TryGetBaseBuildingController(GridPosition cell) override {
        // Compares with the GridPos the building has now, so a building set later through
        // SetParcelBuilding is found at its own place. If two share a cell, the one added first is
        // returned.
        for (const auto& controller : Controllers)
            if (GridPosition(controller->Building->GridPos()) == cell) return controller.get();
        return nullptr;
    }
    void AddBuilding(const Ref<Poco::ParcelBuilding>& building) override {
        Controllers.push_back(MakeOwned<FakeBuildingController>(building));
    }
};

// The services behind the base view among the real stores, before a server that tests play.
struct BaseFixture : LoadedBaseFixture {
    FakeBaseViewer Viewer;
    FakeBundles Bundles;
    FakeActionSheets Dialogs;
    FakeLoadingScreens LoadingScreens;

    // Install() runs in the constructor body, when the base class and the fakes it binds already
    // exist.
    BaseFixture() { Install(); }
    BaseFixture(IApiClientPlayer& playerApi, IApiClientTile& tileApi)
        : LoadedBaseFixture(playerApi, tileApi) {
        Install();
    }

private:
    void Install();
};

} // namespace Palvo
