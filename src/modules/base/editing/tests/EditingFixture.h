#pragma once

#include "api/records/player/Player.h"
#include "engine/render/Camera.h"
#include "modules/base/buildings/tests/BuildingsFixture.h"
#include "modules/base/contracts/IConstructionService.h"
#include "modules/base/contracts/IEditingBase.h"
#include "modules/base/editing/InstallBaseEditing.h"
#include "modules/base/view/BaseViewCamera.h"
#include "modules/base/view/GridPointer.h"
#include "stores/Lists.h"
#include "stores/base/BuildingPlacement.h"
#include "stores/base/ISkinProvider.h"

#include <chrono>
#include <string>
#include <thread>
#include <vector>

namespace Palvo {

struct OneBuilder final : IConstructionService {
    uint32_t CurrentConstructionCount() override { return 0; }
    uint32_t MaxConstructionCount() override { return 1; }
    bool CanConstruct(ParcelBuildingTypeEnum) override { return true; }
    Promise<NotEnoughBuildersPopupResult> NotEnoughBuildersPopup(ParcelBuildingTypeEnum, bool) override {
        return Promise<NotEnoughBuildersPopupResult>::Resolved(NotEnoughBuildersPopupResult::Canceled);
    }
};

// A base that the player edits with one finger. The server's answers come from the test.
struct EditingFixture : BuildingsFixture {
    FakeInput Input;
    FakeUiHitTest Ui;
    OneBuilder Builder;
    SceneObject& Rig = World.Add("Rig");
    SceneObject& Eye = Rig.AddChild("Eye");
    std::vector<BaseViewState> States; // that were asked for

    EditingFixture();

    IEditingBase& Editing() { return Services.Resolve<IEditingBase>(); }
    BaseViewCamera& Lens() { return Services.Resolve<BaseViewCamera>(); }

    // Shows the base and lets the player touch it.
    void Open();
    void Touch(GridPosition cell, TouchPhase phase);
    void Tap(GridPosition cell);
    void Drag(GridPosition from, GridPosition to);
    // Selects a building, drags it, and leaves it.
    void Move(GridPosition from, GridPosition to);

    bool Has(GridPosition cell, Type type);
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

    void Accept(size_t number);
    void Refuse(size_t request); // as the store does: what the player has not moved on goes back
    std::string Sent(size_t request) const {
        return request < Provider.Requests.size() ? Provider.Requests[request].What : "nothing";
    }
};

} // namespace Palvo
