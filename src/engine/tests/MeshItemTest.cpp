#include <QQmlComponent>
#include <QQmlEngine>
#include <QVector3D>

#include <gtest/gtest.h>

#include <algorithm>
#include <memory>

namespace Palvo {
namespace {

// What is being placed is seen through what stands before it: a copy lies nearer to the eye.
TEST(MeshItemTest, ShinesThroughWhatHidesIt) {
    QQmlEngine engine;
    QQmlComponent worldClass(&engine);
    worldClass.setData(R"(
        import QtQuick
        import QtQuick3D
        Node {
            property vector3d nearer: Qt.vector3d(0, 0, 12)
            property Material material: PrincipledMaterial {}
            property list<MeshItem> items: [
                MeshItem { parent: world; position: Qt.vector3d(1, 2, 3) },
                MeshItem { parent: world; position: Qt.vector3d(1, 2, 3); shinesThrough: true }
            ]
            id: world
        })",
                       QUrl("qrc:/Game/World.qml"));
    const std::unique_ptr<QObject> world(worldClass.create());
    ASSERT_TRUE(world) << worldClass.errorString().toStdString();
    EXPECT_EQ(std::ranges::count_if(
                  world->children(),
                  [](const QObject* child) { return child->property("position") == QVector3D(1, 2, 15); }),
              1);
}

} // namespace
} // namespace Palvo
