#include "engine/GameWindow.h"
#include "core/Frames.h"
#include "core/Log.h"
#include "engine/views/ViewEngine.h"
#include "engine/views/Writing.h"

#include <QGuiApplication>
#include <QKeyEvent>
#include <QMouseEvent>
#include <QQmlComponent>
#include <QQuickItem>
#include <QQuickWindow>
#include <QTemporaryDir>
#include <QTest>

#include <gtest/gtest.h>

#include <map>
#include <memory>
#include <sstream>
#include <stdexcept>
#include <thread>

namespace Palvo {
namespace {

struct GameWindowTest : testing::Test {
    GameWindowTest() {
        Screen.Window().setGeometry(30, 40, 100, 200); // as beside another app on a divided screen
        Input.Touched.Subscribe(nullptr, [this](const Touch& touch) {
            Heard << touch.Id << ToString(touch.Phase) << touch.Position.X << "," << touch.Position.Y << " ";
        });
        Input.KeyChanged.Subscribe(nullptr, [this](Key key, bool isDown) {
            Heard << "key" << int(key) << (isDown ? "down " : "up ");
        });
        Input.FocusChanged.Subscribe(nullptr,
                                     [this](bool hasFocus) { Heard << (hasFocus ? "focus " : "blur "); });
    }
    void Send(QEvent&& event) { QCoreApplication::sendEvent(&Screen.Window(), &event); }
    void Mouse(QEvent::Type type, QPointF place) {
        Send(QMouseEvent(type, place, place, place, Qt::LeftButton, Qt::LeftButton, Qt::NoModifier));
    }
    std::unique_ptr<QQuickItem> Show(const char* view) {
        QQmlComponent component(&Screen.Engine());
        component.setData(QByteArray("import QtQuick; ") + view, {});
        std::unique_ptr<QQuickItem> shown(qobject_cast<QQuickItem*>(component.create()));
        if (!shown) throw std::runtime_error(component.errorString().toStdString());
        shown->setParentItem(Screen.Window().contentItem());
        return shown;
    }
    Frames Loop;
    InputEvents Input;
    GameWindow Screen{Loop, Input};
    std::ostringstream Heard;
};

TEST_F(GameWindowTest, PassesOnWhatThePlayerDoes) {
    Mouse(QEvent::MouseMove, {5, 5});
    Mouse(QEvent::MouseButtonPress, {10, 20});
    Mouse(QEvent::MouseMove, {10, 40});
    Mouse(QEvent::MouseButtonRelease, {10, 40});
    const std::unique_ptr<QPointingDevice> finger(QTest::createTouchDevice());
    QTest::touchEvent(&Screen.Window(), finger.get()).press(0, {1, 200});
    Send(QKeyEvent(QEvent::KeyPress, Qt::Key_Back, Qt::NoModifier));
    Send(QKeyEvent(QEvent::KeyRelease, Qt::Key_F1, Qt::NoModifier));
    EXPECT_EQ(Heard.str(), "0Began10,180 0Moved10,160 0Ended10,160 1Began1,0 key27down ");

    // A press that is held when the focus goes neither counts as a release nor hangs.
    Heard.str({});
    Q_EMIT qApp->applicationStateChanged(Qt::ApplicationInactive);
    QTest::touchEvent(&Screen.Window(), finger.get()).release(0, {1, 200});
    Q_EMIT qApp->applicationStateChanged(Qt::ApplicationActive);
    EXPECT_EQ(Heard.str(), "1Canceled1,0 blur focus ");
}

// A phone tells of several states on the way out, and of one more on the way back.
TEST_F(GameWindowTest, TellsOnceThatThePlayerHasGone) {
    for (const auto state : {Qt::ApplicationInactive, Qt::ApplicationSuspended, Qt::ApplicationInactive,
                             Qt::ApplicationActive, Qt::ApplicationInactive})
        Q_EMIT qApp->applicationStateChanged(state);
    EXPECT_EQ(Heard.str(), "blur focus blur ");
}

// A phone closes the window of a game that leaves the button to the system.
TEST_F(GameWindowTest, KeepsTheBackButtonForItself) {
    Screen.Window().show();
    ASSERT_TRUE(QTest::qWaitForWindowActive(&Screen.Window()));
    for (const QEvent::Type type : {QEvent::KeyPress, QEvent::KeyRelease}) {
        QKeyEvent back(type, Qt::Key_Back, Qt::NoModifier);
        QCoreApplication::sendEvent(&Screen.Window(), &back);
        EXPECT_TRUE(back.isAccepted());
    }
    EXPECT_EQ(Heard.str(), "focus key27down key27up ");
}

TEST_F(GameWindowTest, TellsWhetherThePlayerWrites) {
    Screen.Window().show();
    ASSERT_TRUE(QTest::qWaitForWindowActive(&Screen.Window()));
    QQuickItem page(Screen.Window().contentItem()), field(&page);
    field.forceActiveFocus();
    EXPECT_FALSE(IsPlayerWriting());
    field.setFlag(QQuickItem::ItemAcceptsInputMethod);
    EXPECT_TRUE(IsPlayerWriting());
    page.setVisible(false); // a page that was left keeps its focus
    EXPECT_FALSE(IsPlayerWriting());
}

TEST_F(GameWindowTest, KnowsATapByItsBeginning) {
    QQuickItem button(Screen.Window().contentItem());
    button.setSize({100, 50});
    button.setAcceptedMouseButtons(Qt::LeftButton);
    Touch last;
    Input.Touched.Subscribe(nullptr, [&](const Touch& touch) { last = touch; });
    // Fingers slide by a hair, and what they press may close at once.
    Mouse(QEvent::MouseButtonPress, {10, 20});
    Mouse(QEvent::MouseMove, {14, 23});
    button.setVisible(false);
    Mouse(QEvent::MouseButtonRelease, {15, 23});
    EXPECT_EQ(Heard.str(), "0Began10,180 0Stationary10,180 0Ended10,180 ");
    EXPECT_TRUE(last.IsOnView && last.Rests);
    // The second of two quick taps does not mean what lay behind the button; one elsewhere means what is
    // there.
    for (const int x : {12, 80}) {
        Mouse(QEvent::MouseButtonPress, {qreal(x), 20});
        Mouse(QEvent::MouseButtonRelease, {qreal(x), 20});
        EXPECT_EQ(last.IsOnView, x == 12);
    }
    // One that has dragged does not tap where it began.
    Heard.str({});
    Mouse(QEvent::MouseButtonPress, {80, 20});
    Mouse(QEvent::MouseMove, {60, 20});
    Mouse(QEvent::MouseButtonRelease, {81, 20});
    EXPECT_EQ(Heard.str(), "0Began80,180 0Moved60,180 0Ended81,180 ");
    EXPECT_FALSE(last.IsOnView || last.Rests);

    // Beside a button that still stands, a quick tap means the world, too.
    button.setVisible(true);
    for (const int y : {20, 60}) {
        Mouse(QEvent::MouseButtonPress, {10, qreal(y)});
        Mouse(QEvent::MouseButtonRelease, {10, qreal(y)});
        EXPECT_EQ(last.IsOnView, y == 20);
    }

    // Nor does one of two on the world tap. A thumb on a button is no company.
    const std::unique_ptr<QPointingDevice> hand(QTest::createTouchDevice());
    for (const bool isOnButton : {true, false}) {
        const QPoint thumb(10, isOnButton ? 20 : 100), finger(50, 150);
        QTest::touchEvent(&Screen.Window(), hand.get()).press(0, thumb);
        QTest::touchEvent(&Screen.Window(), hand.get()).move(0, thumb).press(1, finger);
        QTest::touchEvent(&Screen.Window(), hand.get()).move(0, thumb).release(1, finger);
        EXPECT_EQ(last.Id, 2);
        EXPECT_EQ(last.Rests, isOnButton);
        QTest::touchEvent(&Screen.Window(), hand.get()).release(0, thumb);
        EXPECT_EQ(last.Rests, isOnButton);
    }
}

TEST_F(GameWindowTest, LeavesClicksAndLettersToAText) {
    const auto field = Show("TextInput { width: 100; text: 'Veyra Realms' }");
    Screen.Window().show();
    ASSERT_TRUE(QTest::qWaitForWindowActive(&Screen.Window()));
    const auto writeAndClickTwice = [&] {
        QTest::keyClick(&Screen.Window(), Qt::Key_A);
        QTest::mouseDClick(&Screen.Window(), Qt::LeftButton, {}, {10, 5});
        return field->property("selectedText").toString().toStdString();
    };
    Heard.str({});
    writeAndClickTwice();
    EXPECT_TRUE(Heard.str().starts_with("key65down key65up ")) << Heard.str();
    Heard.str({});
    EXPECT_NE(writeAndClickTwice(), "");
    EXPECT_FALSE(Heard.str().starts_with("key65down")) << Heard.str();
    // Two quick taps on a button beside it are two.
    const auto button =
        Show("MouseArea { property int clicks; y: 100; width: 100; height: 50; onClicked: ++clicks }");
    const std::unique_ptr<QPointingDevice> finger(QTest::createTouchDevice());
    for (int i = 0; i < 2; ++i) {
        QTest::touchEvent(&Screen.Window(), finger.get()).press(0, {50, 120});
        QTest::touchEvent(&Screen.Window(), finger.get()).release(0, {50, 120});
    }
    EXPECT_TRUE(IsPlayerWriting());
    EXPECT_EQ(button->property("clicks"), 2);
}

// A finger that drags a bubble drags the world below it, and one that slides off a button nothing.
TEST_F(GameWindowTest, LetsADragThroughWhatHangsInTheWorld) {
    const auto view = Show("MouseArea { property int clicks; width: 100; height: 100; onClicked: ++clicks }");
    std::map<int, bool> isOnView;
    Input.Touched.Subscribe(nullptr, [&](const Touch& touch) { isOnView[touch.Id] = touch.IsOnView; });
    const std::unique_ptr<QPointingDevice> hand(QTest::createTouchDevice());
    const struct {
        bool IsBubble;
        QPoint Thumb, Finger; // to which they slide, from the view and from the world
        int Clicks;
        bool IsThumbOnView;
    } gestures[] = {
        {true, {20, 50}, {50, 150}, 1, true},  // two taps
        {true, {60, 50}, {50, 150}, 0, false}, // a drag, while the other finger rests
        {true, {20, 50}, {50, 190}, 0, false}, // a pinch around the thumb
        {false, {20, 50}, {50, 190}, 1, true}, {false, {20, 150}, {50, 150}, 0, true},
    };
    for (const auto& gesture : gestures) {
        view->setZ(gesture.IsBubble ? -1 : 1);
        view->setProperty("clicks", 0);
        const auto touch = [&] { return QTest::touchEvent(&Screen.Window(), hand.get()); };
        touch().press(0, {20, 50});
        touch().move(0, {20, 50}).press(1, {50, 150});
        for (int i = 0; i < 2; ++i) touch().move(0, gesture.Thumb).move(1, gesture.Finger);
        EXPECT_EQ(isOnView[1], gesture.IsThumbOnView) << &gesture - gestures;
        EXPECT_FALSE(isOnView[2]);
        touch().move(0, gesture.Thumb).release(1, gesture.Finger);
        touch().release(0, gesture.Thumb);
        EXPECT_EQ(view->property("clicks"), gesture.Clicks) << &gesture - gestures;
    }
}

TEST_F(GameWindowTest, LetsTapsThroughTextsAndListsThatFitIn) {
    bool isOnView = true;
    Input.Touched.Subscribe(nullptr, [&](const Touch& touch) { isOnView = touch.IsOnView; });
    for (const char* view : {"Text { width: 50; height: 50; text: 'Tap to place a unit' }",
                             "Flickable { width: 50; height: 50; interactive: contentWidth > width }"}) {
        const auto shown = Show(view);
        Mouse(QEvent::MouseButtonPress, {10, 20});
        Mouse(QEvent::MouseButtonRelease, {10, 20});
        EXPECT_FALSE(isOnView) << view;
    }
}

// Where a phone's driver gives just what it is asked for, worlds would lose most of what stands in them.
TEST_F(GameWindowTest, AsksForTheGraphicsThatWorldsNeed) {
    EXPECT_GE(Screen.Window().requestedFormat().majorVersion(), 3);
}

// Qt's threads may complain of something just as the game replaces its log.
TEST_F(GameWindowTest, LogsOnTheGamesOwnThread) {
    struct Handler final : ILoggingSystemHandler {
        std::thread::id Thread;
        void Log(LogTypeEnum, const std::string&, const std::string&) override {
            Thread = std::this_thread::get_id();
        }
    } handler;
    const Log log(handler);
    std::thread([] { qWarning("On purpose"); }).join();
    EXPECT_EQ(handler.Thread, std::thread::id());
    QCoreApplication::processEvents();
    EXPECT_EQ(handler.Thread, std::this_thread::get_id());
}

TEST_F(GameWindowTest, WritesAPictureAndQuits) {
    const QTemporaryDir folder;
    const std::string file = folder.filePath("screen.png").toStdString();
    EXPECT_EQ(Screen.Run({{90, 160}, file, 3}), 0);
    EXPECT_EQ(Loop.FrameCount(), 3);
    EXPECT_EQ(QImage(QString::fromStdString(file)).size(), QSize(90, 160));
    EXPECT_EQ(Screen.Run({{90, 160}, "/nowhere/screen.png", 4}), 1);
    // The frames count from when there is something to see.
    const int start = Loop.FrameCount();
    EXPECT_EQ(Screen.Run({{90, 160}, file, 3, [&] { return Loop.FrameCount() > start + 5; }}), 0);
    EXPECT_EQ(Loop.FrameCount(), start + 8);
}

TEST_F(GameWindowTest, ShowsTheSameOnceItHasGivenBackMemory) {
    const auto card = Show("Rectangle { width: 50; height: 50; color: 'red'; radius: 9 }");
    Screen.Window().show();
    const QImage before = Screen.Window().grabWindow();
    EXPECT_EQ(before.pixelColor(25, 25), Qt::red);
    Screen.GiveBackMemory();
    EXPECT_EQ(Screen.Window().grabWindow(), before);
    card->setProperty("color", "blue");
    EXPECT_EQ(Screen.Window().grabWindow().pixelColor(25, 25), Qt::blue);
}

} // namespace
} // namespace Palvo
