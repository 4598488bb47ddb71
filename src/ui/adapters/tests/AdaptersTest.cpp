#include "core/Container.h"
#include "engine/contracts/IDownloadTextureProvider.h"
#include "foundation/content/ResetTextAssetBundleSignal.h"
#include "foundation/tests/FakeTextProvider.h"
#include "protocol/enumerations/Items.h"
#include "ui/adapters/ToolkitAdapters.h"
#include "ui/adapters/ViewServices.h"
#include "ui/sprites/InstallSprites.h"
#include "ui/toolkit/EventSoundHandler.h"
#include "ui/toolkit/tests/QmlTest.h"

namespace Palvo {
namespace {

using ValueAdaptersTest = QmlTest;

TEST_F(ValueAdaptersTest, WriteNumbersAndTimes) {
    const std::pair<const char*, const char*> cases[] = {
        {"IntToScalarString(1500)", "1.5k"},
        {"IntToScalarString(1500, 'x')", "x1.5k"},
        {"LongToScalarString(12340000000)", "12.34b"},
        {"IntToCondensedNumberString(9999)", "9,999"},
        {"IntToCondensedNumberString(12345)", "12.3k"},
        {"IntToCondensedNumberString(999999)", "1000k"},
        {"IntToCondensedNumberString(1250000)", "1.3M"},
        {"IntToNumberString(-1234567)", "-1,234,567"},
        {"IntToOrdinalString(112)", "112th"},
        {"IntToMoneyString(0)", "Free"},
        {"IntToMoneyString(1234)", "$1,234"},
        {"FloatToMoneyString(0.001)", "$0.00"},
        {"FloatToMoneyString(12.5)", "$12.50"},
        {"FloatToPercentageRoundedDownString(0.999)", "99%"},
        {"FloatToTimeSpanString(245)", "4:05"},
        {"FloatToTimeSpanString(3845)", "1:04:05"},
        {"FloatToTimeSpanString(3845, 'hh:mm:ss')", "01:04:05"},
        {"IntToMultipliedString(2)", "x2"},
        {"IntToTimerString(59)", "59s"},
        {"IntToTimerString(3725)", "62m 5s"},
        {"TimeSpanToFriendlyString(3605)", "1h  5s"},
        {"TimeSpanToFriendlyString(0.4)", "1s"}, // the last second of a countdown
        {"TimeSpanToFullString(86700)", "1 Day 5 Minutes "},
        {"TimeSpanToFullString(0)", "0 Seconds"},
        {"TimeSpanToLooseString(5400)", "1 Hour"},
        {"TimeSpanToLooseString(59)", "59 Seconds"},
        {"UpgradeResourceToDescriptionString(5)", "Scholar Space"},
        {"NewFeatureTypeEnumToShouldShowEndBool(10)", "false"},
        {"NewFeatureTypeEnumToShouldShowEndBool(11)", "true"}};
    for (const auto& [call, text] : cases) EXPECT_EQ(Result(QString("Adapters.") + call), text) << call;
}

// Answers when the test wants it to.
struct SlowAdapters final : AdapterSet {
    std::vector<Promise<std::string>> Answers;
    SlowAdapters() {
        Add("Slow", [this](int32_t) { return Answers.emplace_back(); });
    }
};

struct Web : IDownloadTextureProvider {
    Promise<Sprite> Download(const std::string& uri) override {
        return Promise<Sprite>::Resolved(Sprite{uri, uri});
    }
};

struct PromiseAdaptersTest : QmlTest {
    Container Services;
    FakeTextProvider Texts;
    ResetTextAssetBundleSignal Reset;
    SlowAdapters Slow;
    Web Pictures;

    PromiseAdaptersTest() {
        InstallSprites(Services);
        Services.Bind<ITextProvider>().ToInstance(Texts);
        Services.Bind<ResetTextAssetBundleSignal>().ToInstance(Reset);
        Services.Bind<AdapterSet>().To<SpriteAdapters>();
        Services.Bind<AdapterSet>().To<TextAdapters>();
        Services.Bind<IDownloadTextureProvider>().ToInstance(Pictures);
        Services.Bind<AdapterSet>().To<WebPictureAdapters>();
        Services.Bind<AdapterSet>().ToInstance(Slow);
        Services.BindSelf<ViewServices>();
        Services.Resolve<ViewServices>();
    }
};

TEST_F(PromiseAdaptersTest, FindPicturesAndTexts) {
    Texts.Texts = {{"ItemTypeEnum.1.description", "Shiny"}};
    const std::pair<const char*, const char*> cases[] = {
        {"by: 'ItemToResourceSprite'; value: 1", "qrc:/sprites/medal/gold/two-coins.svg"},
        {"by: 'TroopTypeEnumToCardSprite'; value: 12", "qrc:/sprites/troop/go/Archer.svg"},
        {"by: 'KeyValueToParcelBuildingSprite'; value: [3, 99]", "qrc:/sprites/building/House/10.png"},
        {"by: 'SpriteAddressToSprite'; value: 'UI_Buttons_03.rune_single'",
         "qrc:/sprites/medal/runes/rune-stone.svg"},
        {"by: 'SpriteAddressToSprite'; value: 'nowhere'", ""},
        {"by: 'ItemToResourceSprite'; value: 'Gold'", "qrc:/sprites/medal/gold/two-coins.svg"},
        {"by: 'KeyValueToParcelBuildingSprite'; value: ['House', 99]", "qrc:/sprites/building/House/10.png"},
        {"by: 'ItemToResourceSprite'; value: 'Golt'", ""},
        {"by: 'UrlToSpriteAdapter'; value: 'https://a.test/b.png'", "https://a.test/b.png"},
        {"by: 'UrlToSpriteAdapter'; value: 'file:///b.png'", ""},
        {"by: 'ItemTypeEnumToDescriptionString'; value: 1", "Shiny"},
        {"by: 'ItemTypeEnumToDescriptionString'; value: 2", ""},
        {"by: 'ImperialBuildingTypeToStringAdapter'; value: 101", "Trading Hut"},
        {"by: 'ImperialBuildingTypeToStringAdapter'; value: 99", ""}};
    for (const auto& [adapted, result] : cases) {
        const auto made = Make(QString("Adapted { %1 }").arg(adapted));
        EXPECT_EQ(made->property("result").toString().toStdString(), result) << adapted;
    }
    EXPECT_EQ(Result("Adapters.now('ItemToResourceSprite', 2)"), "qrc:/sprites/medal/wood/log.svg");
}

TEST_F(PromiseAdaptersTest, ShowTheNewestValueOnly) {
    const auto adapted = Make("Adapted { by: 'Slow'; value: 1 }");
    adapted->setProperty("value", 2);
    ASSERT_EQ(Slow.Answers.size(), 2u);
    Slow.Answers[1].Resolve("new");
    Slow.Answers[0].Resolve("old");
    EXPECT_EQ(adapted->property("result"), "new");
    adapted->setProperty("value", 3);
    EXPECT_EQ(adapted->property("result"), "new"); // until there is an answer
    Slow.Answers[2].Reject(Error("none"));
    EXPECT_EQ(adapted->property("result"), "new");
}

} // namespace
} // namespace Palvo
