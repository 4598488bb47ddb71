#include "engine/views/ViewModel.h"
#include "core/Owned.h"
#include "core/Promise.h"
#include "engine/scene/Scene.h"

#include <QCoreApplication>
#include <QPointer>
#include <QVariant>

#include <gtest/gtest.h>

#include <stdexcept>

namespace Palvo {
namespace {

class ClockViewModel final : public ViewModel {
    Q_OBJECT
    PROPERTY(int, Hours, 12)
    QUIET_PROPERTY(QString, Zone, "UTC")
    OWN_PROPERTY(int, Minutes)
    COMPUTED(QString, Text)
    TRIGGER(Ring)
public:
    explicit ClockViewModel(const Promise<>& promise) {
        promise.Then(this, [this] { SetHours(1); });
    }
    Q_INVOKABLE void OnBreakClicked() { throw std::runtime_error("broken"); }
};
void ClockViewModel::SetMinutes(const int& value) {
    _valueMinutes = value % 60;
    OnPropertyChanged("Minutes");
    OnPropertyChanged("Text");
}
QString ClockViewModel::GetText() const { return QString("%1:%2").arg(GetHours()).arg(GetMinutes()); }

} // namespace

TEST(ViewModel, AnnouncesByName) {
    const Owned<ClockViewModel> clock = MakeOwned<ClockViewModel>(Promise<>());
    std::string heard;
    clock->PropertyChanged.Subscribe(nullptr, [&](ViewModel& sender, const std::string& name) {
        EXPECT_EQ(&sender, clock.get());
        heard += name + " ";
    });
    int texts = 0, rings = 0;
    QObject::connect(clock.get(), &ClockViewModel::TextChanged, [&] { ++texts; });
    QObject::connect(clock.get(), &ClockViewModel::triggerRing, [&] { ++rings; });

    clock->SetHours(12);
    clock->SetZone("UTC");
    clock->SetZone("CET");
    EXPECT_TRUE(clock->setProperty("Minutes", 61));
    clock->SetRing(true);
    clock->SetRing(false);
    clock->OnPropertyChanged("Unbound");
    EXPECT_EQ(heard, "Hours Zone Minutes Text Ring Ring Unbound ");
    EXPECT_EQ(clock->property("Text").toString(), "12:1");
    EXPECT_EQ(texts, 1);
    EXPECT_EQ(rings, 1);
}

TEST(ViewModel, KeepsErrorsToItself) {
    const Owned<ClockViewModel> clock = MakeOwned<ClockViewModel>(Promise<>());
    const int operation = clock->metaObject()->indexOfMethod("OnBreakClicked()");
    EXPECT_NO_THROW(QMetaObject::metacall(clock.get(), QMetaObject::InvokeMetaMethod, operation, nullptr));
}

TEST(ViewModel, RetiresAfterItsCallers) {
    const Promise<> promise;
    Owned<ClockViewModel> clock = MakeOwned<ClockViewModel>(promise);
    const QPointer<ClockViewModel> watched = clock.get();
    bool hasAnnounced = false;
    QObject::connect(clock.get(), &ViewModel::closing, [&] { hasAnnounced = true; });
    clock.reset();
    EXPECT_TRUE(hasAnnounced);
    promise.Resolve();
    EXPECT_EQ(watched->GetHours(), 12);
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    EXPECT_TRUE(watched.isNull());
}

class BubbleViewModel final : public ViewModel, public Component {
    Q_OBJECT
    PROPERTY(bool, IsShown)
protected:
    void OnEnable() override { SetIsShown(true); }
};

TEST(ViewModel, MayBeAComponent) {
    Frames loop;
    Scene scene(loop);
    SceneObject& object = scene.Add("Bubble");
    const QPointer<BubbleViewModel> bubble = &object.Add<BubbleViewModel>();
    const SceneRef<BubbleViewModel> reference = bubble.get();
    EXPECT_TRUE(bubble->GetIsShown());
    object.Destroy();
    loop.Advance(0.1f);
    EXPECT_TRUE(reference.IsDestroyed());
    EXPECT_FALSE(bubble.isNull());
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    EXPECT_TRUE(bubble.isNull());
}

} // namespace Palvo

#include "ViewModelTest.moc"
