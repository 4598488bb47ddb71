#include "core/Errors.h"
#include "engine/scene/Scene.h"
#include "engine/tools/ViewCheck.h"
#include "engine/views/Views.h"
#include "protocol/enumerations/Notifications.h"
#include "stores/inbox/IAlertIconService.h"
#include "ui/AlertIconViewModel.h"
#include "ui/MainViewModel.h"

#include <gtest/gtest.h>

namespace Palvo {
namespace {

class EmptyViewModel final : public ViewModel {};

TEST(MainViewModel, AnnouncesItsViewsOnceSomebodyListens) {
    Frames loop;
    Scene scene(loop);
    SceneObject& object = scene.Add("Canvas");
    auto& root = object.Add<MainViewModel>();
    const Owned<EmptyViewModel> a = MakeOwned<EmptyViewModel>(), b = MakeOwned<EmptyViewModel>();
    root.SetActiveViews({a.get(), b.get(), a.get()});
    int announced = 0;
    root.PropertyChanged.Subscribe(nullptr, [&] { ++announced; });
    EXPECT_EQ(announced, 0);
    loop.Advance(0.1f);
    EXPECT_EQ(announced, 2); // when it was enabled, and when it was set

    root.RemoveView(*a);
    EXPECT_EQ(root.GetActiveViews(), (QList<ViewModel*>{b.get(), a.get()}));
    root.AddView(*b);
    EXPECT_EQ(root.GetActiveViews().size(), 2);
    EXPECT_EQ(announced, 4);
    object.SetActive(false);
    object.SetActive(true);
    EXPECT_EQ(announced, 5);
    root.RemoveAllViews();
    EXPECT_TRUE(root.GetActiveViews().isEmpty());
}

struct FakeAlertIcons : IAlertIconService {
    Promise<int32_t> Count;
    int Questions = 0;
    Promise<int32_t> CheckActiveAlertIcons(const std::vector<AlertTypeEnum>&) override {
        return ++Questions, Count;
    }
    Promise<> Setup() override { return {}; }
    void Setup(const std::vector<Ref<AlertIcon>>&) override {}
    void UpdateAlertIcons(const std::vector<Ref<AlertIcon>>&) override {}
    Promise<> DismissAlertIcons(const std::vector<AlertTypeEnum>&) override { return {}; }
    void AddToDismissOnActivation(const std::vector<AlertTypeEnum>&) override {}
    void RemoveFromDismissOnActivation(const std::vector<AlertTypeEnum>&) override {}
};

TEST(AlertIconViewModel, CountsItsOwnAlerts) {
    FakeAlertIcons icons;
    const auto answer = [&](int32_t count) { icons.Count = Promise<int32_t>::Resolved(count); };
    answer(0);
    const std::vector types{AlertTypeEnum::NewFriends, AlertTypeEnum::NewInboxMessages};
    const Owned<AlertIconViewModel> badge = MakeOwned<AlertIconViewModel>(types, icons);
    icons.OnAlertIconDeactivated.Raise(AlertTypeEnum::NewFriends);
    icons.OnAlertIconActivated.Raise(AlertTypeEnum(9999));
    EXPECT_EQ(icons.Questions, 1);

    const auto looks = [&] {
        return std::string(badge->GetIsActive() ? "dot" : "") + (badge->GetShowNumber() ? " number" : "");
    };
    EXPECT_EQ(looks(), "");
    answer(1);
    icons.OnAlertIconActivated.Raise(AlertTypeEnum::NewInboxMessages);
    EXPECT_EQ(looks(), "dot");
    answer(3);
    icons.OnAlertIconActivated.Raise(AlertTypeEnum::NewFriends);
    EXPECT_EQ(looks(), "dot number");
    badge->SetParentOverride(true);
    EXPECT_EQ(looks(), "dot");
    badge->SetParentOverrideDisable(true);
    EXPECT_EQ(looks(), "");
    EXPECT_EQ(ViewFaults(*badge), "");
    EXPECT_EQ(MakeOwned<AlertIconViewModel>(std::vector<AlertTypeEnum>(), icons)->GetActiveAlerts(), 0);
}

} // namespace
} // namespace Palvo
