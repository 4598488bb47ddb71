#include "modules/map/entities/LootCrate.h"

#include "core/Log.h"
#include "foundation/contracts/ITutorialService.h"
#include "modules/map/MappingState.h"
#include "modules/map/entities/MapBuildingServices.h"
#include "modules/map/entities/MapItemCollector.h"
#include "modules/map/location/ILocationService.h"
#include "modules/map/player/MapPlayer.h"
#include "screens/loot_crate/LootCrateSequence.h"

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
    _needs.Player.SetIsShown(!rests);
    _needs.Location.SetShouldMove(!rests);
}

void MapCrates::Open(const Ref<MapEntity>& crate) {
    _needs.State.Fire(MappingState::LootCrate);
    const bool isTutorial = _needs.TutorialService.IsInTutorial();
    ILootCrateProvider& provider =
        isTutorial ? (ILootCrateProvider&)_needs.Tutorial : (ILootCrateProvider&)_needs.Server;
    const auto contents = provider.OpenLootCrate(*crate)
                              .Finally(this, [this, crate] { _needs.Collector.Remove(*crate); })
                              .Then(this, [](const Ref<LootcrateResourceCollection>& found) {
                                  return LootCrateContents{found->ResourcesFound, found->ItemsFound,
                                                           found->OriginalPlayerInventory};
                              });
    const auto leave = [this, isTutorial, here = _needs.State.Here()] {
        _needs.State.FireFrom(here, isTutorial ? MappingState::TutorialDynamic : MappingState::Default);
    };
    _needs.Sequence.Play(crate->BuildingType, contents)
        .Then(this, leave)
        .Catch(this, [this, leave, crate](const std::exception_ptr& error) {
            Log::Exception(error, "LootCrate.OnClicked() - _lootCrateProvider.OpenLootCrate()");
            leave();
            _needs.Collector.Explain(error, *crate);
        });
}

void LootCrate::OnReached() {
    if (!std::exchange(_hasClicked, true)) _crates.Open(Entity());
}

void LootCrate::OnOutOfReach() {
    if (_services.Tutorial.IsInTutorial()) return OnReached(); // a newcomer's first crate comes to them
    if (!_hasClicked && _services.State.CurrentState() != MappingState::LandClaim)
        Tell("LootcrateOutOfRange", "Loot crate is out of your reach. Move closer to open it!");
}

} // namespace Palvo
