#include "bundles/Bundle.h"
#include "core/Errors.h"
#include "engine/models/ModelLibrary.h"
#include "engine/render/VisualSet.h"
#include "engine/scene/Scene.h"
#include "ui/services/tests/FakeBundles.h"
#include "world/BundleModels.h"
#include "world/ModelAnimator.h"
#include "world/ParticleEffect.h"
#include "world/WorldObjects.h"

#include <gtest/gtest.h>

namespace Palvo {
namespace {

struct WorldTest : testing::Test {
    Frames Loop;
    FakeBundles Bundles;
    BundleModels Models{Bundles};
    VisualSet Visuals;
    WorldObjects Objects{Models, Visuals};
    Scene World{Loop};
    SceneObject& Place = World.Add("Place");

    WorldTest() {
        Bundles.Bundles["Models"] =
            FakeBundles::Loaded("models", {{AssetType::Document, "all", "json", R"({"models": {
            "Spark": {"parts": [{"box": [1, 1, 1], "tint": "#ffffff"}]},
            "Mill": {"growth": 1, "parts": [{"box": [1, 1, 1], "tint": "#ffffff"},
                {"box": [1, 1, 1], "at": [2, 1, 0], "tint": "#ffffff", "node": "Wheel"}],
                "nodes": {"Wheel": {"at": [2, 1, 0], "spin": [0, 90, 0], "moves": "IsActive"},
                          "Smoke": {"shown": "!IsSleeping"}}}}})"}});
        Models.Load();
    }
    void Pass(float seconds) {
        for (; seconds > 0; seconds -= 0.1f) Loop.Advance(0.1f);
    }
    ParticleEffect& Effect(const char* looks) {
        return Objects.AddEffect(Place, {AssetType::Template, "Effect", "json", looks});
    }
};

TEST_F(WorldTest, ModelsLookForwardAndMoveWithTheirFlags) {
    SceneObject& mill = *Objects.AddModel(Place, "Mill", 2);
    const SceneObject& wheel = *mill.Child("Wheel");
    EXPECT_EQ(wheel.LocalPosition(), QVector3D(-2, 1, 0) * CellSize * 2);
    ModelAnimator& animator = *mill.Find<ModelAnimator>();
    Pass(0.5f);
    EXPECT_TRUE(wheel.LocalRotation().isIdentity());
    EXPECT_FALSE(animator.IsEnabled()); // costs nothing
    animator.SetBool("IsActive", true);
    animator.SetBool("IsSleeping", true);
    Pass(0.5f);
    EXPECT_FALSE(wheel.LocalRotation().isIdentity());
    EXPECT_FALSE(mill.Child("Smoke")->IsActive());
    animator.SetPlaying(false);
    EXPECT_TRUE(wheel.LocalRotation().isIdentity());
    EXPECT_FALSE(Objects.AddModel(Place, "Castle"));
}

TEST_F(WorldTest, AnEffectPlaysOnceOrUntilItIsStopped) {
    ParticleEffect& once = Effect(R"({"shapes": ["Spark"], "count": 3, "life": 0.5, "stagger": 0.2})");
    ParticleEffect& looping = Effect(R"({"shapes": ["Spark"], "count": 3, "life": 0.5, "looping": true})");
    EXPECT_TRUE(Visuals.Renderers().empty());
    once.Play();
    looping.Play();
    once.DestroyWhenOver();
    const SceneRef<ParticleEffect> over = once;
    EXPECT_EQ(Visuals.Renderers().size(), 6u);
    Pass(1);
    EXPECT_FALSE(over);
    EXPECT_EQ(Visuals.Renderers().size(), 3u);
    looping.Stop();
    EXPECT_FALSE(looping.IsPlaying());
    EXPECT_EQ(Visuals.Renderers().size(), 3u); // what flies may finish
    Pass(1);
    EXPECT_TRUE(Visuals.Renderers().empty());
    EXPECT_THROW(Effect(R"({"count": 3})"), Error);
}

TEST(ModelLibraryTest, GivesAModelWhatAnotherHasInItsOwnColours) {
    ModelLibrary library;
    library.Read(R"({"models": {
        "Hero": {"parts": [{"box": [1, 1, 1], "tint": "#ff0000", "node": "Leg"}], "nodes": {"Leg": {"spin": [9, 0, 0]}}},
        "Elf": {"like": "Hero", "tints": {"#ff0000": "#00ff00"}, "parts": [{"box": [1, 1, 1], "tint": "#0000ff"}]}}})");
    const ModelRecipe& elf = *library.Find("Elf");
    ASSERT_EQ(elf.Parts.size(), 2u);
    EXPECT_EQ(elf.Parts[0].Tint, "#00ff00");
    EXPECT_EQ(elf.Nodes.Find("Leg")->Spin[0], 9);
    EXPECT_THROW(library.Read(R"({"models": {"Imp": {"like": "Nobody", "parts": []}}})"), ModelError);
}

TEST(ModelLibraryTest, RefusesNodesThatDoNotExist) {
    ModelLibrary library;
    EXPECT_THROW(library.Read(R"({"models": {"Mill": {"parts": [
        {"box": [1, 1, 1], "tint": "#ffffff", "node": "Wheel"}]}}})"),
                 ModelError);
}

} // namespace
} // namespace Palvo
