#pragma once

#include "api/contracts/IApiClientEmpires.h"
#include "api/records/empire/Empire.h"
#include "api/records/empire/EmpireEvents.h"
#include "api/records/empire/ImperialCity.h"
#include "api/records/player/Player.h"
#include "api/tests/ApiFakes.h"
#include "engine/render/Camera.h"
#include "engine/render/VisualSet.h"
#include "foundation/contracts/IChannelEventService.h"
#include "foundation/contracts/IVfxProvider.h"
#include "foundation/tests/FakeInput.h"
#include "foundation/tests/FakeTextProvider.h"
#include "foundation/tests/FakeTutorial.h"
#include "modules/empire/EmpireCitySignals.h"
#include "modules/empire/EmpireCityStateMachine.h"
#include "modules/empire/buildings/ImperialBuildingIdentifier.h"
#include "modules/empire/buildings/ImperialCity.h"
#include "modules/empire/city/EmpireCityService.h"
#include "modules/empire/city/InstallCity.h"
#include "modules/empire/donations/InstallDonations.h"
#include "protocol/enumerations/Empires.h"
#include "protocol/enumerations/Notifications.h"
#include "screens/army/Armory.h"
#include "screens/resource_bars/ResourceBarsViewModel.h"
#include "screens/shop/ShopButtonViewModel.h"
#include "screens/tests/BindModuleServices.h"
#include "stores/army/ArmyProviderBridge.h"
#include "stores/army/SpellServiceBridge.h"
#include "stores/base/BaseSignals.h"
#include "stores/base/PlayerProductionBridge.h"
#include "stores/empire/EmpireServiceBridge.h"
#include "stores/empire/EmpireSignals.h"
#include "stores/empire/IEmpireServiceEntry.h"
#include "stores/empire/IImperialBuildingService.h"
#include "stores/inventory/InventorySignals.h"
#include "stores/tests/FakeAds.h"
#include "stores/tests/FakeAlertIcons.h"
#include "stores/tests/FakePlayerInventory.h"
#include "stores/tests/FakePlayerProfile.h"
#include "stores/tests/StoreFixture.h"
#include "stores/tests/TutorialStandIns.h"
#include "ui/ErrorNotices.h"
#include "ui/overlays/WorldOverlays.h"
#include "ui/services/LoadingScreenService.h"
#include "ui/services/TickableCountLerpController.h"
#include "ui/services/tests/FakeBundles.h"
#include "ui/tests/FakeDialogService.h"
#include "world/IModels.h"
#include "world/InstallWorld.h"

#include <fstream>
#include <iterator>

namespace Palvo {

// The city with all its content, and an empire that the test plays.
struct CityFixture : StoreFixture {
    struct FakeChannels : IChannelEventService {
        std::string Empire;
        void SubscribeTileChannel(const std::string&) override {}
        void StopTileChannel() override {}
        void SubscribeOutpostChannel(const std::string&) override {}
        void StopOutpostChannel() override {}
        void SubscribeEmpireChannel(const std::string& name) override { Empire = name; }
        void StopEmpireChannel() override { Empire.clear(); }
        void SubscribeEmpireChatChannel(const std::string&) override {}
        void StopEmpireChatChannel() override {}
    };
    struct FakeVfx : IVfxProvider {
        Vfx Effect = Vfx::Rejected(Error("There is no such effect"));
        Vfx ModelFetch(const std::string&) override { return Effect; }
    };
    struct FakeBuildings : IImperialBuildingService {
        Promise<Ref<ImperialBuildingDonationsRetrieve>> Needs;
        Promise<Ref<ImperialBuildingDonation>> Given;
        std::string Asked;
        Promise<Ref<ImperialBuildingDonationsRetrieve>>
        GetImperialBuildingDonations(ImperialBuildingTypeEnum building) override {
            Asked += "needs of " + ToString(building) + "; ";
            return Needs;
        }
        Promise<Ref<ImperialBuildingDonation>> DonateToImperialBuilding(ImperialBuildingTypeEnum to,
                                                                        ItemTypeEnum item, int32_t amount,
                                                                        bool withAd) override {
            Asked +=
                "give " + std::to_string(amount) + " " + ToString(item) + (withAd ? " and an ad; " : "; ");
            Gifts.Begin(NameOfGift(to, item));
            return Given.Finally(nullptr, [this, to, item] { Gifts.End(NameOfGift(to, item)); });
        }
    };

    struct Purse : FakePlayerInventory {
        Promise<std::vector<InventoryItem>> GetInventoryItems() override {
            return Promise<std::vector<InventoryItem>>::Resolved(
                std::vector<InventoryItem>{{InventoryItemTypeEnum::CrystalHammer, 5}});
        }
        Promise<std::vector<Resource>> GetResourceItems() override {
            return Promise<std::vector<Resource>>::Resolved(
                std::vector<Resource>{{ResourceItemTypeEnum::Gold, 20, 1000}});
        }
    };

    Container Services;
    Frames Loop;
    Scene World{Loop};
    VisualSet Visuals;
    FakeInput Input;
    FakeUiHitTest Ui;
    FakeBundles Bundles;
    FakeTutorial Tutorial;
    FakeTextProvider Texts;
    FakeDialogService Dialogs;
    FakeAlertIcons Alerts;
    FakeChannels Channels;
    FakeVfx Vfx;
    FakeBuildings Buildings;
    FakePlayerProfile Profile;
    Purse Inventory;
    ArmyProviderBridge Troops{Api, Logout, Timers};
    SpellServiceBridge Spells{Inventory, Api};
    FakeAds Ads;
    FakeRequestInfo Manifest;
    LoadingScreenService Loading;
    IApiClientEmpires Empires;
    EmpireRetrieve Standing{.Empire = std::make_shared<Empire>(), .PlayerRank = EmpireRankTypeEnum::Lord};
    int Requests = 0; // for the empire
    PlayerEmpireInfo Record{.EmpireId = "home"};

    CityFixture() {
        Standing.Empire->EmpireId = "home";
        Empires.Get = [this](const std::string&) {
            ++Requests;
            return Answered(Standing);
        };
        Api.Get = [this] {
            PlayerRetrieve player;
            player.PlayerEmpireInfo = std::make_shared<PlayerEmpireInfo>(Record);
            return Answered(player);
        };
        Bundles.Bundles["Models"] =
            FakeBundles::Loaded("models", {Document("buildings"), Document("city"), Document("effects")});
        Bind<ITime>(Time);
        Bind<Frames>(Loop);
        Bind<PromiseTimerRunner>(Timers);
        Bind<VisualSet>(Visuals);
        Bind<IInput>(Input);
        Bind<IUiHitTest>(Ui);
        Bind<IAssetBundleProvider>(Bundles);
        Bind<ITutorialService>(Tutorial);
        Bind<ITextProvider>(Texts);
        Bind<IDialogService>(Dialogs);
        Bind<IAlertIconService>(Alerts);
        Bind<IChannelEventService>(Channels);
        Bind<IVfxProvider>(Vfx);
        Bind<IImperialBuildingService>(Buildings);
        Bind<IPlayerProfile>(Profile);
        Bind<IPlayerInventory>(Inventory);
        Bind<IAdProvider>(Ads);
        Bind<IAdLoadVerificationService>(Ads);
        Bind<ILoadingScreenService>(Loading);
        Bind<IApiClientEmpires>(Empires);
        Bind<IApiClientPlayer>(Api);
        Bind<LogoutSignal>(Logout);
        Bind<IArmyProvider>(Troops);
        Bind<ISpellService>(Spells);
        Bind<IRequestInfoService>(Manifest);
        Services.Bind<IPlayerProduction>().To<PlayerProductionBridge>();
        Services.Bind<ITutorialResourceProvider>().To<PlainResourceProvider>();
        Services.Bind<ICountLerpController>().To<TickableCountLerpController>();
        BindModuleServices(Services);
        InstallWorld(Services);
        Services.Bind<IEmpireService>().To<EmpireServiceBridge>();
        Services.BindEach<UpdateEmpireCommandSignal, RefreshImperialBuildingCommandSignal, ErrorNotices,
                          WorldOverlays, ShopButtonViewModel, Armory, UpdatedActiveBoostsSignal,
                          ResourcesCollectedSignal, GoldValueSignal, StoneValueSignal, WoodValueSignal,
                          RuneValueSignal, ResourceBarsPopupSubViewModel, ResourceBarsViewModel>();
        Services.Bind<MainUIViewModel>().ToMethod<MainUIViewModel>(
            AddedTo<MainUIViewModel>(World.Add("Canvas")));
        InstallCity(Services, World);
        InstallDonations(Services);
        Services.Start(Loop);
        for (const Promise<> city = Get<IModels>().Prepare("ImperialCity"); city.IsPending();) Timers.Tick();
    }
    ~CityFixture() override { World.Clear(); } // while all that its objects use is there

    static Asset Document(const std::string& name) {
        std::ifstream file(std::string(CONTENT_FOLDER) + "/models/Document/" + name + ".json");
        return {AssetType::Document, name, "json", std::string(std::istreambuf_iterator<char>(file), {})};
    }
    template <class Contract> void Bind(Contract& instance) {
        Services.Bind<Contract>().ToInstance(instance);
    }
    template <class T> T& Get() { return Services.Resolve<T>(); }
    EmpireCityStateMachine& Machine() { return Get<EmpireCityStateMachine>(); }

    void Frame(float seconds = 0.05f) {
        Time.Advance(seconds);
        Timers.Tick();
        Loop.Advance(seconds);
    }
    void PassFrames(float seconds) {
        for (; seconds > 0; seconds -= 0.05f) Frame();
    }
    // The game switches to the city, as it does for whoever asks for it.
    void Enter(EmpireCityEntryIntentEnum intent = {}) {
        Get<IEmpireService>().Setup(Record);
        Get<EmpireCityEntryIntentSignal>().Fire(intent);
        Get<GameStateSignal>().Fire(GameState::EmpireCityView);
        Machine().ModuleObject().SetActive(true);
        Machine().SetToInit();
        PassFrames(0.3f);
    }
    void Leave() {
        Machine().SetToNone();
        Machine().ModuleObject().SetActive(false);
    }
};

} // namespace Palvo
