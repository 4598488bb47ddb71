#include "engine/views/PageFaults.h"

#include <QQmlComponent>
#include <QQmlEngine>
#include <QQuickItem>
#include <QQuickWindow>

#include <gtest/gtest.h>

#include <memory>

namespace Palvo {
namespace {

TEST(PageFaults, TellWhatAPlayerCannotUseOrRead) {
    const QByteArray button = "Item { width: 80; height: 40; MouseArea { signal tapped; property string "
                              "text: 'Retry'; width: 80; height: 40 } } ";
    const QByteArray title =
        "Text { text: 'Great hall'; width: 90; lineHeight: 20; lineHeightMode: Text.FixedHeight } ";
    const struct {
        QByteArray Page;
        const char* Fault;
    } cases[] = {
        {button + title, ""},
        {button + "ListView { anchors.fill: parent }", "'Retry' of gets no tap: that goes to '' of"},
        {"Item { z: 1; " + button + "} ListView { anchors.fill: parent }", ""},
        {button + "MouseArea { anchors.fill: parent; enabled: false }", ""},
        {"Item { x: 170; width: 80; height: 40; " + button + "}", "'Retry' of lies outside of the screen"},
        {"Flickable { width: 200; height: 20; contentHeight: 90; clip: true; Item { y: 40; " + button + "} }",
         ""},
        // What covers a part of a list leaves the rest of it to scroll to.
        {"Flickable { width: 200; height: 90; contentHeight: 300; clip: true; " + button +
             "} MouseArea { width: 200; height: 40 }",
         ""},
        {"Flickable { width: 200; height: 90; contentHeight: 300; clip: true; " + button +
             "} MouseArea { width: 200; height: 90 }",
         "'Retry' of gets no tap: that goes to '' of"},
        {"Flickable { width: 200; height: 90; interactive: false; " + button +
             "} MouseArea { width: 200; height: 40 }",
         "'Retry' of gets no tap: that goes to '' of"},
        {title + "Item { Rectangle { width: 60; height: 20 } }", "'Great hall' of is covered by '' of"},
        // The last of it is about to scroll out, or all has.
        {"Flickable { width: 200; height: 90; contentY: 16; clip: true; " + title + "Item { y: 19; " + title +
             "} }",
         ""},
        {"Flickable { width: 200; height: 90; contentY: 30; clip: true; " + title + "Item { y: 30; " + title +
             "} }",
         ""},
        {"Item { x: 150; " + title + "}", "'Great hall' of ends outside of the screen"},
        {"Text { text: 'Great hall'; width: 20; elide: Text.ElideRight }", "'Great hall' of is shortened"},
        // Only the page in front counts.
        {button + "ListView { anchors.fill: parent } MouseArea { anchors.fill: parent }", ""},
    };
    QQmlEngine engine;
    for (const auto& [page, fault] : cases) {
        QQuickWindow window;
        window.resize(200, 300);
        QQmlComponent component(&engine);
        component.setData("import QtQuick; Item { width: 200; height: 300; Item { anchors.fill: parent; " +
                              page + "} }",
                          {});
        const std::unique_ptr<QObject> item(component.create());
        ASSERT_TRUE(item) << component.errorString().toStdString();
        static_cast<QQuickItem&>(*item).setParentItem(window.contentItem());
        const auto faults = PageFaults(window);
        EXPECT_EQ(faults.empty() ? "" : faults.begin()->second, fault) << page.toStdString();
        EXPECT_LE(faults.size(), 1u);
    }
}

} // namespace
} // namespace Palvo
