/*
 * Builds the globe from the map of the content and probes it at known places. A probe looks for
 * the vertex nearest in direction and tells land from ocean by its distance from the centre. The
 * stars are checked by the way their triangles face.
 */
#include "world/Globe.h"
#include "core/PromiseTimer.h"
#include "core/tests/FakeTime.h"
#include "ui/services/tests/FakeBundles.h"
#include "world/BundleModels.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <fstream>
#include <iterator>
#include <span>

namespace Palvo {
namespace {

TEST(GlobeTest, HasTheCitiesOnItsLandAndTheOceansBetween) {
    std::ifstream file(CONTENT_FOLDER "/models/Text/Earth.txt");
    const std::string map(std::istreambuf_iterator<char>(file), {});
    FakeBundles bundles;
    FakeTime time;
    PromiseTimerRunner timers(time);
    BundleModels models(bundles, timers);
    // Prepare returns the work as something to call; the second pair of brackets runs it.
    const Globe::Meshes meshes = Globe::Prepare(map, models)();
    const std::shared_ptr<const PackedMesh> globe = meshes.Earth->Packed;
    // A view of the packed bytes, not a copy: it needs the globe to stay alive.
    const std::span vertices(reinterpret_cast<const MeshVertex*>(globe->Vertices.data()),
                             size_t(globe->Vertices.size()) / sizeof(MeshVertex));
    const auto heightAt = [&](float latitude, float longitude) {
        const QVector3D place = Globe::PositionOf(latitude, longitude);
        const auto at = [](const MeshVertex& v) {
            return QVector3D(v.Position[0], v.Position[1], -v.Position[2]); // mirrored for the renderer
        };
        // Vertices are first brought to the radius of the globe, so that a mountain is not passed
        // over for its height.
        return at(*std::ranges::min_element(
                      vertices, {},
                      [&](const MeshVertex& v) {
                          return (at(v).normalized() * Globe::Radius - place).lengthSquared();
                      }))
            .length();
    };
    // Land must rise more than 0.4 percent above the radius. A longitude of 200 is the same
    // meridian as -160.
    for (const auto& [name, latitude, longitude, isLand] : {std::tuple("London", 51.5f, -0.1f, true),
                                                            {"Quito", -0.2f, -78.5f, true},
                                                            {"Hamilton", -37.8f, 175.3f, true},
                                                            {"Sydney", -33.5f, 150.5f, true},
                                                            {"the Atlantic", 30.f, -45.f, false},
                                                            {"the Pacific", -20.f, 200.f, false},
                                                            {"the Indian Ocean", -18.f, 80.f, false}})
        EXPECT_EQ(heightAt(latitude, longitude) > Globe::Radius * 1.004f, isLand) << name;
    // A meeting of the first meridian and the equator; the poles stand a little aside.
    EXPECT_LT((Globe::PositionOf(0, 0) - QVector3D(-5.2478f, -0.1533f, 0)).length(), 0.001f);
    // Rows of unequal length are refused by Prepare itself, before the work that it returns is
    // called.
    EXPECT_THROW(Globe::Prepare("...\n..\n", models), Error);

    // A star between the eye and the earth turns its back on the eye.
    const Mesh& stars = *meshes.Stars;
    const auto corner = [&stars](size_t index) {
        const float* at = stars.Vertices[stars.Indices[index]].Position;
        return QVector3D(at[0], at[1], at[2]);
    };
    // Three indices make a triangle. A negative product means that its normal points inwards, to
    // the centre of the earth.
    for (size_t i = 0; i < stars.Indices.size(); i += 3) {
        const QVector3D front = QVector3D::crossProduct(corner(i + 1) - corner(i), corner(i + 2) - corner(i));
        ASSERT_LT(QVector3D::dotProduct(front, corner(i)), 0);
    }
}

} // namespace
} // namespace Palvo
