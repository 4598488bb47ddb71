#include "api/EnumExtensions.h"
#include "api/records/base/Pets.h"
#include "core/Errors.h"
#include "protocol/enumerations/Army.h"
#include "protocol/enumerations/Buildings.h"
#include "protocol/enumerations/Empires.h"
#include "protocol/enumerations/Items.h"
#include "protocol/enumerations/Notifications.h"
#include "ui/sprites/AssetSpriteProviders.h"
#include "ui/sprites/InstallSprites.h"

#include <QFile>

#include <gtest/gtest.h>

namespace Palvo {
namespace {

// The picture's name, or the error.
template <class P> std::string Shown(const P& sprite) {
    return sprite.IsResolved() ? sprite.Value().Name : MessageOf(sprite.Failure());
}

TEST(SpriteTable, FallsBackToTheDefaultAndToTheNearestLevel) {
    const SpriteTables tables(R"({
        "Kinds": {"default": "medal/gold/coins", "Wood": "medal/wood/log", "Broken": "medal/none"},
        "Levels": {"Wall": ["medal/gold/chest", "", "medal/gold/trophy"], "Empty": []}})");
    const auto kind = [&](const char* key) { return Shown(tables.Table("Kinds").Find("kind", key)); };
    EXPECT_EQ(kind("Wood") + kind("Broken") + kind("Gold"), "logcoinscoins");

    const auto wall = [&](int level) { return Shown(tables.Table("Levels").Find("wall", "Wall", level)); };
    EXPECT_EQ(wall(0) + wall(1) + wall(3) + wall(99), "chestchesttrophytrophy");
    const std::string noSprites =
        "Sprite was found for wall \"Wall\" but it had no sprites! Also no default sprite set!";
    EXPECT_EQ(wall(2), noSprites);
    EXPECT_EQ(Shown(tables.Table("Levels").Find("wall", "Gate")),
              "No sprite found for wall \"Gate\" and no default sprite set!");
}

TEST(SpriteSheets, AreAddressedByParts) {
    AssetUserInterfaceSpriteSheetProvider sheets(SpriteTables(R"({
        "SpriteSheet.UI_Buttons_03": {"rune_single": "medal/gold/coins", "b.c": "medal/gold/chest"},
        "SpriteSheet.UI_Other": {"gem": "medal/gold/trophy"}})"));
    const std::pair<const char*, const char*> cases[] = {
        {"UI_Buttons_03.rune_single", "rune_single"},
        {"UI_Buttons.single", "rune_single"},
        {"UI_.", "rune_single"},
        {"UI_Buttons_03.b.c", "b.c"},
        {"UI_Other..gem", "gem"},
        {"UI_Other.rune", "No Sprite with name \"rune\" found in SpriteSheet \"UI_Other\""},
        {"Tutorial.gem", "No SpriteSheet with name \"Tutorial\" found!"},
        {"gem", "Unexpected Sprite Address Format \"gem\", should be [SpriteSheetName].[SpriteName]"}};
    for (const auto& [address, shown] : cases) EXPECT_EQ(Shown(sheets.GetSprite(address)), shown) << address;
    EXPECT_EQ(Shown(AssetUserInterfaceSpriteSheetProvider(SpriteTables("{}"))
                        .GetAllSpriteSheets()
                        .Then(nullptr, [](const auto& all) { return all[0].WholeSpriteSheet; })),
              "No sprite sheets are setup!");
}

struct SpriteProvidersTest : testing::Test {
    Container Services;
    SpriteProvidersTest() { InstallSprites(Services); }

    static void ExpectPicture(const Promise<Sprite>& sprite, const std::string& of) {
        ASSERT_TRUE(sprite.IsResolved()) << of << ": " << Shown(sprite);
        EXPECT_TRUE(QFile::exists(QString::fromStdString(sprite.Value().Source.substr(3)))) << of;
    }
    template <class Contract, class Key, class... Level> void ExpectAll(Level... level) {
        for (const auto& member : TableOf<Key>().Members())
            ExpectPicture(Services.Resolve<Contract>().GetSprite(Key(member.Value), level...), member.Name);
    }
};

TEST_F(SpriteProvidersTest, HaveAPictureForEverything) {
    ExpectAll<IItemTypeSpriteProvider, ItemTypeEnum>();
    ExpectAll<IItemTypeCardSpriteProvider, ItemTypeEnum>();
    ExpectAll<ISpellEffectTypeSpriteProvider, ItemTypeEnum>();
    ExpectAll<IInAppPurchaseTypeSpriteProvider, InAppPurchaseTypeEnum>();
    ExpectAll<IPurchaseIdSpriteProvider, PurchaseIdEnum>();
    ExpectAll<ITroopTypeSpriteProvider, TroopTypeEnum>();
    ExpectAll<IDamageClassTypeSpriteProvider, DamageClassTypeEnum>();
    ExpectAll<ISoldierRangeTypeEnumSpriteProvider, SoldierRangeTypeEnum>();
    ExpectAll<IResearchTypeSpriteProvider, ResearchTypeEnum>();
    ExpectAll<IParcelBuildingTypeSpriteProvider, ParcelBuildingTypeEnum>(7u);
    ExpectAll<IMapBuildingTypeSpriteProvider, TileEntityTypeEnum>(1u);
    ExpectAll<IPetTypeSpriteProvider, PetTypeEnum>(2u);
    ExpectAll<IParcelBuildingFunButtonSpriteProvider, ParcelBuildingTypeEnum>();
    ExpectAll<IImperialBuildingTypeSpriteProvider, ImperialBuildingTypeEnum>();
    ExpectAll<IOutpostTierLevelSpriteProvider, OutpostTierLevelEnum>();
    ExpectAll<IStatTypeSpriteProvider, StatTypeEnum>();
    ExpectAll<IEventTypeSpriteProvider, EventTypeEnum>();
    ExpectAll<IEventTypeLeaderboardHeaderSpriteProvider, EventTypeEnum>();
    ExpectAll<INewFeatureTypeSpriteProvider, NewFeatureTypeEnum>();
    ExpectAll<ILoadingScreenArtTypeSpriteProvider, LoadingScreenArtType>();
    ExpectAll<ICharacterPortraitSpriteProvider, CharacterPortraitEnum>();

    auto& pictures = Services.Resolve<IProfilePicSpriteProvider>();
    const std::vector<int32_t> ids = pictures.GetProfilePicIds().Value();
    EXPECT_EQ(ids.at(1), 2);
    for (const int32_t id : ids) ExpectPicture(pictures.GetProfilePicSprite(id), std::to_string(id));
    ExpectPicture(
        Services.Resolve<IUserInterfaceSpriteSheetProvider>().GetSprite("Tutorial.001_storyscreen04_FINAL"),
        "the story");
}

TEST_F(SpriteProvidersTest, CountRanksAndBannersFromOne) {
    const auto rank = [&](int32_t number) {
        return Services.Resolve<ICharmRankSpriteProvider>().GetSprite(number).Value().Source;
    };
    EXPECT_EQ(rank(-5), rank(1));
    EXPECT_NE(rank(1), rank(2));
    EXPECT_EQ(rank(5), rank(99));
    const auto banner = [&](uint32_t id) {
        return Services.Resolve<IEmpireBannerSpriteProvider>().GetSprite(id).Value().Name;
    };
    EXPECT_EQ(banner(0) + " " + banner(2), "lion eagle-emblem");
}

} // namespace
} // namespace Palvo
