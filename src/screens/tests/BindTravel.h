#pragma once

#include "api/contracts/IApiClientTile.h"
#include "core/Container.h"
#include "foundation/contracts/GameState.h"
#include "screens/Travel.h"
#include "screens/army/ArmySignals.h"
#include "stores/base/BaseSignals.h"
#include "stores/tests/FakePlayerBase.h"
#include "ui/contracts/ILoadingScreenArt.h"

namespace Palvo {

struct NoLoadingScreenArt final : ILoadingScreenArt {
    void ShowArt(LoadingScreenArtType) override {}
};

// The way between modules for a test that has none. What it binds itself is taken.
inline void BindTravel(Container& services) {
    const auto bind = [&]<class... T>() { (services.BindSelf<T>().StandIn(), ...); };
    bind.operator()<GameStateSignal, MapEntryIntentSignal, EmpireCityEntryIntentSignal,
                    CardDealerEntryIntentSignal, StrongholdWarEntryIntentSignal, BaseInfoSignal,
                    IApiClientTile, Travel>();
    services.Bind<ILoadingScreenArt>().To<NoLoadingScreenArt>().StandIn();
    services.Bind<IPlayerBaseInfoProvider>().To<FakePlayerBase>().StandIn();
}

} // namespace Palvo
