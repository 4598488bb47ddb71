#include "modules/base/editing/tests/EditingFixture.h"

#include "screens/shop/BuilderPass.h"
#include "ui/ErrorNotices.h"

namespace Palvo {

EditingFixture::EditingFixture() : BuildingsFixture(false) {
    Services.Bind<IInput>().ToInstance<IInput>(Input);
    Services.Bind<IUiHitTest>().ToInstance<IUiHitTest>(Ui);
    Services.Bind<IConstructionService>().ToInstance<IConstructionService>(Builder);
    Services.Bind<Camera>().ToMethod<Camera>(AddedTo<Camera>(Eye));
    Services.Bind<BaseViewCamera>().ToMethod<BaseViewCamera>(AddedTo<BaseViewCamera>(Rig));
    Services.Bind<GridPointer>().ToMethod<GridPointer>(AddedTo<GridPointer>(Ground));
    Declare<OnBaseNodeClicked, OnHoverOverNodeSignal, OnBaseNodePointerDownSignal, OnBaseNodePointerUpSignal,
            OnClickedOutsideOfGridSignal, UpdateBuildMenuEntrySignal, FunctionButtonUpdatedSignal,
            SecondaryFunctionButtonUpdatedSignal, ErrorNotices, BuilderPassRunes>();
    Services.Bind<BaseViewer>().ToInstance(*Viewer);
    InstallBaseEditing(Services);
    Services.Resolve<ISkinProvider>().Setup(PlayerSkins());
    Eye.SetLocalPosition({0, 0, -107});
    Eye.SetLocalRotation(QQuaternion::fromEulerAngles(40, 0, 0));
    Services.Resolve<BaseViewStateSignal>().Subscribe(
        nullptr, [this](BaseViewState state) { States.push_back(state); });
}

void EditingFixture::Open() {
    Show();
    Lens().ResetCamera();
    Services.Resolve<GridPointer>();
    Editing().SubscribeEvents(BaseViewState::EnemyBaseView);
}

void EditingFixture::Touch(GridPosition cell, TouchPhase phase) {
    Lens().StopMoveTo();
    Lens().StopDrift();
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

void EditingFixture::Tap(GridPosition cell) {
    Touch(cell, TouchPhase::Began);
    Touch(cell, TouchPhase::Ended);
}

void EditingFixture::Drag(GridPosition from, GridPosition to) {
    Touch(from, TouchPhase::Began);
    Touch(to, TouchPhase::Moved);
    Touch(to, TouchPhase::Ended);
}

void EditingFixture::Move(GridPosition from, GridPosition to) {
    Tap(from);
    Drag(from, to);
    Editing().EndEditing();
}

bool EditingFixture::Has(GridPosition cell, Type type) {
    for (IBaseBuildingController* one : Viewer->BaseBuildingControllers())
        if (one->ParcelBuilding()->ParcelBuildingType == type &&
            GridPosition(one->ParcelBuilding()->GridPos()) == cell)
            return true;
    return false;
}

void EditingFixture::Accept(size_t number) {
    const FakeBaseProvider::Request request = Provider.Requests.at(number);
    Provider.Base = Provider.Base->DeepClone();
    for (size_t i = 0; i < request.Buildings.size(); ++i) {
        const auto answered = std::make_shared<ParcelBuilding>(request.Buildings[i]);
        ParcelBuilding& shown = *request.Shown[i];
        if (shown.BuildingId.empty()) shown.BuildingId = "new" + std::to_string(number);
        answered->BuildingId = shown.BuildingId;
        PlaceBuilding(*Provider.Base, answered);
        answered->LotId = shown.LotId;
        Provider.OnBuildingChanged.Raise(answered);
    }
    request.Answer.Resolve(Provider.Base);
}

void EditingFixture::Refuse(size_t number) {
    const FakeBaseProvider::Request request = Provider.Requests.at(number);
    request.Answer.Reject(Error("The server is ill"));
    for (size_t i = 0; i < request.Buildings.size(); ++i) {
        const Ref<ParcelBuilding>& shown = request.Shown[i];
        if (shown->LotId != request.Buildings[i].LotId) continue;
        shown->SetGridPos(Provider.PlaceOf(*shown));
        if (!shown->BuildingId.empty()) Provider.OnBuildingChanged.Raise(shown);
    }
}

} // namespace Palvo
