#include "core/tests/FakeTime.h"
#include "engine/tools/ViewCheck.h"
#include "engine/views/LastTap.h"
#include "engine/views/ViewLayout.h"
#include "engine/views/ViewModelList.h"
#include "foundation/content/ResetTextAssetBundleSignal.h"
#include "foundation/tests/FakeTextProvider.h"
#include "ui/adapters/ViewServices.h"
#include "ui/tests/FakeSounds.h"
#include "ui/toolkit/ButtonLock.h"
#include "ui/toolkit/EventSoundHandler.h"
#include "ui/toolkit/GalleryViewModel.h"
#include "ui/toolkit/HoldButton.h"
#include "ui/toolkit/PictureLooks.h"
#include "ui/toolkit/ScreenMargins.h"
#include "ui/toolkit/SortedObservableList.h"
#include "ui/toolkit/tests/PricedViewModel.h"
#include "ui/toolkit/tests/QmlTest.h"

#include <QCoreApplication>
#include <QImage>
#include <QQuickItem>
#include <QQuickWindow>
#include <QTest>

namespace Palvo {
namespace {

TEST(ButtonLock, OpensByItselfOnlyWhenLockedForATime) {
    FakeTime time;
    ButtonLock lock(time);
    const auto pass = [&](float seconds) {
        time.Advance(seconds);
        lock.Tick();
        return lock.IsLocked();
    };
    lock.LockFor(1.5f);
    EXPECT_TRUE(pass(1));
    EXPECT_FALSE(pass(0.5f));
    lock.LockFor(1);
    lock.LockButtons();
    EXPECT_TRUE(pass(5));
    lock.UnlockButtons();
    EXPECT_FALSE(lock.IsLocked());
}

TEST(HoldButton, RepeatsFasterTheLongerItIsHeld) {
    HoldButton button;
    const auto step = [](float start, int fires, float speed) {
        return QVariantMap{{"startTime", start}, {"eventFires", fires}, {"iterationSpeed", speed}};
    };
    button.setProperty("steps", QVariantList{step(0, 1, 0.5f), step(2, 3, 0.125f)});
    int fired = 0;
    QObject::connect(&button, &HoldButton::fired, [&] { ++fired; });
    const auto hold = [&](int frames) {
        for (int i = 0; i < frames; ++i) button.advance(0.125f);
        return std::exchange(fired, 0);
    };
    for (const int slowly : {1, 3}) {
        button.press();
        EXPECT_EQ(hold(slowly), 0);
        EXPECT_TRUE(button.release());
    }
    button.press();
    EXPECT_EQ(hold(3), 0);
    EXPECT_EQ(hold(1), 1); // half a second after the press
    EXPECT_EQ(hold(8), 2);
    EXPECT_EQ(hold(4), 3);
    EXPECT_FALSE(button.release());
    EXPECT_EQ(hold(8), 0);
}

TEST(SortedObservableList, TellsWhereItemsWent) {
    SortedObservableList<int> list([](int a, int b) { return a - b; });
    std::vector<size_t> places;
    std::vector<int> gone;
    list.CollectionChanged.Subscribe(nullptr, [&](auto change, const std::vector<int>& items, size_t index) {
        if (change == SortedObservableList<int>::Change::Added)
            places.push_back(index);
        else
            gone.insert(gone.end(), items.begin(), items.end());
    });
    list.AddRange({5, 1, 3, 5});
    EXPECT_EQ(places, (std::vector<size_t>{0, 0, 1, 3}));
    EXPECT_EQ(list.Items(), (std::vector{1, 3, 5, 5}));
    EXPECT_FALSE(list.Remove(2));
    EXPECT_TRUE(list.Remove(3));
    list.Clear();
    EXPECT_EQ(gone, (std::vector{3, 1, 5, 5}));
}

using NotifyPromiseTest = QmlTest;

TEST_F(NotifyPromiseTest, AsksOnceForEachAnnouncement) {
    const Owned<PricedViewModel> row = MakeOwned<PricedViewModel>();
    Engine.rootContext()->setContextProperty("root", row.get());
    const auto view = Make("QtObject { property var a: root.Price.NotifyPromiseResult; property var b: a + "
                           "root.Price.NotifyPromiseResult }");
    const auto shown = [&] { return view->property("b").toInt(); };
    EXPECT_EQ(shown(), 200);
    ASSERT_EQ(row->Answers.size(), 1u);
    row->Answers[0].Resolve(7);
    EXPECT_EQ(shown(), 14);

    row->Price().OnPropertyChanged();
    ASSERT_EQ(row->Answers.size(), 2u);
    row->Answers[1].Reject(Error("no connection"));
    EXPECT_EQ(shown(), 14);
    row->Price().OnPropertyChanged(); // a failure is not for good
    ASSERT_EQ(row->Answers.size(), 3u);
    row->Answers[2].Resolve(1);
    EXPECT_EQ(shown(), 2);

    const auto timer = Make("ResyncTimer { vm: root; property: 'Price' }");
    QMetaObject::invokeMethod(timer.get(), "triggered");
    EXPECT_EQ(row->Answers.size(), 4u);
}

TEST(PictureLooks, GrayAndOutline) {
    QImage picture(4, 4, QImage::Format_ARGB32);
    picture.fill(Qt::red);
    const QColor gray = PictureLooks::Gray(picture).pixelColor(1, 1);
    EXPECT_EQ(gray.red(), gray.blue());
    const QImage outlined = PictureLooks::Outline(picture, Qt::blue, 2);
    EXPECT_EQ(outlined.width(), 8);
    EXPECT_EQ(outlined.pixelColor(0, 0), QColor(Qt::blue));
    EXPECT_EQ(outlined.pixelColor(4, 4), QColor(Qt::red));
}

TEST(ScreenMargins, AreWhatTheDeviceCovers) {
    const QRectF screen(0, 0, 1080, 2400);
    EXPECT_EQ(ScreenMargins::Outside(screen.adjusted(0, 90, 0, -120), screen), QMarginsF(0, 90, 0, 120));
    EXPECT_EQ(ScreenMargins::Outside(screen, screen.adjusted(5, 5, -5, -5)), QMarginsF());
}

TEST(GalleryViewModel, ShowsTheWholeToolkit) {
    const Owned<GalleryViewModel> gallery = MakeOwned<GalleryViewModel>();
    for (int page = 0; page < 4; ++page) {
        gallery->SetPage(page);
        EXPECT_EQ(ViewFaults(*gallery), "") << page;
    }
}

struct ToolkitViewsTest : QmlTest {
    FakeTextProvider TextProvider;
    FakeSoundProvider SoundProvider;
    FakeSoundService SoundService;
    EventSoundHandler Sounds{SoundProvider, SoundService};
    ResetTextAssetBundleSignal Reset;
    ViewServices Services{TextProvider, Lazy<EventSoundHandler>(Sounds), {}, Reset};
    QQuickWindow Window;

    ToolkitViewsTest() { LastTap::Begin(Window, {-1000, 0}); } // far from those of the last test
    void Tap(QPoint place) {
        LastTap::Begin(Window, place);
        QTest::mouseClick(&Window, Qt::LeftButton, {}, place);
    }
    std::unique_ptr<QObject> Show(const QString& text) {
        auto view = Make(text);
        if (auto* item = qobject_cast<QQuickItem*>(view.get())) item->setParentItem(Window.contentItem());
        Window.resize(540, 960);
        Window.show();
        Window.grabWindow();
        return view;
    }
};

TEST_F(ToolkitViewsTest, TextsFollowTheCatalogue) {
    TextProvider.Texts = {{"Hello", "Hello {0}{1}"}};
    const auto label =
        Make("GameText { text: Texts.of('Hello', ['<b>{1}</b>', '!']) + Texts.of('None', [3], ', {0}') }");
    EXPECT_EQ(label->property("text"), "Hello <b>{1}</b>!, 3");
    TextProvider.Texts = {{"Hello", "Welcome {0}"}};
    Reset.Fire();
    QCoreApplication::processEvents();
    EXPECT_EQ(label->property("text"), "Welcome <b>{1}</b>, 3");
}

TEST_F(QmlTest, PagesTellOfArrowsBesideTheirButtonAndOfLabelsWithoutRoom) {
    const auto faultsOf = [this](const char* text, const char* arrow) {
        const auto page =
            Make(QString("Item { SlabButton { width: 84; height: 90; icon: 'crown'; text: '%1'\n %2 } }")
                     .arg(text, arrow));
        return LayoutFaults(*qobject_cast<QQuickItem*>(page.get()));
    };
    EXPECT_EQ(faultsOf("Recruit", "PointingArrow {}"), "");
    EXPECT_EQ(faultsOf("Recruit", "PointingArrow { anchors.topMargin: -200 }"),
              "An arrow points beside what it means\n");
    EXPECT_EQ(faultsOf("A label for which no button has room", ""),
              "'A label for which no button has room' touches the edge of its button\n");
}

TEST_F(QmlTest, TextsArriveWithTheGame) {
    const auto early = Make("GameText { text: Texts.of('Hello') }");
    FakeTextProvider texts;
    texts.Texts = {{"Hello", "Welcome"}};
    ResetTextAssetBundleSignal reset;
    const ViewServices services(texts, Lazy<EventSoundHandler>([]() -> EventSoundHandler& { std::abort(); }),
                                {}, reset);
    QCoreApplication::processEvents();
    EXPECT_EQ(early->property("text"), "Welcome");
}

TEST_F(ToolkitViewsTest, APageAnswersOnceThePlayerHasSeenIt) {
    const auto page = Show("View { vm: null; property int count; SlabButton { onClicked: ++parent.count } }");
    const auto click = [&] {
        QTest::mouseClick(&Window, Qt::LeftButton, {}, {40, 20});
        return page->property("count").toInt();
    };
    EXPECT_EQ(click(), 0);
    EXPECT_TRUE(QTest::qWaitFor([&] { return page->property("hasArrived").toBool(); }));
    EXPECT_EQ(click(), 1);
}

TEST_F(ToolkitViewsTest, ASheetHasRoomForANoticeBelowItsHead) {
    const auto page =
        Show("Item { width: 360; height: 640; property real gap: notice.y - head.height; Sheet { "
             "Item { id: head; width: 9; height: 118 } Item { id: notice; width: 9; height: 150; "
             "anchors.centerIn: parent; anchors.verticalCenterOffset: head.height / 2 } } }");
    EXPECT_TRUE(QTest::qWaitFor([&] { return page->property("gap").toReal() >= 0; }));
}

TEST_F(ToolkitViewsTest, APopupScrollsWhatHasNoRoom) {
    for (const int height : {200, 900}) {
        const auto popup = Show(QString("Popup { width: 360; height: 640; Item { objectName: 'text'; "
                                        "width: 9; height: %1 } }")
                                    .arg(height));
        const QQuickItem* page = popup->findChild<QQuickItem*>("text");
        while (page && !page->inherits("QQuickFlickable")) page = page->parentItem();
        ASSERT_TRUE(page);
        EXPECT_TRUE(QTest::qWaitFor([&] { return page->property("interactive") == (height == 900); }));
    }
}

TEST_F(ToolkitViewsTest, ASheetAboutSomethingElseBeginsAtItsTop) {
    const auto page =
        Show("Sheet { width: 360; height: 640; title: 'Archer'; property alias scrolled: text.contentY; "
             "Item { Flickable { id: text; height: 300; contentHeight: 900 } } }");
    page->setProperty("scrolled", 200);
    page->setProperty("title", "Axeman");
    EXPECT_EQ(page->property("scrolled").toReal(), 0);
}

TEST_F(ToolkitViewsTest, ASheetGetsNoLowerForAnotherTab) {
    const auto page = Show("Sheet { width: 360; height: 640; property alias needed: part.height; "
                           "property alias room: ground.height; Item { id: part; width: 9; height: 300 } "
                           "Item { id: ground; anchors.fill: parent } }");
    const auto comesTo = [&](int height) {
        return QTest::qWaitFor([&] { return page->property("room").toInt() == height; }, 400);
    };
    EXPECT_TRUE(comesTo(300));
    page->setProperty("tab", 1);
    page->setProperty("needed", 100);
    EXPECT_FALSE(comesTo(100));
    page->setProperty("visible", false);
    page->setProperty("visible", true);
    EXPECT_TRUE(comesTo(100));
}

// Where there is none, a text is told all the same, and the sign waits. What a page fades can be covered.
TEST_F(ToolkitViewsTest, NoticesFindRoom) {
    const std::pair<QString, const char*> screens[] = {
        {"", "text 160 70, sign 328 70"},
        {"KeepClear { y: 60; width: 360; height: 50 }", "text 160 118, sign 328 118"},
        {"KeepClear { anchors.fill: parent }", "text 180 2"},
        {"KeepClear { anchors.fill: parent } Popup { title: 'Wait' }", "text 160 70, sign 328 70"},
    };
    for (const auto& [standing, expected] : screens) {
        const auto page = Show(
            "Item { width: 360; height: 640; readonly property string told: [text, sign]"
            ".filter(one => one.hasRoom).map(one => one.objectName + ' ' + (one.box.x + one.box.width / 2)"
            " + ' ' + one.box.y).join(', '); "
            "Notice { id: text; objectName: 'text'; rank: 0; least: 200; Item { width: text.room; height: 40 "
            "} } "
            "Notice { id: sign; objectName: 'sign'; rank: 2; middle: width; Item { width: 32; height: 32 } "
            "} " +
            standing + " }");
        const auto told = [&] { return page->property("told").toString().toStdString(); };
        EXPECT_TRUE(QTest::qWaitFor([&] { return told() == expected; }, 2000))
            << standing.toStdString() << ": " << told();
    }
}

TEST_F(ToolkitViewsTest, CountdownsSayWhenItIsOver) {
    const auto page =
        Make("Item { id: page; property real rest: 90; readonly property string told: "
             "end.isOver ? 'Over' : end.text; Countdown { id: end; vm: page; property: 'rest' } }");
    EXPECT_EQ(page->property("told"), "1m\u00a030s");
    page->setProperty("rest", -1);
    EXPECT_EQ(page->property("told"), "Over");
}

// The first one may have opened its page, be it from a button or from the world.
TEST_F(ToolkitViewsTest, TheSecondOfTwoTapsPaysNothing) {
    const auto page = Show("Item { width: 540; height: 960; property alias shows: buy.visible; "
                           "property int paid; SlabButton { id: buy; visible: false; "
                           "price: PriceTag { text: '5' } onClicked: ++parent.paid } }");
    const auto tap = [&] {
        Tap({40, 20});
        return page->property("paid").toInt();
    };
    tap();
    page->setProperty("shows", true);
    EXPECT_EQ(tap(), 0);
    EXPECT_EQ(tap(), 0);
    QTest::qWait(1100);
    EXPECT_EQ(tap(), 1);
    EXPECT_EQ(tap(), 2); // which the player has seen by now
}

// On a slow phone it may come long after the tap that has opened it.
TEST_F(ToolkitViewsTest, NothingIsPaidOnAPageThatHasOnlyJustCome) {
    const auto page = Show("View { vm: null; property int paid; SlabButton { "
                           "price: PriceTag { text: '5' } onClicked: ++parent.paid } }");
    const auto tapOnce = [&](const char* known) {
        EXPECT_TRUE(QTest::qWaitFor([&] { return page->property(known).toBool(); }));
        Tap({40, 20});
        return page->property("paid").toInt();
    };
    page->setProperty("isShown", false);
    Tap({40, 20});
    QTest::qWait(1000);
    page->setProperty("isShown", true);
    EXPECT_EQ(tapOnce("hasArrived"), 0);
    EXPECT_EQ(tapOnce("isFamiliar"), 1);
}

TEST_F(ToolkitViewsTest, QuickTapsOnNeighboursCount) {
    const auto row = Show("Row { property int count; Repeater { model: 2; Touch { width: 30; height: 30; "
                          "wary: true; onTapped: ++parent.count } } }");
    for (const int x : {20, 40, 20}) Tap({x, 10});
    EXPECT_EQ(row->property("count").toInt(), 3);
}

TEST_F(ToolkitViewsTest, FieldsAreAsHighAsTheyLookAndLetGoOfTheKeyboard) {
    const auto page = Show("Item { width: 300; height: 100; InputField {} }");
    const auto isWriting = [this] { return Window.activeFocusItem()->inherits("QQuickTextInput"); };
    QTest::mouseClick(&Window, Qt::LeftButton, {}, {40, 4});
    EXPECT_TRUE(isWriting());
    page->setProperty("visible", false);
    EXPECT_FALSE(isWriting());
}

TEST_F(ToolkitViewsTest, ButtonsSoundAndRest) {
    const auto button = Show("SlabButton { property int count; cooldown: 10; onClicked: ++count }");
    for (int i = 0; i < 2; ++i) QTest::mouseClick(&Window, Qt::LeftButton, {}, {40, 20});
    EXPECT_EQ(button->property("count"), 1);
    EXPECT_EQ(SoundService.Played, std::vector<std::string>{"DefaultButtonSound"});
}

TEST_F(ToolkitViewsTest, ButtonsRepeatWhileTheyAreHeld) {
    const auto list =
        Show("Flickable { property int count; width: 100; height: 100; contentHeight: 500; Touch { "
             "width: 100; height: 100; holdSteps: Theme.repeating; onTapped: ++list.count } id: list }");
    for (const QPoint end : {QPoint(40, 20), QPoint(140, 20)}) { // on it, and beside it
        list->setProperty("count", 0);
        QTest::mousePress(&Window, Qt::LeftButton, {}, {40, 20});
        EXPECT_TRUE(QTest::qWaitFor([&] { return list->property("count").toInt() >= 3; }));
        QTest::mouseMove(&Window, end);
        QTest::mouseRelease(&Window, Qt::LeftButton, {}, end);
        const int count = list->property("count").toInt();
        QTest::qWait(300);
        EXPECT_EQ(list->property("count"), count);
    }
}

TEST_F(ToolkitViewsTest, SlidersKeepHoldOfTheirBand) {
    const struct {
        const char* Look;
        int From, To;
        double Value;
    } drags[] = {{"value: 0.5", 45, 65, 0.7},                 // by the band, which ends at 50
                 {"value: 0.5", 80, 80, 0.8},                 // beside it
                 {"value: 0.5; reversed: true", 55, 35, 0.7}, // it starts at 50
                 {"value: 8; to: 10; wholeNumbers: true", 25, 25, 2},
                 {"value: 8; to: 10; wholeNumbers: true", 35, 35, 4}};
    for (const auto& [look, from, to, value] : drags) {
        const auto slider = Show(QString("MovingSlider { width: 100; %1 }").arg(look));
        QTest::mousePress(&Window, Qt::LeftButton, {}, {from, 20});
        if (to != from) QTest::mouseMove(&Window, {to, 20});
        QTest::mouseRelease(&Window, Qt::LeftButton, {}, {to, 20});
        EXPECT_NEAR(slider->property("value").toDouble(), value, 0.001) << look << " " << from;
    }
}

TEST_F(ToolkitViewsTest, MarksAreReadInOwnTextsOnly) {
    const auto label =
        Make("MarkupText { markup: '<color=red>A</color> <b>{0}</b> <u> {1}'; args: ['<b>\\n&'] }");
    EXPECT_EQ(label->property("text"),
              "<font color=\"red\">A</font> <b>&lt;b&gt;<br>&amp;</b> &lt;u&gt; {1}");
}

struct ScrollListTest : ToolkitViewsTest {
    std::vector<Owned<PricedViewModel>> Made;
    ViewModelList Rows;
    std::unique_ptr<QObject> List;

    ScrollListTest() {
        Engine.rootContext()->setContextProperty("rows", &Rows);
        List = Show("ScrollList { width: 500; height: 700; model: rows; "
                    "property int wishes; onMore: ++wishes; "
                    "delegate: ListRow { required property var row; title: row.Price.NotifyPromiseResult } "
                    "function go(row) { positionViewAtIndex(row, ListView.Beginning); contentY += 20 } "
                    "function place() { const first = indexAt(100, contentY + 1); "
                    "return first + '+' + Math.round(contentY - itemAtIndex(first).y) } }");
    }
    QList<ViewModel*> New(int count) {
        QList<ViewModel*> rows;
        for (int i = 0; i < count; ++i) rows << Made.emplace_back(MakeOwned<PricedViewModel>()).get();
        return rows;
    }
    void Set(const QList<ViewModel*>& rows) {
        Rows.Set(rows);
        Window.grabWindow();
    }
    void Go(int row) { QMetaObject::invokeMethod(List.get(), "go", Q_ARG(QVariant, row)); }
    // The first row in sight, and how far it has moved up.
    std::string Place() {
        QVariant place;
        QMetaObject::invokeMethod(List.get(), "place", Q_RETURN_ARG(QVariant, place));
        return place.toString().toStdString();
    }
    long Shown() const {
        return std::ranges::count_if(Made, [](const auto& row) { return !row->Answers.empty(); });
    }
};

TEST_F(ScrollListTest, MakesTheRowsInSightAndKeepsItsPlace) {
    Set(New(1000));
    EXPECT_TRUE(QTest::qWaitFor([&] { return Shown() >= 9; }));
    EXPECT_LE(Shown(), 20);
    Set(New(1000));
    EXPECT_EQ(Place(), "0+0");

    Go(500);
    EXPECT_EQ(Place(), "500+20");
    Set(New(1000)); // all are replaced
    EXPECT_EQ(Place(), "500+20");
    Set(New(3) + Rows.Rows()); // and some come before them
    EXPECT_EQ(Place(), "503+20");
    Set({}); // the next ones are still on their way
    Set(New(1000));
    EXPECT_EQ(Place(), "503+20");
    EXPECT_LE(Shown(), 140);
    Set(New(2));
    EXPECT_EQ(Place(), "0+0");
}

TEST_F(ScrollListTest, BeginsAnotherPageAtItsTop) {
    for (const bool isNamedFirst : {true, false}) {
        Set(New(100));
        Go(50);
        if (isNamedFirst) List->setProperty("page", "next");
        Set(New(100));
        if (!isNamedFirst) List->setProperty("page", "last");
        EXPECT_EQ(Place(), "0+0");
    }
}

TEST_F(ScrollListTest, BeginsWithWhatStandsAboveItsRows) {
    Set(New(100));
    for (const int lead : {60, 200}) { // the page is made step by step
        List->setProperty("lead", lead);
        QCoreApplication::processEvents();
        EXPECT_EQ(List->property("scrolled").toInt(), 0);
    }
}

TEST_F(ScrollListTest, AsksForMoreRowsAtItsEnd) {
    const auto wishes = [this] {
        QCoreApplication::processEvents();
        Window.grabWindow();
        return List->property("wishes").toInt();
    };
    List->setProperty("hasMore", true);
    Set(New(20));
    EXPECT_EQ(wishes(), 0);
    QMetaObject::invokeMethod(List.get(), "positionViewAtEnd");
    EXPECT_EQ(wishes(), 1);
    const std::string place = Place();
    Set(Rows.Rows() + New(20));
    EXPECT_EQ(Place(), place);
    EXPECT_EQ(wishes(), 1);
    List->setProperty("hasMore", false);
    QMetaObject::invokeMethod(List.get(), "positionViewAtEnd");
    EXPECT_EQ(wishes(), 1);
    // A page too short to fill the screen asks until it does.
    List->setProperty("hasMore", true);
    Set(New(2));
    EXPECT_EQ(wishes(), 2);
    Set(Rows.Rows() + New(1));
    EXPECT_EQ(wishes(), 3);
}

TEST_F(ToolkitViewsTest, RowsAreSwipedAwayAcrossTheirList) {
    const struct {
        const char* Look;
        QPoint By;
        int Swiped;
        bool IsListMoved;
    } drags[] = {{"", {-150, 0}, 1, false},
                 {"", {-110, 0}, 0, false}, // 40 % of the width are needed
                 {"", {0, -150}, 0, true},
                 {"swipeable: false", {-150, 0}, 0, false},
                 {"upright: true; height: 300", {0, 150}, 1, false}};
    for (const auto& [look, by, swiped, isListMoved] : drags) {
        const auto list =
            Show(QString("ListView { property int swiped; width: 300; height: 300; model: 20; "
                         "delegate: SwipeRow { width: 300; onSwipedAway: ++ListView.view.swiped; "
                         "%1\nRectangle { width: 300; height: 60 } } }")
                     .arg(look));
        const QPoint from = by.y() > 0 ? QPoint(150, 20) : QPoint(200, 200);
        QTest::mousePress(&Window, Qt::LeftButton, {}, from);
        for (int step = 1; step <= 10; ++step) QTest::mouseMove(&Window, from + by * step / 10);
        QTest::mouseRelease(&Window, Qt::LeftButton, {}, from + by);
        QTest::qWait(swiped ? 600 : 100);
        EXPECT_EQ(list->property("swiped"), swiped) << look << by.x();
        EXPECT_EQ(list->property("contentY").toDouble() > 0, isListMoved) << look << by.x();
    }
}

TEST_F(ToolkitViewsTest, ResourcesFlyOneByOne) {
    const auto flight =
        Show("ResourceFlight { property int count; property int ended; onArrived: ++count; "
             "onLaunched: ++ended; Item { id: bar; x: 100 } function start() { fromTo(bar, 2.5, "
             "0.01, 0.05) } }");
    QMetaObject::invokeMethod(flight.get(), "start");
    EXPECT_TRUE(QTest::qWaitFor([&] { return flight->property("count") == 3; }));
    EXPECT_EQ(flight->property("ended"), 1);
}

TEST_F(ToolkitViewsTest, SoundsAreFoundByNameAndIndex) {
    const auto clip = [&](const char* name, int index) {
        const auto found = Sounds.SoundProviderSoundNameToAudioClip(name, index);
        return found.IsResolved() ? found.Value()->Name : MessageOf(found.Failure());
    };
    EXPECT_EQ(clip("SoundsEffects.PrizeWheelClickSounds", 9), "PrizeWheelClickSounds");
    EXPECT_EQ(clip("SoundsMusic.MapMusic", -1), "MapMusic");
    EXPECT_EQ(clip("SoundsMusic.Nothing", 0), "SoundsMusic.Nothing does not exsist!");
    EXPECT_EQ(clip("Nothing", 0), "Nothing does not exsist!");
}

} // namespace
} // namespace Palvo
