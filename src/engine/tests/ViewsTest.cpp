#include "engine/views/Views.h"
#include "core/Owned.h"
#include "engine/tools/ViewCheck.h"
#include "engine/views/AndroidBackButtonHandler.h"
#include "engine/views/ViewEngine.h"
#include "engine/views/ViewModel.h"
#include "engine/views/ViewModelList.h"

#include <QCoreApplication>
#include <QElapsedTimer>
#include <QPointer>
#include <QQmlComponent>
#include <QQmlIncubationController>
#include <QQuickWindow>

#include <gtest/gtest.h>

#include <algorithm>
#include <atomic>

namespace Palvo {
namespace {

class AlarmViewModel : public ViewModel {
    Q_OBJECT
    PROPERTY(int, Hours, 7)
public:
    Q_INVOKABLE void OnStopClicked() {}
};
// It has no view of its own: that of its base class serves.
class WallClockViewModel;

class ClockViewModel : public ViewModel {
    Q_OBJECT
    PROPERTY(QString, Text, "12:00")
    PROPERTY(QString, Zone, "UTC")
    PROPERTY(AlarmViewModel*, Alarm)
    PROPERTY(QList<Palvo::ViewModel*>, Parts)
    ROWS(Alarms)
    TRIGGER(Ring)
};
class WallClockViewModel final : public ClockViewModel {
    Q_OBJECT
};
class WrongViewModel final : public ViewModel {
    Q_OBJECT
    PROPERTY(QString, Title)
    PROPERTY(AlarmViewModel*, Alarm)
};

bool Eventually(const std::function<bool()>& condition) {
    QElapsedTimer time;
    time.start();
    while (!condition() && time.elapsed() < 5000) QCoreApplication::processEvents();
    return condition();
}

struct ViewsTest : testing::Test {
    ViewsTest() {
        QQmlEngine::setContextForObject(&Host, Engine.rootContext());
        Host.setSize({540, 960});
        Clock->SetAlarm(Alarm.get());
    }
    ViewEngine Engine;
    Views Host;
    Owned<AlarmViewModel> Alarm = MakeOwned<AlarmViewModel>();
    Owned<WallClockViewModel> Clock = MakeOwned<WallClockViewModel>();
};

TEST_F(ViewsTest, ShowsWhatIsActiveAndKeepsWhatLeft) {
    Host.Show({Clock.get(), Alarm.get()});
    const QPointer<QQuickItem> clock = Host.ViewOf(*Clock);
    ASSERT_TRUE(clock);
    EXPECT_EQ(clock->size(), QSizeF(540, 960));
    EXPECT_LT(clock->z(), Host.ViewOf(*Alarm)->z());

    // The view reads again within the announcement.
    auto* time = clock->findChild<QObject*>("time");
    EXPECT_EQ(time->property("text"), "12:00 UTC");
    Clock->SetText("12:01");
    EXPECT_EQ(time->property("text"), "12:01 UTC");
    Clock->SetRing(true);
    Clock->SetRing(true);
    EXPECT_EQ(clock->property("rings"), 2);

    Host.Show({Alarm.get()});
    EXPECT_TRUE(clock->isVisible()) << "It still plays its exit";
    EXPECT_FALSE(clock->isEnabled());
    EXPECT_TRUE(Eventually([&] { return !clock->isVisible(); }));
    Host.Show({Clock.get()});
    EXPECT_EQ(Host.ViewOf(*Clock), clock);
    EXPECT_TRUE(clock->isVisible() && clock->isEnabled());

    const auto isCounting = [&clock] { // whether the player has had the time to see it
        const QObjectList parts = clock->findChildren<QObject*>();
        return std::ranges::any_of(parts, [](const QObject* part) {
            return part->inherits("QQuickFrameAnimation") && part->property("running").toBool();
        });
    };
    EXPECT_TRUE(isCounting());
    Clock.reset();
    EXPECT_FALSE(isCounting()) << "Nobody is there to hear of it";
    EXPECT_TRUE(Host.Shown().isEmpty());
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    EXPECT_TRUE(clock.isNull());
}

TEST_F(ViewsTest, ShowsAllThatComesAtOnceWithItsPictures) {
    QQmlIncubationController making;
    Engine.setIncubationController(&making);
    Host.MakeInSeveralFrames();
    const auto isSeen = [this](ViewModel& one) {
        const QQuickItem* view = Host.ViewOf(one);
        return view && view->isVisible();
    };
    const Owned<AlarmViewModel> before = MakeOwned<AlarmViewModel>();
    Host.Show({before.get()});
    Host.FinishMaking();
    ASSERT_TRUE(isSeen(*before));

    Host.Show({Alarm.get(), Clock.get()});
    EXPECT_TRUE(Eventually([&] {
        making.incubateFor(1);
        EXPECT_EQ(isSeen(*Alarm), isSeen(*Clock));
        EXPECT_NE(isSeen(*Alarm), isSeen(*before));
        return isSeen(*Clock);
    }));
    EXPECT_EQ(Host.ViewOf(*Clock)->findChild<QObject*>("hand")->property("status").toInt(), 1) << "Not ready";
}

TEST_F(ViewsTest, LeavesNothingOfAViewThatWasLeftBeforeItWasWhole) {
    QQmlIncubationController making;
    Engine.setIncubationController(&making);
    Host.MakeInSeveralFrames();
    QQuickWindow window;
    Host.setParentItem(window.contentItem());
    std::atomic<bool> goesOn = false; // it stops after each step
    const auto isThere = [this] { return Host.findChild<QQuickItem*>("time") != nullptr; };
    int begun = 0;
    for (int steps = 1; steps <= 5; ++steps) {
        Host.Show({Clock.get()});
        for (int step = 0; step < steps; ++step) making.incubateWhile(&goesOn);
        begun += isThere();
        if (const auto* time = Host.findChild<QQuickItem*>("time")) {
            const auto isWhole = [time] {
                EXPECT_TRUE(time->inherits("QQuickText")) << "It is half deleted";
            };
            QObject::connect(time, &QQuickItem::windowChanged, isWhole);
            QObject::connect(time, &QQuickItem::visibleChanged, isWhole);
        }
        Host.Show({});
        QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
        EXPECT_FALSE(isThere()) << "after " << steps;
    }
    EXPECT_GT(begun, 0);
}

TEST_F(ViewsTest, BearsNewRowsInAViewThatWasLeftBeforeItWasWhole) {
    QQmlIncubationController making;
    Engine.setIncubationController(&making);
    Host.MakeInSeveralFrames();
    std::atomic<bool> goesOn = false; // it stops after each step
    for (int steps = 1; steps <= 30; ++steps) {
        Host.Show({Clock.get()});
        for (int step = 0; step < steps; ++step) making.incubateWhile(&goesOn);
        Host.Show({});
        Clock->Alarms().Set({Alarm.get()});
        making.incubateFor(1);
        QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
        EXPECT_FALSE(Host.findChild<QQuickItem*>("time")) << "after " << steps;
        Clock->Alarms().Set({});
    }
}

TEST_F(ViewsTest, LetsGoOfWhatNobodySees) {
    using namespace std::chrono_literals;
    const Owned<AlarmViewModel> other = MakeOwned<AlarmViewModel>(), last = MakeOwned<AlarmViewModel>();
    Host.LetGoOfUnseen(6ms, 1);
    for (ViewModel* shown : QList<ViewModel*>{Alarm.get(), other.get(), Clock.get(), last.get()})
        Host.Show({shown});
    EXPECT_TRUE(Eventually([&] { return !Host.ViewOf(*Alarm) && !Host.ViewOf(*other); }));
    EXPECT_TRUE(Host.ViewOf(*Clock)) << "It left last";
    EXPECT_TRUE(Host.ViewOf(*last)) << "It is shown";
    Host.Show({Alarm.get()});
    EXPECT_TRUE(Host.ViewOf(*Alarm));
}

TEST_F(ViewsTest, KeepsAScrolledListForLonger) {
    using namespace std::chrono_literals;
    Host.LetGoOfUnseen(20ms, 0);
    Host.Show({Alarm.get()});
    QQmlComponent listClass(&Engine);
    listClass.setData("import QtQuick\nFlickable { height: 100; contentHeight: 900; contentY: 800 }", {});
    const std::unique_ptr<QObject> list(listClass.create());
    qobject_cast<QQuickItem*>(list.get())->setParentItem(Host.ViewOf(*Alarm));
    QElapsedTimer unseen;
    unseen.start();
    Host.Show({});
    EXPECT_TRUE(Eventually([&] { return !Host.ViewOf(*Alarm); }));
    EXPECT_GE(unseen.elapsed(), 100);
}

TEST_F(ViewsTest, ShowsPartsInsideViews) {
    Host.Show({Clock.get()});
    auto* part = Host.ViewOf(*Clock)->findChild<Views*>("part");
    EXPECT_EQ(part->Shown(), QList<ViewModel*>{Alarm.get()});
    EXPECT_GT(part->height(), 0) << "It is as large as the view inside";

    auto* parts = Host.ViewOf(*Clock)->findChild<Views*>("parts");
    EXPECT_TRUE(parts->Shown().isEmpty());
    Clock->SetParts({Alarm.get()});
    EXPECT_EQ(parts->Shown(), Clock->GetParts());

    auto* rows = Host.ViewOf(*Clock)->findChild<QQuickItem*>("rows");
    const qsizetype before = rows->childItems().size();
    Clock->Alarms().Set({Alarm.get()});
    ASSERT_EQ(rows->childItems().size(), before + 1);
    EXPECT_EQ(rows->childItems()[0]->property("text"), "7 of 1");
}

TEST_F(ViewsTest, FindsFaultsOfViews) {
    EXPECT_EQ(ViewFaults(*Clock), "");
    const Owned<WrongViewModel> wrong = MakeOwned<WrongViewModel>();
    wrong->SetAlarm(Alarm.get());
    const std::string faults = ViewFaults(*wrong);
    EXPECT_NE(faults.find("Unable to assign"), std::string::npos) << faults;
    EXPECT_NE(faults.find("vm.Alarm.Huors: there is no Huors"), std::string::npos) << faults;
    EXPECT_NE(faults.find("vm.OnBreakClickd: there is no OnBreakClickd"), std::string::npos) << faults;
    EXPECT_EQ(faults.find("InComment"), std::string::npos) << faults;
}

TEST_F(ViewsTest, ListsReportDifferences) {
    std::vector<Owned<AlarmViewModel>> alarms;
    for (int i = 0; i < 4; ++i) alarms.push_back(MakeOwned<AlarmViewModel>());
    const auto rows = [&](std::initializer_list<int> indices) {
        QList<ViewModel*> list;
        for (const int index : indices) list << alarms[size_t(index)].get();
        return list;
    };
    ViewModelList list;
    std::string changes;
    const auto note = [&](char what) {
        return [&changes, what](const QModelIndex&, int first) { changes += what + std::to_string(first); };
    };
    QObject::connect(&list, &ViewModelList::rowsInserted, note('+'));
    QObject::connect(&list, &ViewModelList::rowsRemoved, note('-'));
    QObject::connect(&list, &ViewModelList::rowsMoved, note('m'));

    list.Set(rows({0, 1, 2}));
    list.Set(rows({2, 3, 0}));
    EXPECT_EQ(list.Rows(), rows({2, 3, 0}));
    alarms[3].reset();
    EXPECT_EQ(list.Rows(), rows({2, 0}));
    EXPECT_EQ(changes, "+0-1m1+1-1");
}

TEST_F(ViewsTest, TheBackButtonReachesTheViewOnTop) {
    QQmlComponent component(&Engine);
    component.setData(
        "import QtQuick; import Game.Engine; Item { id: root; property string heard; "
        "property alias menuShows: menu.visible; property alias dialogShows: dialog.visible; "
        "Item { z: 1; AndroidBackButtonHandler { id: dialog; visible: false; "
        "onBackButtonFire: root.heard += 'dialog ' } } "
        "AndroidBackButtonHandler { removeOnInvoke: false; onBackButtonFire: root.heard += 'base ' } "
        "AndroidBackButtonHandler { id: menu; onBackButtonFire: root.heard += 'menu ' } }",
        QUrl());
    std::unique_ptr<QObject> view(component.create());
    ASSERT_TRUE(view) << component.errorString().toStdString();
    const auto openMenu = [&] {
        view->setProperty("menuShows", false);
        view->setProperty("menuShows", true);
    };
    openMenu();
    for (int press = 0; press < 3; ++press) AndroidBackButtonHandler::Fire();
    openMenu();
    AndroidBackButtonHandler::Fire();
    EXPECT_EQ(view->property("heard").toString(), "menu base base menu ");
    view->setProperty("heard", "");
    view->setProperty("dialogShows", true);
    openMenu(); // behind the dialog
    for (int press = 0; press < 3; ++press) AndroidBackButtonHandler::Fire();
    EXPECT_EQ(view->property("heard").toString(), "dialog menu base ");
    view.reset();
    AndroidBackButtonHandler::Fire(); // nobody is there
}

} // namespace
} // namespace Palvo

#include "ViewsTest.moc"
