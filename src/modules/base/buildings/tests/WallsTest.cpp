#include "modules/base/buildings/tests/BuildingsFixture.h"
#include "modules/base/buildings/walls/WallCreator.h"

namespace Palvo {
namespace {

struct WallsTest : BuildingsFixture {
    void Wall(GridPosition cell, uint32_t level = 1) { Stand(Type::Wall, cell, 1, level); }
    // The pieces that a wall draws, as the cells they lead to.
    std::string PiecesOf(GridPosition cell) {
        const auto* creator = At(cell).SceneObject().FindBelow<WallCreator>();
        std::string pieces;
        for (const GridPosition neighbour : creator->WallCreationPositions())
            pieces += neighbour.ToString() + " ";
        EXPECT_EQ(creator->Object().ChildCount(), creator->WallCreationPositions().size());
        return pieces;
    }
};

TEST_F(WallsTest, TheLowerOfTwoNeighboursJoinsThem) {
    Wall({4, 5}, 2);
    Wall({5, 5}, 3);
    Wall({5, 6}, 3);
    Wall({6, 7}, 1); // only a corner away
    Show();
    EXPECT_TRUE(At({4, 5}).IsSetup());
    EXPECT_EQ(PiecesOf({4, 5}), "5,5 ");
    EXPECT_EQ(PiecesOf({5, 5}) + PiecesOf({5, 6}), "5,5 "); // one piece between equals
    EXPECT_EQ(PiecesOf({6, 7}), "");
    const SceneObject& piece = At({4, 5}).SceneObject().FindBelow<WallCreator>()->Object().Child(0);
    const QVector3D middle = (At({4, 5}).SceneObject().Position() + At({5, 5}).SceneObject().Position()) / 2;
    EXPECT_NEAR((piece.Position() - middle).length(), 0.1f, 1e-3);

    // A higher level leaves the piece to the other wall.
    At({4, 5}).ParcelBuilding()->BuildingLevel = 4;
    At({4, 5}).UpdateModel();
    Frame();
    EXPECT_EQ(PiecesOf({4, 5}), "");
    EXPECT_NE(PiecesOf({5, 5}).find("4,5"), std::string::npos);
}

TEST_F(WallsTest, AMovedWallLeavesItsNeighboursForOthers) {
    Wall({4, 5});
    Wall({5, 5});
    Wall({9, 8});
    Show();
    At({5, 5}).MoveBuilding({9, 9}, true);
    Frame();
    EXPECT_EQ(PiecesOf({4, 5}), "");
    EXPECT_EQ(PiecesOf({9, 9}) + PiecesOf({9, 8}), "9,8 ");

    // A plan that is given up takes along what led to it, and the next one is joined again.
    const auto pieces = [&] {
        return At({4, 5}).SceneObject().FindBelow<WallCreator>()->Object().ChildCount();
    };
    for (int i = 0; i < 2; ++i) {
        Viewer->AddBuilding(Stand(Type::Wall, {4, 6}, 1, 5));
        Frame();
        EXPECT_EQ(pieces(), 1u);
        At({4, 6}).RemoveBuilding();
        Frame();
        EXPECT_EQ(pieces(), 0u);
    }
}

} // namespace
} // namespace Palvo
