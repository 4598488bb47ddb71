#pragma once

#include "screens/ModuleMachine.h"
#include "screens/tests/BindTravel.h"
#include "ui/tests/FakeSounds.h"

namespace Palvo {

struct NoBanners final : IBannerService {
    bool CanShowBanners() override { return true; }
    void SetCanShowBanners(bool) override {}
    Promise<> UseBanner(const Ref<BannerItem>&) override { return {}; }
    Promise<> UseBanners(const std::vector<Ref<BannerItem>>&) override { return {}; }
};

// What a module's machine needs, for a test of one. What the test binds itself is taken.
inline void BindModuleServices(Container& services) {
    BindTravel(services);
    services.BindEach<Navigator, PlainScreenViewModel, ModuleServices, ErrorNotices>();
    services.Bind<IBannerService>().To<NoBanners>().StandIn();
    services.Bind<ISoundProvider>().To<FakeSoundProvider>().StandIn();
    services.Bind<ISoundService>().To<FakeSoundService>().StandIn();
}

} // namespace Palvo
