#include "engine/models/ModelLibrary.h"

#include <gtest/gtest.h>

namespace Palvo {
namespace {

Mesh BuildPart(const std::string& part, int level = 1) {
    ModelLibrary library;
    library.Read(R"({"outlines": {"onion": [[0.7, 0], [1, 0.3], [0.6, 0.6], [0, 1]]}, "models": {
        "Pole": {"parts": [{"box": [0.2, 2, 0.2], "at": [0, 0, 0], "tint": "#ffffff"},
                           {"ball": [0.4, 0.4, 0.4], "at": [0, 2, 0], "tint": "#ffffff", "from": 2}]},
        "Thing": {"parts": [)" +
                 part + "]}}}");
    return library.Build("Thing", level);
}

void ExpectBounds(const Mesh& mesh, const std::array<float, 6>& lowAndHigh) {
    const MeshBounds bounds = mesh.Bounds();
    for (size_t axis = 0; axis < 3; ++axis) {
        EXPECT_NEAR(bounds.Low[axis], lowAndHigh[axis], 0.05f) << "axis " << axis;
        EXPECT_NEAR(bounds.High[axis], lowAndHigh[axis + 3], 0.05f) << "axis " << axis;
    }
}

// A face that looks inwards is invisible.
TEST(ModelRecipeTest, ShapesFillTheirSizeAndLookOutwards) {
    const struct {
        const char* Part;
        std::array<float, 6> Bounds;
    } shapes[] = {
        {R"({"box": [2, 1, 2], "bevel": 0.2, "tint": "#ffffff"})", {-1, 0, -1, 1, 1, 1}},
        {R"({"box": [2, 1, 4], "taper": [0, 0.5], "tint": "#ffffff"})", {-1, 0, -2, 1, 1, 2}},
        {R"({"gable": [2, 1, 2], "tint": "#ffffff"})", {-1, 0, -1, 1, 1, 1}},
        {R"({"cone": [2, 1, 2], "tint": "#ffffff"})", {-1, 0, -1, 1, 1, 1}},
        {R"({"dome": [2, 1, 2], "tint": "#ffffff"})", {-1, 0, -1, 1, 1, 1}},
        {R"({"ball": [2, 2, 2], "tint": "#ffffff"})", {-1, 0, -1, 1, 2, 1}},
        {R"({"turned": [2, 3, 2], "outline": "onion", "tint": "#ffffff"})", {-1, 0, -1, 1, 3, 1}},
        {R"({"cylinder": [1, 2, 1], "turn": [0, 0, 90], "tint": "#ffffff"})",
         {-2, -0.5f, -0.5f, 0, 0.5f, 0.5f}},
    };
    for (const auto& shape : shapes) {
        SCOPED_TRACE(shape.Part);
        const Mesh mesh = BuildPart(shape.Part);
        ExpectBounds(mesh, shape.Bounds);
        for (size_t i = 0; i < mesh.Indices.size(); i += 3) {
            const float* corners[3];
            for (size_t j = 0; j < 3; ++j) corners[j] = mesh.Vertices[mesh.Indices[i + j]].Position;
            float outwards = 0;
            for (size_t axis = 0; axis < 3; ++axis) {
                const size_t next = (axis + 1) % 3, last = (axis + 2) % 3;
                const float normal =
                    (corners[1][next] - corners[0][next]) * (corners[2][last] - corners[0][last]) -
                    (corners[1][last] - corners[0][last]) * (corners[2][next] - corners[0][next]);
                const float middle = (shape.Bounds[axis] + shape.Bounds[axis + 3]) / 2;
                outwards += normal * (corners[0][axis] - middle);
            }
            EXPECT_GE(outwards, -1e-5f);
        }
    }
}

TEST(ModelRecipeTest, PartsStandAroundTheMiddleLeanAndFade) {
    ExpectBounds(BuildPart(R"({"box": [1, 1, 1], "at": [0, 0, 3], "around": 4, "tint": "#ffffff"})"),
                 {-3.5f, 0, -3.5f, 3.5f, 1, 3.5f});
    const Mesh trunk = BuildPart(R"({"cylinder": [1, 2, 1], "bend": [2, 0], "tint": "#ffffff", "shade": 0})");
    ExpectBounds(trunk, {-0.5f, 0, -0.5f, 2.5f, 2, 0.5f});
    for (const MeshVertex& vertex : trunk.Vertices) EXPECT_EQ(vertex.Tint[0] == 0, vertex.Position[1] == 0);
}

TEST(ModelRecipeTest, WhatIsSmallKeepsItsOutlineWithFarFewerTriangles) {
    ModelLibrary library;
    library.Read(R"({"models": {"Thing": {"parts": [{"box": [1, 1, 1], "tint": "#ffffff"},
        {"ball": [1, 1, 1], "at": [0, 1, 0], "tint": "#ffffff", "sides": 12},
        {"box": [0.1, 0.1, 0.1], "at": [0, 1.9, 0], "tint": "#000000"}]}}})");
    const ModelRecipe& thing = *library.Find("Thing");
    const Mesh full = thing.BuildNode("", 1, {}), small = thing.BuildNode("", 1, {}, ModelDetail::Small);
    EXPECT_LT(3 * small.TriangleCount(), 2 * full.TriangleCount());
    ExpectBounds(small, {-0.5f, 0, -0.5f, 0.5f, 2, 0.5f});
    for (const MeshVertex& vertex : small.Vertices) EXPECT_GT(vertex.Normal[1], -1); // no floor
    const Mesh tiny = thing.Build(1, {}, ModelDetail::Tiny);
    EXPECT_LT(tiny.TriangleCount(), small.TriangleCount());
    for (const MeshVertex& vertex : tiny.Vertices) EXPECT_GT(vertex.Tint[0], 0); // without the small part
}

TEST(ModelRecipeTest, AModelCanBeAPartOfAnother) {
    const char* part = R"({"model": "Pole", "at": [0, 1, 3], "size": 0.5, "around": 2})";
    ExpectBounds(BuildPart(part, 1), {-0.05f, 1, -3.05f, 0.05f, 2, 3.05f});
    ExpectBounds(BuildPart(part, 2), {-0.1f, 1, -3.1f, 0.1f, 2.2f, 3.1f});
    EXPECT_THROW(BuildPart(R"({"model": "Tower"})"), ModelError);
}

} // namespace
} // namespace Palvo
