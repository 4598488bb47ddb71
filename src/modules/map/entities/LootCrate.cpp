#include "modules/map/entities/LootCrate.h"

#include "core/Log.h"
#include "foundation/contracts/ITutorialService.h"
#include "modules/map/MappingState.h"
#include "modules/map/entities/MapBuildingServices.h"
#include "modules/map/entities/MapItemCollector.h"
#include "modules/map/location/ILocationService.h"
#include "ui/ErrorNotices.h"

namespace Palvo {
namespace {

bool IsOpeningCrate(MappingState state) {
    return state == MappingState::LootCrate || state == MappingState::ShopLootCrate ||
           state == MappingState::ObjectiveLootCrate || state == MappingState::MerchantLootCrate ||
           state == MappingState::OutpostLootCrateCollection;
}

} // namespace

MapCrates::MapCrates(const Needs& needs) : _needs(needs) {
    needs.State.Subscribe(this, [this](MappingState state) { Rest(IsOpeningCrate(state)); });
}

void MapCrates::Rest(bool rests) {
    if (std::exchange(_rests, rests) == rests) return;
    _needs.Location.SetShouldMove(!rests);
}

// Whoever has gone back before the server answered and taps the crate again waits for the same answer.
Promise<LootCrateContents> MapCrates::ContentsOf(const Ref<MapEntity>& crate) {
    const auto asked = _asked.find(crate->EntityId);
    if (asked != _asked.end()) return asked->second;
    ILootCrateProvider& provider = _needs.TutorialService.IsInTutorial()
                                       ? (ILootCrateProvider&)_needs.Tutorial
                                       : (ILootCrateProvider&)_needs.Server;
    const auto found = provider.OpenLootCrate(*crate);
    const auto contents =
        found
            .Then(this,
                  [](const Ref<LootcrateResourceCollection>& collection) {
                      return LootCrateContents{collection->ResourcesFound, collection->ItemsFound,
                                               collection->OriginalPlayerInventory};
                  })
            .Finally(this, [this, crate] {
                _asked.erase(crate->EntityId);
                _needs.Collector.Remove(*crate);
            });
    if (contents.IsPending()) _asked.emplace(crate->EntityId, contents);
    return contents;
}

void MapCrates::Open(const Ref<MapEntity>& crate) {
    if (_needs.State.CurrentState() == MappingState::LootCrate) return; // the second of two taps
    _needs.State.Fire(MappingState::LootCrate);
    const PlayerPlace here = _needs.State.Here();
    const auto leave = [this, here, isTutorial = _needs.TutorialService.IsInTutorial()] {
        _needs.State.FireFrom(here, isTutorial ? MappingState::TutorialDynamic : MappingState::Default);
    };
    const auto explain = [this, crate](const std::exception_ptr& error) {
        Log::Exception(error, "LootCrate.OnClicked() - _lootCrateProvider.OpenLootCrate()");
        _needs.Collector.Explain(error, *crate);
        if (!RefusalIn(error)) _needs.Notices.ShowUnopenedChest(error);
    };
    const auto contents = ContentsOf(crate);
    contents.Catch(this, [here, explain](const std::exception_ptr& error) {
        if (here.IsLeft()) explain(error);
    });
    _needs.Sequence.Play(crate->BuildingType, contents)
        .Then(this, leave, [leave, explain](const std::exception_ptr& error) {
            leave();
            explain(error);
        });
}

void LootCrate::OnReached() { _crates.Open(Entity()); }

void LootCrate::OnOutOfReach() {
    if (_services.Tutorial.IsInTutorial()) return OnReached(); // a newcomer's first crate comes to them
    if (_services.State.CurrentState() != MappingState::LandClaim)
        Tell("LootcrateOutOfRange", "Loot crate is out of your reach. Move closer to open it!");
}

} // namespace Palvo
