#include "engine/scene/Scene.h"

#include <gtest/gtest.h>

#include <string>

namespace Palvo {
namespace {

struct IGreeter {
    virtual ~IGreeter() = default;
    virtual std::string Greeting() = 0;
};
struct Diary {
    std::string Text;
};

class Recorder : public Component, public IGreeter {
public:
    Recorder(std::string name, Diary& diary) : _name(std::move(name)), _diary(diary) {
        Write("new:" + Object().Name());
    }
    explicit Recorder(Diary& diary) : Recorder("s", diary) {}
    ~Recorder() override { Write("~"); }
    std::string Greeting() override { return _name; }

    std::function<void()> InUpdate;
    void Wait(const Promise<>& promise) {
        promise.Then(this, [this] { Write("heard"); });
    }
    void Begin() { Run(Count()); }

protected:
    void Awake() override { Write("awake"); }
    void OnEnable() override { Write("enable"); }
    void Start() override { Write("start"); }
    void Update() override {
        Write("update");
        if (InUpdate) InUpdate();
    }
    void LateUpdate() override { Write("late"); }
    void OnDisable() override { Write("disable"); }
    void OnDestroy() override { Write("destroy"); }

private:
    Routine Count() {
        for (;;) {
            Write("routine");
            co_await NextFrame{};
        }
    }
    void Write(const std::string& event) { _diary.Text += _name + event + " "; }

    std::string _name;
    Diary& _diary;
};

struct SceneTest : testing::Test {
    SceneTest() { Services.Bind<Diary>().ToInstance(Book); }
    std::string Taken() { return std::exchange(Book.Text, {}); }
    std::string Frame() {
        Loop.Advance(0.1f);
        return Taken();
    }
    Recorder& AddRecorder(SceneObject& object, const char* name) {
        return object.Add<Recorder>(Services, name);
    }

    Diary Book;
    Container Services;
    Frames Loop;
    Scene World{Loop};
};

TEST_F(SceneTest, WakesInsideTheActivatingCallAndStartsBeforeTheFirstFrame) {
    SceneObject& parent = World.Add("Parent", false);
    SceneObject& child = parent.AddChild("Child");
    AddRecorder(parent, "p");
    AddRecorder(child, "c");
    EXPECT_EQ(Taken(), "pnew:Parent cnew:Child ");
    EXPECT_EQ(Frame(), "");

    parent.SetActive(true);
    EXPECT_EQ(Taken(), "pawake penable cawake cenable ");
    EXPECT_EQ(Frame(), "pstart pupdate cstart cupdate plate clate ");
    child.SetActive(false);
    child.SetActive(true);
    EXPECT_EQ(Taken(), "cdisable cenable ");
    EXPECT_EQ(Frame(), "pupdate cupdate plate clate ");
    parent.Find<Recorder>()->SetEnabled(false);
    EXPECT_EQ(Frame(), "pdisable cupdate clate ");

    AddRecorder(parent, "n");
    EXPECT_EQ(Taken(), "nnew:Parent nawake nenable ");
}

TEST_F(SceneTest, InactiveObjectsKeepPromisesAndLoseRoutines) {
    SceneObject& object = World.Add("Object");
    Recorder& recorder = AddRecorder(object, "r");
    const Promise<> promise, later;
    recorder.Wait(promise);
    recorder.Wait(later);
    recorder.Begin();
    Loop.Advance(0.1f);
    Taken();
    object.SetActive(false);
    recorder.Begin();
    promise.Resolve();
    EXPECT_EQ(Frame(), "rdisable rheard ");
    object.DestroyNow();
    later.Resolve();
    EXPECT_EQ(Frame(), "rdestroy r~ ");
}

TEST_F(SceneTest, DestroysAtTheEndOfTheFrameOrLater) {
    SceneObject& parent = World.Add("Parent");
    SceneRef<SceneObject> child = parent.AddChild("Child");
    SceneRef<IGreeter> greeter = AddRecorder(*child, "c");
    SceneRef<IGreeter> empty;
    Loop.Advance(0.1f);
    Taken();

    parent.Destroy(0.15f);
    EXPECT_EQ(Frame(), "cupdate clate ");
    EXPECT_EQ(greeter->Greeting(), "c");
    EXPECT_EQ(Frame(), "cupdate clate cdisable cdestroy c~ ");
    EXPECT_FALSE(greeter || child || empty);
    EXPECT_TRUE(greeter.IsDestroyed() && !greeter.IsEmpty());
    EXPECT_TRUE(empty.IsEmpty() && !empty.IsDestroyed());
    EXPECT_THROW(greeter->Greeting(), DestroyedObjectError);
    EXPECT_EQ(World.Find("Parent"), nullptr);
}

TEST_F(SceneTest, SurvivesComponentsThatDestroyInTheirUpdate) {
    SceneObject& first = World.Add("First");
    SceneObject& second = World.Add("Second");
    AddRecorder(first, "a").InUpdate = [&] {
        second.DestroyNow();
        first.DestroyNow();
    };
    AddRecorder(second, "b").InUpdate = [] { FAIL() << "It is gone"; };
    Taken();
    EXPECT_EQ(Frame(), "astart aupdate bdisable bdestroy adisable adestroy b~ a~ ");

    SceneObject& third = World.Add("Third");
    Recorder& leaving = AddRecorder(third, "t");
    leaving.InUpdate = [&] { leaving.Destroy(); };
    Taken();
    EXPECT_EQ(Frame(), "tstart tupdate tlate tdisable tdestroy t~ ");
    EXPECT_EQ(third.Find<Recorder>(), nullptr);
}

TEST_F(SceneTest, FindsByNameAndContract) {
    SceneObject& hidden = World.Add("Hidden", false);
    AddRecorder(hidden.AddChild("Deep"), "h");
    AddRecorder(World.Add("Shown"), "s");
    EXPECT_EQ(World.Find<IGreeter>()->Greeting(), "s");
    EXPECT_EQ(World.Find<IGreeter>(Including::Inactive)->Greeting(), "h");
    EXPECT_EQ(World.FindAll<IGreeter>(Including::Inactive).size(), 2u);
    EXPECT_EQ(World.Find("Deep"), nullptr);
    EXPECT_EQ(World.Find("Deep", Including::Inactive)->Parent(), &hidden);
}

TEST_F(SceneTest, KeepsTheWorldPlaceUnderANewParent) {
    SceneObject& turned = World.Add("Turned");
    turned.SetLocalPosition({10, 0, 5});
    turned.SetLocalRotation(QQuaternion::fromEulerAngles(0, 90, 0));
    turned.SetLocalScale({2, 2, 2});
    SceneObject& ship = World.Add("Ship");
    ship.SetLocalPosition({1, 2, 3});

    ship.SetParent(&turned, false);
    // Positive yaw turns north to east.
    EXPECT_LT((turned.Forward() - QVector3D(1, 0, 0)).length(), 1e-4f);
    EXPECT_LT((ship.Position() - QVector3D(16, 4, 3)).length(), 1e-4f);
    const QVector3D before = ship.Position();
    ship.SetParent(nullptr);
    EXPECT_LT((ship.LocalPosition() - before).length(), 1e-4f);
    EXPECT_LT((ship.LocalScale() - QVector3D(2, 2, 2)).length(), 1e-4f);
    ship.SetParent(&turned);
    EXPECT_LT((ship.Position() - before).length(), 1e-4f);
    EXPECT_THROW(turned.SetParent(&ship), std::logic_error);
}

TEST_F(SceneTest, LoadsAtTheEndOfTheFrame) {
    Services.Bind<IGreeter>().ToMethod<Recorder>(AddedTo<Recorder>(World.Add("Service")));
    Services.Resolve<IGreeter>();
    int resets = 0;
    World.Load([&](Scene& scene) {
        EXPECT_EQ(resets, 1);
        EXPECT_EQ(scene.Find("Service"), nullptr);
        AddRecorder(scene.Add("New"), "n");
    });
    ++resets;
    Taken();
    EXPECT_EQ(Frame(), "sstart supdate slate sdisable sdestroy s~ nnew:New nawake nenable ");
    EXPECT_EQ(Frame(), "nstart nupdate nlate ");
}

} // namespace
} // namespace Palvo
