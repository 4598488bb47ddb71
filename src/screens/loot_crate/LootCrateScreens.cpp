#include "screens/loot_crate/LootCrateScreens.h"

#include "core/Container.h"
#include "engine/render/Camera.h"
#include "engine/scene/Scene.h"
#include "foundation/contracts/IBannerService.h"
#include "screens/Navigator.h"
#include "screens/loot_crate/LootCrateCutscene.h"
#include "screens/loot_crate/LootCrateSequence.h"
#include "screens/loot_crate/LootCrateViewModel.h"
#include "screens/loot_crate/ShopLootCrate.h"
#include "ui/MainCanvases.h"

namespace Palvo {

void LootCrateScreen::Enter(std::string_view) {
    if (_kind.HoldsBanners) _needs.Banners.SetCanShowBanners(false);
    _needs.Main.SetActiveViews({&_needs.ViewModel});
    if (!_kind.OpensItself) return;
    _needs.Crate.OnShopLootCrateCollectionFinished.Subscribe(
        &_visit, [this] { _kind.Next ? _needs.Navigator.Open(_kind.Next) : _needs.Navigator.Back(); });
    _needs.Crate.IsFromShop = _kind.IsFromShop;
    _needs.Crate.OnClicked();
}

void LootCrateScreen::Exit(std::string_view) {
    _visit.Renew();
    _needs.Sequence.Stop(); // whoever is led away has everything all the same
    if (_kind.HoldsBanners) _needs.Banners.SetCanShowBanners(true);
    _needs.Main.RemoveView(_needs.ViewModel);
}

void InstallLootCrates(Container& container, Scene& scene) {
    container.BindEach<LootCrateViewModel, LootCrateSequence, ShopLootCrate>();
    SceneObject& stage = scene.Add("LootCrateStage", false);
    container.Bind<LootCrateCutscene>().ToMethod<LootCrateCutscene>([&stage](const Container& from) {
        Camera& camera = stage.AddChild("Camera").Add<Camera>(from);
        return AddedTo<LootCrateCutscene>(stage, std::ref(camera))(from);
    });
    for (const LootCrateScreen::Kind& kind :
         {LootCrateScreen::Kind{.Name = "LootCrate", .OpensItself = false},
          {.Name = "ShopLootCrate", .IsFromShop = true},
          {.Name = "ObjectiveLootCrate"},
          {.Name = "MerchantLootCrate"},
          {.Name = "StrongholdWarLootCrate", .Next = "StrongholdWar"},
          {.Name = "WelcomeBackLootCrate"},
          {.Name = "OutpostLootCrateCollection", .Next = "Outposts", .HoldsBanners = false}})
        container.Bind<IScreen>().ToMethod<LootCrateScreen>([kind](const Container& from) {
            return from.Create<LootCrateScreen>(LootCrateScreen::Kind(kind));
        });
}

} // namespace Palvo
