/*
 * Breaks one small house to several degrees of damage and compares how high its front and back
 * still stand. The front is the side of the viewer, at negative z.
 */
#include "world/Breakage.h"
#include "engine/models/ModelRecipe.h"
#include "world/IModels.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace Palvo {
namespace {

struct BreakageTest : testing::Test {
    // Walls 1.5 cells high and a thin pole of 4 cells. The vertices are scaled to world units,
    // which Heights divides out again.
    std::shared_ptr<const Mesh> House = [] {
        ModelPart walls, pole;
        walls.Size[0] = walls.Size[2] = 2;
        walls.Size[1] = 1.5f;
        pole.Size[0] = pole.Size[2] = 0.05f;
        pole.Size[1] = 4;
        for (ModelPart* part : {&walls, &pole}) part->Tint = "#ffffff";
        Mesh mesh = ModelRecipe{{walls, pole}}.Build(1, {});
        for (MeshVertex& vertex : mesh.Vertices)
            for (float& coordinate : vertex.Position) coordinate *= CellSize;
        return std::make_shared<const Mesh>(std::move(mesh));
    }();
    const QVector3D Viewer{0, 1, -1};

    // The highest point on the side of the viewer, and on the other one, in cells.
    static std::pair<float, float> Heights(const Mesh& mesh) {
        // Starting at zero makes a side without vertices count as fallen. What lies between -0.9
        // and 0.9, such as the pole, counts for neither side.
        std::pair<float, float> heights(0, 0);
        for (const MeshVertex& vertex : mesh.Vertices) {
            const float depth = vertex.Position[2] / CellSize, height = vertex.Position[1] / CellSize;
            if (depth < -0.9f) heights.first = std::max(heights.first, height);
            if (depth > 0.9f) heights.second = std::max(heights.second, height);
        }
        return heights;
    }
};

TEST_F(BreakageTest, TheFrontFallsFirstAndThenTheRest) {
    // Without damage the very same mesh comes back, not a copy.
    EXPECT_EQ(Breakage::Of(House, Damage::None, Viewer).Left, House);

    const Breakage hole = Breakage::Of(House, Damage::Hole, Viewer);
    EXPECT_GT(hole.Left->TriangleCount(), House->TriangleCount());
    EXPECT_NEAR(Heights(*hole.Left).second, 1.5f, 0.01f);

    const Breakage ruin = Breakage::Of(House, Damage::Ruin, Viewer);
    const auto [front, back] = Heights(*ruin.Left);
    EXPECT_LT(front, 0.9f);
    EXPECT_GT(back, front + 0.2f);
    // The bounds are asked because Heights leaves out the pole.
    EXPECT_LT(ruin.Left->Bounds().High[1], 1.5f * CellSize); // the pole has fallen, too
    EXPECT_LT(ruin.Top, 1.5f * CellSize);

    const auto [foot, rest] = Heights(*Breakage::Of(House, Damage::Heap, Viewer).Left);
    EXPECT_GT(foot, 0);
    EXPECT_LT(std::max(foot, rest), 0.6f);
}

} // namespace
} // namespace Palvo
