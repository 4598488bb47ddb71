#pragma once

#include "api/records/base/BaseInfo.h"
#include "api/records/base/ParcelBuilding.h"
#include "core/Errors.h"
#include "stores/base/BuildingPlacement.h"
#include "stores/base/IBaseProvider.h"

#include <string>
#include <vector>

namespace Palvo {

// Holds the base that a test gives it, and notes what is sent to the server.
struct FakeBaseProvider : IBaseProvider {
    Ref<IBase> Base = std::make_shared<IBase>();
    Ref<BaseInfo> Info = std::make_shared<BaseInfo>();
    bool IsBroken = false;
    Promise<> Arrived = Promise<>::Resolved(); // a test may hold the base back

    Ref<IBase> LoadedBase() override { return Base; }
    Ref<BaseInfo> LoadedBaseInfo() override { return Info; }
    Promise<Ref<IBase>> InitializeBase() override {
        if (IsBroken) return Promise<Ref<IBase>>::Rejected(Error("The bridge is out"));
        return Arrived.Then(nullptr, [this] {
            OnBaseLoaded.Raise();
            return Base;
        });
    }
    // The changes that were sent, as they stood then, each with the answer that the test gives.
    struct Request {
        std::string What;
        std::vector<ParcelBuilding> Buildings;
        IBaseProvider::Buildings Shown; // the records themselves, which the player may change meanwhile
        Promise<Ref<IBase>> Answer;
    };
    std::vector<Request> Requests;
    Promise<Ref<IBase>> Send(const std::string& what, const Buildings& buildings, const std::string& where) {
        Request request{what, {}, buildings, {}};
        for (const Ref<ParcelBuilding>& building : buildings) {
            request.What += ' ' + GridPosition(building->GridPos()).ToString();
            request.Buildings.push_back(*building);
        }
        request.What += where;
        Requests.push_back(request);
        return request.Answer;
    }
    Promise<Ref<IBase>> UpdateBuilding(const Ref<ParcelBuilding>& building, GridPosition from) override {
        return Send("move", {building}, " from " + from.ToString());
    }
    Promise<Ref<IBase>> UpdateBuildings(const Buildings& walls, GridPosition first,
                                        GridPosition last) override {
        return Send("move", walls, " from " + first.ToString() + " to " + last.ToString());
    }
    GridPosition PlaceOf(const ParcelBuilding& building) override {
        for (auto request = Requests.rbegin(); request != Requests.rend(); ++request)
            if (!request->Answer.IsRejected())
                for (const ParcelBuilding& sent : request->Buildings)
                    if (sent.BaseBuildingId == building.BaseBuildingId) return sent.GridPos();
        return CellOf(*Base, building.BuildingId).value_or(building.GridPos());
    }
    Promise<Ref<IBase>> AddNewBuilding(const Ref<ParcelBuilding>& building) override {
        return Send("build", {building}, " " + ToString(building->ParcelBuildingType));
    }
    Promise<Ref<ParcelBuilding>> ApplyRunes(const Ref<ParcelBuilding>&) override { return {}; }
    Promise<Ref<IBase>> ActivateBuilding(const Ref<ParcelBuilding>& building) override {
        return Send("activate", {building}, "");
    }
    Promise<Ref<IBase>> UpgradeBuilding(const Ref<ParcelBuilding>&) override { return {}; }
    Promise<Ref<IBase>> UpgradeBuildings(const Buildings&, const std::vector<Resource>&) override {
        return {};
    }
    Promise<Ref<ParcelBuilding>> UpdateBuildingInfo(const ParcelBuildingUpdateInfo&) override { return {}; }
    Promise<Ref<IBase>> EnableSpecialDefense(const Ref<ParcelBuilding>&, bool) override { return {}; }
    GreatHallLevelFanfare GetGreatHallLevelUpFanfare(int32_t) override { return {}; }

    Ref<ParcelBuilding> Add(ParcelBuildingTypeEnum type, Vector2 cell, uint32_t size = 1) {
        const auto building = std::make_shared<ParcelBuilding>();
        building->ParcelBuildingType = type;
        building->SetGridPos(cell);
        building->BuildingSize = size;
        building->BuildingLevel = 1;
        Base->ParcelBuildings.Set(cell, building);
        return building;
    }
};
} // namespace Palvo
