#pragma once

#include "api/records/player/Player.h"
#include "engine/render/Camera.h"
#include "modules/base/buildings/tests/BuildingsFixture.h"
#include "modules/base/contracts/IEditingBase.h"
#include "modules/base/data/BuildingPlacement.h"
#include "modules/base/editing/InstallBaseEditing.h"
#include "modules/base/view/BaseViewCamera.h"
#include "modules/base/view/GridPointer.h"
#include "stores/Lists.h"
#include "stores/base/ISkinProvider.h"

#include <chrono>
#include <string>
#include <thread>
#include <vector>

namespace Palvo {

// A base that the player edits with one finger. The server's answers come from the test.
struct EditingFixture : BuildingsFixture {
    FakeInput Input;
    FakeUiHitTest Ui;
    SceneObject& Rig = World.Add("Rig");
    SceneObject& Eye = Rig.AddChild("Eye");
    std::vector<BaseViewState> States; // that were asked for

    EditingFixture() : BuildingsFixture(false) {
        Services.Bind<IInput>().ToInstance<IInput>(Input);
        Services.Bind<IUiHitTest>().ToInstance<IUiHitTest>(Ui);
        Services.Bind<Camera>().ToMethod<Camera>(AddedTo<Camera>(Eye));
        Services.Bind<BaseViewCamera>().ToMethod<BaseViewCamera>(AddedTo<BaseViewCamera>(Rig));
        Services.Bind<GridPointer>().ToMethod<GridPointer>(AddedTo<GridPointer>(Ground));
        Declare<OnBaseNodeClicked, OnHoverOverNodeSignal, OnBaseNodePointerDownSignal,
                OnBaseNodePointerUpSignal, OnClickedOutsideOfGridSignal, UpdateBuildMenuEntrySignal,
                FunctionButtonUpdatedSignal, SecondaryFunctionButtonUpdatedSignal>();
        Services.Bind<BaseViewer>().ToInstance(*Viewer);
        InstallBaseEditing(Services);
        Services.Resolve<ISkinProvider>().Setup(PlayerSkins());
        Eye.SetLocalPosition({0, 0, -107});
        Eye.SetLocalRotation(QQuaternion::fromEulerAngles(40, 0, 0));
        Services.Resolve<BaseViewStateSignal>().Subscribe(
            nullptr, [this](BaseViewState state) { States.push_back(state); });
    }

    IEditingBase& Editing() { return Services.Resolve<IEditingBase>(); }
    BaseViewCamera& Lens() { return Services.Resolve<BaseViewCamera>(); }

    // Shows the base and lets the player touch it.
    void Open() {
        Show();
        Lens().ResetCamera();
        Services.Resolve<GridPointer>();
        Editing().SubscribeEvents(BaseViewState::EnemyBaseView);
    }
    void Touch(GridPosition cell, TouchPhase phase) {
        Lens().StopMoveTo();
        Lens().StopCameraDrift();
        const Vector3 place = Viewer->WorldPosFromGridPos(cell);
        FrameTouch touch;
        touch.Position = Lens().MainCamera().WorldToScreenPoint({place.X, 0, place.Z});
        touch.Phase = phase;
        Input.Fingers = {touch};
        Frame();
        if (phase == TouchPhase::Ended) {
            Input.Fingers.clear();
            Frame();
        }
    }
    void Tap(GridPosition cell) {
        Touch(cell, TouchPhase::Began);
        Touch(cell, TouchPhase::Ended);
    }
    void Drag(GridPosition from, GridPosition to) {
        Touch(from, TouchPhase::Began);
        Touch(to, TouchPhase::Moved);
        Touch(to, TouchPhase::Ended);
    }
    // Selects a building, drags it, and leaves it.
    void Move(GridPosition from, GridPosition to) {
        Tap(from);
        Drag(from, to);
        Editing().EndEditing();
    }

    bool Has(GridPosition cell, Type type) {
        for (IBaseBuildingController* one : Viewer->BaseBuildingControllers())
            if (one->ParcelBuilding()->ParcelBuildingType == type &&
                GridPosition(one->ParcelBuilding()->GridPos()) == cell)
                return true;
        return false;
    }
    const Ref<ParcelBuildingTypeEntry>& Entry(Type type) {
        return *FindBy(Types.Known, &ParcelBuildingTypeEntry::ParcelBuildingType, type);
    }
    // For what another thread does.
    template <class F> void WaitFor(F condition) {
        for (int frame = 0; frame < 5000 && !condition(); ++frame) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            Frame();
        }
        Frame();
    }

    void Accept(size_t number) {
        const FakeBaseProvider::Request request = Provider.Requests.at(number);
        Provider.Base = Provider.Base->DeepClone();
        for (const ParcelBuilding& sent : request.Buildings) {
            const auto answered = std::make_shared<ParcelBuilding>(sent);
            if (sent.BuildingId.empty()) answered->BuildingId = "new" + std::to_string(number);
            PlaceBuilding(*Provider.Base, answered);
        }
        request.Answer.Resolve(Provider.Base);
    }
    void Refuse(size_t request) { Provider.Requests.at(request).Answer.Reject(Error("The server is ill")); }
    std::string Sent(size_t request) const {
        return request < Provider.Requests.size() ? Provider.Requests[request].What : "nothing";
    }
};

} // namespace Palvo
