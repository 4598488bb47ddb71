#include "api/records/inventory/Inventory.h"
#include "api/records/player/Player.h"
#include "api/records/shop/Ads.h"
#include "modules/base/screens/eagle_temple/EagleTempleViewModel.h"
#include "modules/base/screens/scorch_tower/ScorchTowerViewModel.h"
#include "modules/base/screens/skins/PreviewSkinViewModel.h"
#include "modules/base/screens/tests/ScreensFixture.h"
#include "protocol/messages/Base.h"
#include "screens/Navigator.h"
#include "stores/base/IEagleTempleService.h"
#include "stores/shop/IAdProvider.h"
#include "ui/ErrorNotices.h"

namespace Palvo {
namespace {

using Item = InventoryItemTypeEnum;

struct TempleAndTowerTest : ScreensFixture {
    TempleAndTowerTest() { Declare<ErrorNotices, Navigator>(); }
};

TEST_F(TempleAndTowerTest, TheEagleGivesTokensForWhatThePlayerCanSpare) {
    const auto materials = [](Item type) {
        auto stats = std::make_shared<InventoryItemStats>();
        stats->ItemType = type;
        stats->InventoryCategory = InventoryCategoryTypeEnum::Materials;
        return stats;
    };
    Own({{ResourceItemTypeEnum::Token, 100, 1000}}, {{Item::FireWood, 3}, {Item::CrystalHammer, 2}},
        {materials(Item::FireWood), materials(Item::CrystalHammer), materials(Item::MagicalClock)});
    EagleTempleRetrieve rates;
    rates.TokenExchangeRates = {{ItemTypeEnum::FireWood, 5}, {ItemTypeEnum::CrystalHammer, 10}};
    Services.Resolve<IEagleTempleService>().Setup(rates);
    auto& temple = Services.Resolve<EagleTempleViewModel>();
    StateSignal().Fire(BaseViewState::EagleTemple);
    temple.OnOpened();
    const auto choose = [&] {
        for (int i = 0; i < 4; ++i)
            for (size_t entry : {0, 1}) temple.MaterialEntries()[entry].OnAddButtonClicked();
    };
    choose();
    EXPECT_EQ(temple.GetExchangeTokenCount(), 35);
    EXPECT_EQ(ViewFaults(temple), "");

    Promise<Ref<EagleTempleExchangeTransaction>> exchanged;
    std::string given;
    Api.Inventory.Exchange.Put = [&](const OrderedMap<ItemTypeEnum, uint32_t>& items) {
        for (const auto& [type, count] : items) given += ToString(type) + std::to_string(count) + " ";
        return exchanged;
    };
    temple.OnGiveButtonClicked();
    EXPECT_EQ(given, "FireWood3 CrystalHammer2 ");
    EXPECT_EQ(temple.GetOwnedTokenCount(), 135);
    EXPECT_EQ(temple.MaterialEntries()[0].GetInventoryCount(), 0);
    exchanged.Reject(Error("The server is off"));
    EXPECT_EQ(Dialogs.LastMessage, "This could not be saved. Please try again.");
    EXPECT_FALSE(Services.Resolve<EagleTempleRewardPopupViewModel>().GetIsActive());
    EXPECT_EQ(temple.GetOwnedTokenCount(), 100);
    EXPECT_EQ(temple.MaterialEntries()[0].GetInventoryCount(), 3);

    choose();
    Dialogs.Closed.Resolve();
    exchanged = Answered(EagleTempleExchangeTransaction{"exchange-1"});
    temple.OnGiveButtonClicked();
    auto& thanks = Services.Resolve<EagleTempleRewardPopupViewModel>();
    EXPECT_TRUE(thanks.GetIsActive());
    EXPECT_EQ(thanks.GetTokenRewardCount(), 35);

    // A second gift comes before the answer to the first.
    thanks.OnCloseButtonPressed();
    Pass(0.1f);
    Own({}, {{Item::FireWood, 3}, {Item::CrystalHammer, 2}},
        {materials(Item::FireWood), materials(Item::CrystalHammer)});
    exchanged = {};
    given.clear();
    for (const size_t entry : {0, 1}) {
        temple.MaterialEntries()[entry].OnAddButtonClicked();
        temple.OnGiveButtonClicked();
    }
    EXPECT_EQ(given, "FireWood1 ");
    temple.OnOpened(); // what is on its way is not the player's any more
    EXPECT_EQ(temple.MaterialEntries()[0].GetInventoryCount(), 2);
    std::exchange(exchanged, Answered(EagleTempleExchangeTransaction{"exchange-3"}))
        .Resolve(std::make_shared<EagleTempleExchangeTransaction>());
    EXPECT_EQ(given, "FireWood1 CrystalHammer1 ");
    EXPECT_EQ(thanks.GetTokenRewardCount(), 5);
    thanks.OnCloseButtonPressed();
    Pass(0.1f);
    EXPECT_TRUE(thanks.GetIsActive());
    EXPECT_EQ(thanks.GetTokenRewardCount(), 10);
}

TEST_F(TempleAndTowerTest, TheFireIsFedToItsLimit) {
    const Building tower = Make(Type::Bonfire, "tower", {1, 1});
    tower->SpecialDefenseDuration.Add(1, TimeSpan::FromHours(24));
    tower->SpecialDefenseItemCost.Add(1, {{Item::FireWood, 3}});
    tower->SpecialDefenseEndAt = In(48 * 3600);
    Stand(tower);
    Load();
    auto& page = Services.Resolve<ScorchTowerViewModel>();
    page.OnRefillButtonPressed(); // no tower was chosen
    page.OnScorchTowerSelected(tower);
    page.OnOpened("EditingBase");
    EXPECT_EQ(page.GetStandardDefenseHourCount(), 24);
    EXPECT_TRUE(page.GetIsActive());
    page.OnRefillButtonPressed();
    EXPECT_EQ(Dialogs.LastMessage, "Cannot add more fuel to the fire! It is already near max time.");
    Pass(700);
    page.OnRefillButtonPressed();
    EXPECT_EQ(Dialogs.LastMessage, "Need more FireWood!");
    page.OnAdButtonPressed();
    EXPECT_EQ(Dialogs.LastMessage, "Ad not ready!");
    EXPECT_EQ(ViewFaults(page), "");

    // Two taps on a slow line burn the logs once.
    Own({}, {{Item::FireWood, 6}});
    int burned = 0;
    Api.Base.Put.Of<0>() = [&](const std::string&, const ParcelBuildingUpdateProtoRequest&) {
        return ++burned, Promise<Ref<ParcelBuildingUpdateInfo>>();
    };
    page.OnRefillButtonPressed();
    page.OnRefillButtonPressed();
    EXPECT_EQ(burned, 1);
    page.OnExitButtonPressed();
    EXPECT_EQ(States, "EditingBase ");
}

TEST_F(TempleAndTowerTest, ASkinIsTriedOn) {
    auto& page = Services.Resolve<PreviewSkinViewModel>();
    auto& preview = Services.Resolve<ISkinPreviewService>();
    preview.SetSkinToPreview(BuildingSkinEnum::SkyIsland);
    preview.SetStopPreviewIntent(SetSkinPreviewStopPreviewIntent::MatchmakingInterstitial);
    EXPECT_EQ(page.GetSkinTitle(), "Sky Island Skin");
    page.OnPurchaseButtonPressed();
    EXPECT_EQ(Dialogs.LastMessage, "Skins come with some of the shop's offers. Have a look?");
    EXPECT_EQ(ViewFaults(page), "");
}

} // namespace
} // namespace Palvo
