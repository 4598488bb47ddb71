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

class HourglassViewModel final : public ViewModel {
    Q_OBJECT
    PROPERTY(int, Hours, 12)
    QUIET_PROPERTY(QString, Zone, "UTC")
    OWN_PROPERTY(int, Minutes)
    COMPUTED(QString, Text)
    TRIGGER(Ring)
public:
    explicit HourglassViewModel(const Promise<>& promise) {
        promise.Then(this, [this] { SetHours(1); });
    }
    Q_INVOKABLE void OnBreakClicked() { throw std::runtime_error("broken"); }
};
void HourglassViewModel::SetMinutes(const int& value) {
    _valueMinutes = value % 60;
    OnPropertyChanged("Minutes");
    OnPropertyChanged("Text");
}
QString HourglassViewModel::GetText() const { return QString("%1:%2").arg(GetHours()).arg(GetMinutes()); }

} // namespace

TEST(ViewModel, AnnouncesByName) {
    const Owned<HourglassViewModel> hourglass = MakeOwned<HourglassViewModel>(Promise<>());
    std::string heard;
    hourglass->PropertyChanged.Subscribe(nullptr, [&](ViewModel& sender, const std::string& name) {
        EXPECT_EQ(&sender, hourglass.get());
        heard += name + " ";
    });
    int texts = 0, rings = 0;
    QObject::connect(hourglass.get(), &HourglassViewModel::TextChanged, [&] { ++texts; });
    QObject::connect(hourglass.get(), &HourglassViewModel::triggerRing, [&] { ++rings; });

    hourglass->SetHours(12);
    hourglass->SetZone("UTC");
    hourglass->SetZone("CET");
    EXPECT_TRUE(hourglass->setProperty("Minutes", 61));
    hourglass->SetRing(true);
    hourglass->SetRing(false);
    hourglass->OnPropertyChanged("Unbound");
    EXPECT_EQ(heard, "Hours Zone Minutes Text Ring Ring Unbound ");
    EXPECT_EQ(hourglass->property("Text").toString(), "12:1");
    EXPECT_EQ(texts, 1);
    EXPECT_EQ(rings, 1);
}

TEST(ViewModel, KeepsErrorsToItself) {
    const Owned<HourglassViewModel> hourglass = MakeOwned<HourglassViewModel>(Promise<>());
    const int operation = hourglass->metaObject()->indexOfMethod("OnBreakClicked()");
    EXPECT_NO_THROW(
        QMetaObject::metacall(hourglass.get(), QMetaObject::InvokeMetaMethod, operation, nullptr));
}

TEST(ViewModel, RetiresAfterItsCallers) {
    const Promise<> promise;
    Owned<HourglassViewModel> hourglass = MakeOwned<HourglassViewModel>(promise);
    const QPointer<HourglassViewModel> watched = hourglass.get();
    bool hasAnnounced = false;
    QObject::connect(hourglass.get(), &ViewModel::closing, [&] { hasAnnounced = true; });
    hourglass.reset();
    EXPECT_TRUE(hasAnnounced);
    promise.Resolve();
    watched->setProperty("Hours", 2); // as a view may that is on its way out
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
