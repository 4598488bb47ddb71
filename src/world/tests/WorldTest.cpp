/*
 * Runs models, figures and particle effects in a small scene without a window, on content written
 * out as JSON. Time passes only when a test advances the frames, and results are read from the
 * scene objects or from the instances that Visuals would draw. The last tests read recipes without
 * a scene.
 */
#include "bundles/Bundle.h"
#include "core/Errors.h"
#include "core/PromiseTimer.h"
#include "core/tests/FakeTime.h"
#include "engine/models/ModelLibrary.h"
#include "engine/render/InstanceRenderer.h"
#include "engine/render/VisualSet.h"
#include "engine/scene/Scene.h"
#include "ui/services/tests/FakeBundles.h"
#include "world/BundleModels.h"
#include "world/Figure.h"
#include "world/ModelAnimator.h"
#include "world/ParticleEffect.h"
#include "world/WorldObjects.h"

#include <gtest/gtest.h>

namespace Palvo {
namespace {

// Members are destroyed in reverse order, so the scene and its objects go before the Visuals,
// Models and Loop that they refer to.
struct WorldTest : testing::Test {
    Frames Loop;
    FakeBundles Bundles;
    FakeTime Time;
    PromiseTimerRunner Timers{Time};
    BundleModels Models{Bundles, Timers};
    VisualSet Visuals;
    WorldObjects Objects{Models, Visuals};
    Scene World{Loop};
    SceneObject& Place = World.Add("Place");

    WorldTest() {
        // The bundle must be there before Load. The first number of a key is a share of the length
        // of the clip: the 0.5 in Grind, which lasts 0.5 s, comes after 0.25 s, when the wheel is
        // one cell higher. Smoke has no part and is there only to be shown or hidden.
        Bundles.Bundles["Models"] =
            FakeBundles::Loaded("models", {{AssetType::Document, "all", "json", R"({"models": {
            "Spark": {"parts": [{"box": [1, 1, 1], "tint": "#ffffff"}]},
            "Mill": {"growth": 1, "parts": [{"box": [1, 1, 1], "tint": "#ffffff"},
                {"box": [1, 1, 1], "at": [2, 1, 0], "tint": "#ffffff", "node": "Wheel"}],
                "nodes": {"Wheel": {"at": [2, 1, 0], "spin": [0, 90, 0], "moves": "IsActive"},
                          "Smoke": {"shown": "!IsSleeping"}},
                "clips": {"Grind": {"seconds": 0.5, "move": {"Wheel": [[0, 0, 0, 0], [0.5, 0, 1, 0], [1, 0, 0, 0]]},
                                    "size": {"Wheel": [[0, 1, 1, 1], [1, 2, 2, 2]]}}}},
            "Watermill": {"like": "Mill", "parts": []},
            "Guard": {"like": "Mill", "tints": {"#ffffff": "#ff0000"}, "parts": [{"box": [1, 3, 1], "tint": "#ffffff"}],
                "clips": {"Walk": {"looping": true, "move": {"*": [[0, 0, 0, 0], [0.5, 0, 2, 0], [1, 0, 0, 0]]}}}}}})"}});
        Models.Load();
    }
    // Goes in whole frames of 0.1 s and rounds up: 0.45 takes five frames, so 0.5 s pass.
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
    // The wheel stands at (2, 1, 0) in the recipe; the half turn negates x, and level 2 with a
    // growth of 1 doubles it all.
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
    // Stopping puts the wheel back at once, without waiting for a frame.
    animator.SetPlaying(false);
    EXPECT_TRUE(wheel.LocalRotation().isIdentity());
    EXPECT_FALSE(Objects.AddModel(Place, "Castle"));
}

TEST_F(WorldTest, ATriggerStartsAClipThatEndsByItself) {
    SceneObject& mill = *Objects.AddModel(Place, "Mill");
    ModelAnimator& animator = *mill.Find<ModelAnimator>();
    const auto height = [&] { return mill.Child("Wheel")->LocalPosition().y() / CellSize; };
    // At half speed the clip of 0.5 s takes 1 s. The five frames below bring it to its middle,
    // where the wheel is at 1 + 1 = 2.
    animator.SetSpeed(0.5f);
    animator.SetTrigger("Grind");
    Pass(0.45f);
    EXPECT_NEAR(height(), 2, 0.05f);
    Pass(0.6f);
    EXPECT_NEAR(height(), 1, 0.01f);
    EXPECT_EQ(mill.Child("Wheel")->LocalScale().x(), 2); // it stays as it ended
    EXPECT_FALSE(animator.IsEnabled());
}

TEST_F(WorldTest, AFigureDoesWhatItsClipsSayAndGoesOnAfterABlow) {
    const auto& guard = Place.AddChild("Guard").Add<Figure>("Guard", Models, Visuals);
    EXPECT_EQ(guard.Height(), 3 * CellSize);
    // A reference, so the reads below see what the latest frame has written.
    const auto& limbs = Visuals.Instances().at(0)->Instances; // the body and the wheel
    ASSERT_EQ(limbs.size(), 2u);
    EXPECT_EQ(limbs[0].Shape->Vertices[0].Tint[1], 0); // in colours of its own
    const auto height = [&](size_t limb) { return limbs[limb].Place.Position().y() / CellSize; };
    Figure& figure = *Place.Child("Guard")->Find<Figure>();
    figure.SetTrigger("Grind");
    Pass(0.8f);
    EXPECT_EQ(height(1), 1); // it did nothing before
    // The star moves all limbs: halfway, the body is at 0 + 2 and the wheel at 1 + 2.
    figure.SetTrigger("Walk");
    Pass(0.45f);
    EXPECT_NEAR(height(0), 2, 0.05f);
    EXPECT_NEAR(height(1), 3, 0.05f);
    figure.SetTrigger("Grind");
    // Two frames, 0.2 s of the 0.5 s of Grind: the wheel has risen by 0.8. Grind does not name the
    // body, which drops to its place while Walk is interrupted.
    Pass(0.15f);
    EXPECT_GT(height(1), 1.5f);
    EXPECT_EQ(height(0), 0);
    // Grind has ended by now, and Walk lifts the body again without a new trigger.
    Pass(0.8f);
    EXPECT_GT(height(0), 1);
    EXPECT_TRUE(Place.AddChild("Ghost").Add<Figure>("Ghost", Models, Visuals).IsEmpty());
}

TEST_F(WorldTest, LimbsThatAreAlikeShareAMesh) {
    IModels& models = Models;
    // The pointers are compared: equal means one mesh in memory, not two that look the same.
    const auto wheel = models.GetNode("Mill", "Wheel", 1, {});
    EXPECT_EQ(models.GetNode("Watermill", "Wheel", 1, {}), wheel);
    EXPECT_NE(models.GetNode("Guard", "Wheel", 1, {}), wheel); // in another colour
}

TEST_F(WorldTest, AnEffectPlaysOnceOrUntilItIsStopped) {
    ParticleEffect& once = Effect(R"({"shapes": ["Spark"], "count": 3, "life": 0.5, "stagger": 0.2})");
    ParticleEffect& looping = Effect(R"({"shapes": ["Spark"], "count": 3, "life": 0.5, "looping": true})");
    EXPECT_TRUE(Visuals.Instances().empty());
    once.Play();
    looping.Play();
    once.DestroyWhenOver();
    // Turns false when the effect is destroyed, after which the plain reference must not be used.
    const SceneRef<ParticleEffect> over = once;
    EXPECT_EQ(Visuals.Instances().size(), 2u);
    Pass(1);
    EXPECT_FALSE(over);
    EXPECT_EQ(Visuals.Instances().size(), 1u);
    looping.Stop();
    EXPECT_FALSE(looping.IsPlaying());
    EXPECT_EQ(Visuals.Instances().size(), 1u); // what flies may finish
    Pass(1);
    EXPECT_TRUE(Visuals.Instances().empty());
    // An effect without shapes is refused when it is read, not when it is played.
    EXPECT_THROW(Effect(R"({"count": 3})"), Error);
}

TEST(ModelLibraryTest, GivesAModelWhatAnotherHasInItsOwnColours) {
    ModelLibrary library;
    library.Read(R"({"models": {
        "Hero": {"parts": [{"box": [1, 1, 1], "tint": "#ff0000", "node": "Leg"}], "nodes": {"Leg": {"spin": [9, 0, 0]}}},
        "Elf": {"like": "Hero", "tints": {"#ff0000": "#00ff00"}, "parts": [{"box": [1, 1, 1], "tint": "#0000ff"}]}}})");
    const ModelRecipe& elf = *library.Find("Elf");
    // The inherited part comes first, in the colour that tints puts in place of its own, and the
    // part of the Elf follows.
    ASSERT_EQ(elf.Parts.size(), 2u);
    EXPECT_EQ(elf.Parts[0].Tint, "#00ff00");
    EXPECT_EQ(elf.Nodes.Find("Leg")->Spin[0], 9);
    EXPECT_THROW(library.Read(R"({"models": {"Imp": {"like": "Nobody", "parts": []}}})"), ModelError);
}

TEST(ModelLibraryTest, RefusesNodesThatDoNotExist) {
    ModelLibrary library;
    // The part belongs to a node that the model does not list under nodes.
    EXPECT_THROW(library.Read(R"({"models": {"Mill": {"parts": [
        {"box": [1, 1, 1], "tint": "#ffffff", "node": "Wheel"}]}}})"),
                 ModelError);
}

} // namespace
} // namespace Palvo
