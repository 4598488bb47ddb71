/*
 * Wires up the map: a scene object with children for the player, camera, pet and the rest, and
 * container bindings for the services, view models and screens. A binding made with ToMethod holds
 * a recipe that runs when the object is made, so it may use types that are bound further down.
 * Children added outside a recipe exist at once, even if the component meant for them is made
 * later. The recipes keep references to scene objects, so these have to live as long as the
 * container can still make something.
 */
#include "modules/map/InstallMap.h"

#include "core/Container.h"
#include "engine/GameWindow.h"
#include "engine/render/Camera.h"
#include "engine/scene/Scene.h"
#include "engine/views/Views.h"
#include "modules/map/camera/MapCamera.h"
#include "modules/map/camera/MapPointer.h"
#include "modules/map/claim/LandClaimScreen.h"
#include "modules/map/claim/LandClaimViewModel.h"
#include "modules/map/claim/MoveHomeBaseLandClaimViewModel.h"
#include "modules/map/claim/NearbyLand.h"
#include "modules/map/claim/ParcelMap.h"
#include "modules/map/claim/PositionedLandClaimer.h"
#include "modules/map/entities/InstallMapEntities.h"
#include "modules/map/events/InstallMapEvents.h"
#include "modules/map/hud/BaseViewButtonViewModel.h"
#include "modules/map/hud/HandGestureViewModel.h"
#include "modules/map/hud/MapArrowPointerViewModel.h"
#include "modules/map/hud/MapButtons.h"
#include "modules/map/hud/MapCreditsViewModel.h"
#include "modules/map/hud/MapHud.h"
#include "modules/map/hud/NearbyButtonViewModel.h"
#include "modules/map/hud/SlowDownViewModel.h"
#include "modules/map/league/LootLeagueViewModel.h"
#include "modules/map/location/AndroidLocationManager.h"
#include "modules/map/location/DelayedSlowDownService.h"
#include "modules/map/location/DesktopLocation.h"
#include "modules/map/matchmaking/MatchmakingScreen.h"
#include "modules/map/matchmaking/MatchmakingViewModel.h"
#include "modules/map/notices/MapNews.h"
#include "modules/map/notices/MapNotices.h"
#include "modules/map/notices/NewFeaturePopupViewModel.h"
#include "modules/map/outlaw/OutlawTradeViewModel.h"
#include "modules/map/outposts/InstallOutposts.h"
#include "modules/map/outposts/OutpostButtonViewModel.h"
#include "modules/map/pets/PetFetchScreens.h"
#include "modules/map/player/MapPetController.h"
#include "modules/map/player/MapPetReadyFlourish.h"
#include "modules/map/player/MapPlayer.h"
#include "modules/map/reach/PlayableRadiusRing.h"
#include "modules/map/reach/RadiusExpansionCutscene.h"
#include "modules/map/summon/SummonBuildingBannerViewModel.h"
#include "modules/map/summon/SummonCutsceneScreen.h"
#include "modules/map/summon/SummonedBuildingCutsceneController.h"
#include "modules/map/tiles/AssetBundleMapConfigurationProvider.h"
#include "modules/map/tiles/MapTileSource.h"
#include "modules/map/tiles/Mapper.h"
#include "modules/map/tiles/RefreshCommandServices.h"
#include "modules/map/tiles/TileRenderController.h"
#include "modules/map/tiles/WorldMapTile.h"
#include "modules/map/tiles/WorldMapVisualizer.h"
#include "modules/map/tutorial/MapTutorial.h"
#include "modules/map/tutorial/TutorialTowerEntityProvider.h"
#include "modules/map/view/AntiCheatPopupViewModel.h"
#include "modules/map/view/ApproachScreen.h"
#include "modules/map/view/MapDefaultScreen.h"
#include "modules/map/view/MappingStateMachine.h"
#include "modules/map/village/VillageMapViewModel.h"
#include "modules/map/visitor/RiRazeController.h"
#include "modules/map/visitor/RiRazeEventScreen.h"
#include "screens/Screen.h"
#include "screens/player/UserProfileButtonViewModel.h"
#include "screens/resource_bars/ResourceBarsViewModel.h"

namespace Palvo {
namespace {

void InstallLocation(Container& container) {
#if !defined(Q_OS_ANDROID) && !defined(Q_OS_IOS)
    // Bound under its own type as well, so that code can reach what ILocation does not offer. On
    // Android and iOS this function binds no ILocation at all.
    container.Bind<ILocation, DesktopLocation>().To<DesktopLocation>();
#endif
    // Stands outside the condition: despite its name, this manager is the location service on
    // every platform.
    container.Bind<ILocationService, IDisposable>().To<AndroidLocationManager>();
    container.Bind<ISlowDownService>().To<DelayedSlowDownService>();
}

void InstallGround(Container& container, SceneObject& map) {
    container.Bind<IMapTileSource>().To<MapTileSource>();
    container.Bind<IMapConfigurationProvider>().To<AssetBundleMapConfigurationProvider>();
    container.Bind<IInitializable, ITickable>().To<TileRefreshCommandService>();
    // The service above is reached through the interfaces for initializing and ticking. This one
    // is bound only as itself, so without Eager it would not exist until something asked for it.
    container.BindSelf<OutpostRefreshCommandService>().Eager();
    container.Bind<MapTileFactory>().ToMethod<MapTileFactory>([](const Container& from) {
        // The factory keeps a reference to the container and makes a new tile for each place it is
        // given, so it must not be used once the container is gone.
        return MakeOwned<MapTileFactory>(
            [&from](Vector2 place) -> Owned<IMapTile> { return from.Create<WorldMapTile>(place); });
    });
    // std::ref passes on the map object itself, where a plain argument might be copied.
    container.Bind<IMapVisualizer>().ToMethod<WorldMapVisualizer>(
        [&map](const Container& from) { return from.Create<WorldMapVisualizer>(std::ref(map)); });
    container.Bind<IMapper>().ToMethod<Mapper>([&map](const Container& from) {
        // Resolving MapCamera here makes sure that the camera exists before the mapper. Its
        // binding follows only in InstallPlayer, which is early enough as long as nobody asks for
        // IMapper during installation.
        Camera& camera = from.Resolve<MapCamera>().MainCamera();
        // AddedTo returns a recipe that takes the container. It is called on the spot here,
        // because the camera had to be found first; elsewhere the recipe itself goes to ToMethod.
        return AddedTo<Mapper>(map, std::ref(camera))(from);
    });
    container.Bind<TileRenderController>()
        .ToMethod<TileRenderController>(AddedTo<TileRenderController>(map.AddChild("Parcels")))
        .Eager();
}

void InstallPlayer(Container& container, SceneObject& map) {
    SceneObject& eye = map.AddChild("MapCamera");
    SceneObject& player = map.AddChild("MapPlayer");
    SceneObject& pet = map.AddChild("MapPet");
    // Hangs below the pet and not below the map, unlike the three objects above.
    SceneObject& flourish = pet.AddChild("MapPetReadyFlourish", false);
    // The two captures are references to scene objects, not to locals of this function, so they
    // still hold when the recipe runs later. A local value captured this way would dangle.
    container.Bind<MapCamera>().ToMethod<MapCamera>([&eye, &player](const Container& from) {
        Camera& camera = eye.Add<Camera>(from);
        camera.SetFieldOfView(50);
        camera.SetView("MapSceneView");
        Owned<MapCamera> mapCamera = AddedTo<MapCamera>(eye, std::ref(camera))(from);
        // Set inside the recipe, so that whoever resolves the camera gets one that already has its
        // target.
        mapCamera->SetTarget(player);
        return mapCamera;
    });
    // Shares its object with the camera.
    container.Bind<MapPointer>().ToMethod<MapPointer>(AddedTo<MapPointer>(eye)).Eager();
    container.Bind<MapPlayer>().ToMethod<MapPlayer>(AddedTo<MapPlayer>(player)).Eager();
    // Not Eager, in contrast to its neighbours: the flourish is made once something asks for it.
    container.Bind<MapPetReadyFlourish>().ToMethod<MapPetReadyFlourish>(
        AddedTo<MapPetReadyFlourish>(flourish));
    container.Bind<MapPetController>().ToMethod<MapPetController>(AddedTo<MapPetController>(pet)).Eager();
    container.Bind<RiRazeController>()
        .ToMethod<RiRazeController>(AddedTo<RiRazeController>(map.AddChild("RiRaze")))
        .Eager();
    container.Bind<MapArrowPointerViewModel>().ToMethod<MapArrowPointerViewModel>(
        AddedTo<MapArrowPointerViewModel>(map.AddChild("MapArrowPointer")));
    container.Bind<PlayableRadiusRing>()
        .ToMethod<PlayableRadiusRing>(AddedTo<PlayableRadiusRing>(map.AddChild("PlayableRadius")))
        .Eager();
}

void InstallLand(Container& container, SceneObject& map) {
    container.BindEach<LandClaimParcelSelectedSignal, NearbyLand, SummonBuildingBannerViewModel,
                       LandClaimViewModel, MoveHomeBaseLandClaimViewModel>();
    container.Bind<ParcelMap>().ToMethod<ParcelMap>(AddedTo<ParcelMap>(map.AddChild("ParcelMap")));
    // Bound under the interface alone, so ask for ILandClaimer and not for the class.
    container.Bind<ILandClaimer>().ToMethod<PositionedLandClaimer>(
        AddedTo<PositionedLandClaimer>(map.AddChild("LandClaimer")));
    BindLandClaim<MappingState::LandClaim, LandClaimViewModel>(container);
    BindLandClaim<MappingState::MoveBaseLandClaim, MoveHomeBaseLandClaimViewModel>(container);
    // Confirming and preparing a claim use the same view model type as the claim itself, here
    // together with the resource bars.
    BindScreen<MappingState::BuildConfirmation, LandClaimViewModel, ResourceBarsViewModel>(container);
    BindScreen<MappingState::BeforeLandClaim, LandClaimViewModel, ResourceBarsViewModel>(container);

    // One stage serves all five cutscenes below.
    SceneObject& stage = map.AddChild("SummonStage", false);
    container.Bind<SummonedBuildingCutsceneController>().ToMethod<SummonedBuildingCutsceneController>(
        [&stage](const Container& from) {
            // The camera's object is added within the recipe, so it appears only with the
            // controller. Each further run would add another camera, so the recipe counts on
            // running once.
            Camera& camera = stage.AddChild("Camera").Add<Camera>(from);
            return AddedTo<SummonedBuildingCutsceneController>(stage, std::ref(camera))(from);
        });
    // Each pair becomes a screen of its own: ShowOutpostCutscene with Outpost gives one
    // SummonCutsceneScreen for state 66. The first pair spells out its type, and the braced ones
    // after it take that type over. A new cutscene needs only another pair.
    for (const auto& [state, type] :
         {std::pair(MappingState::ShowBaseViewCutscene, SummonedBuildingType::Base),
          {MappingState::ShowOutpostCutscene, SummonedBuildingType::Outpost},
          {MappingState::ShowCardDealerCutscene, SummonedBuildingType::CardDealer},
          {MappingState::MoveBaseLandClaimCutscene, SummonedBuildingType::MovedBase},
          {MappingState::ShowOutlawTraderCutscene, SummonedBuildingType::OutlawTrader}})
        container.Bind<IMapScreen>().ToMethod<SummonCutsceneScreen>(
            [state = state, type = type](const Container& from) {
                // State and type are captured by value, since the loop is long over when this
                // runs. Captures are const in here; the casts turn them into fresh values to pass
                // on.
                return from.Create<SummonCutsceneScreen>(MappingState(state), SummonedBuildingType(type));
            });
}

void InstallMapScreens(Container& container, SceneObject& map) {
    container.BindEach<
        MappingStateSignal, BaseViewButtonViewModel, NearbyButtonViewModel, PlayerInventoryButtonViewModel,
        EventsButtonViewModel, EmpireButtonViewModel, HandGestureViewModel, MapHud, MapNews,
        NewFeaturePopupViewModel, OutpostUnlockedPopupViewModel, EmpireUnlockedPopupViewModel,
        UpgradedReachPopupViewModel, CallingCardReceivedViewModel, TutorialTowerEntityProvider>();
    container.Bind<TutorialSteps<MappingState>>().To<MapTutorial>();
    InstallMapEvents(container);
    InstallOutposts(container);
    // IMapScreen is bound many times in this file. The bindings add up, one screen each, and do
    // not replace one another.
    container.Bind<IMapScreen>().To<MapDefaultScreen>();
    container.Bind<IMapScreen>().To<RadiusExpansionCutscene>();
    container.BindSelf<MatchmakingViewModel>();
    container.Bind<IMapScreen>().To<MatchmakingScreen>();
    // One class covers both approaches, the dealer's (16) and the outlaw's (104); the state it is
    // made with tells them apart.
    for (const MappingState state : {MappingState::CardDealerSelection, MappingState::OutlawSelection})
        container.Bind<IMapScreen>().ToMethod<ApproachScreen>(
            [state](const Container& from) { return from.Create<ApproachScreen>(MappingState(state)); });
    container.BindEach<VillageMapViewModel, UnclaimedVillageMapViewModel, NeutralVillageMapViewModel,
                       EnemyVillageMapViewModel, OwnedVillageMapViewModel, RiRazeEventDetailsViewModel>();
    container.Bind<IMapScreen>().To<RiRazeEventScreen>();
    container.BindSelf<PetFetchRewardViewModel>();
    container.Bind<IMapScreen>().To<PetFetchRewardScreen>();
    // From here three screens are named by text and not by a MappingState. The texts read like
    // enumerators, PetGoFetch (107), OutlawTrade (102) and MapVillage (90), but the compiler will
    // not notice if one of them is renamed alone.
    BindScreen<PetGoFetchViewModel>(container, "PetGoFetch");
    BindScreen<OutlawTradeViewModel>(container, "OutlawTrade");
    // VillageMapViewModel is already bound above, unlike the view models of the two screens before
    // it.
    BindSameScreen<VillageMapViewModel>(container, "MapVillage");
    BindScreen<MappingState::AntiCheatPopup, AntiCheatPopupViewModel>(container);
    BindScreen<MappingState::UpgradedReachPopup, UpgradedReachPopupViewModel>(container);
    container.Bind<RankListViewModelFactory>().To<RankListViewModelFactoryHandler>();
    container.BindSelf<LootLeagueViewModel>();
    BindScreen<MappingState::LootLeague, LootLeagueViewModel, ResourceBarsViewModel>(container);
    // The types after the state are what the screen shows. The popup brings the buttons and bars
    // along, so they remain in view around it: five view models for one state.
    BindScreen<MappingState::NewFeaturePopup, NearbyButtonViewModel, BaseViewButtonViewModel,
               ResourceBarsViewModel, UserProfileButtonViewModel, NewFeaturePopupViewModel>(container);
    BindScreen<MappingState::ShowOutPostMiniTutorialAnimation, OutpostButtonViewModel,
               OutpostUnlockedPopupViewModel>(container);
    BindScreen<MappingState::ShowEmpireMiniTutorialAnimation, EmpireButtonViewModel,
               EmpireUnlockedPopupViewModel>(container);
    // Below the screens: it belongs to the map.
    container.Bind<MapCreditsViewModel>()
        .ToMethod<MapCreditsViewModel>([&map](const Container& from) {
            Owned<MapCreditsViewModel> credits = AddedTo<MapCreditsViewModel>(map.AddChild("Credits"))(from);
            // Showing is part of the recipe, so without Eager the credits would stay away until
            // something resolved them. The layer gets a bare pointer while ownership leaves with
            // the return; moving the owner does not move the object, so the pointer stays good.
            from.Resolve<GameWindow>().Layer(int(Canvas::Main) - 1).Show({credits.get()});
            return credits;
        })
        .Eager();
    // Above the screens, which it covers.
    container.Bind<SlowDownViewModel>()
        .ToMethod<SlowDownViewModel>([&map](const Container& from) {
            Owned<SlowDownViewModel> warning = AddedTo<SlowDownViewModel>(map.AddChild("SlowDown"))(from);
            // Layers go by number: if Main were 10, this warning would be on 11 and the credits on
            // 9. Nothing may be put between them and the screens without changing these offsets.
            from.Resolve<GameWindow>().Layer(int(Canvas::Main) + 1).Show({warning.get()});
            return warning;
        })
        .Eager();
}

} // namespace

void InstallMap(Container& container, Scene& scene) {
    // Has to come first: it yields the map object under which the other steps hang their children.
    SceneObject& map = BindModule<MappingStateMachine>(container, scene, "Map");
    InstallLocation(container);
    InstallGround(container, map);
    InstallPlayer(container, map);
    InstallMapEntities(container);
    InstallLand(container, map);
    InstallMapScreens(container, map);
}

} // namespace Palvo
