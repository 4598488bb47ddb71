#include "screens/Travel.h"

#include "core/Log.h"
#include "foundation/contracts/GameState.h"
#include "screens/army/ArmySignals.h"
#include "stores/base/BaseInfoOf.h"
#include "stores/base/BaseSignals.h"
#include "stores/base/IPlayerBaseInfoProvider.h"
#include "ui/contracts/ILoadingScreenArt.h"

namespace Palvo {

namespace {

LoadingScreenArtType ArtOf(GameState module) {
    using Art = LoadingScreenArtType;
    return module == GameState::MappingView      ? Art::MapView
           : module == GameState::BaseView       ? Art::BaseView
           : module == GameState::CardDealerView ? Art::CardDealer
           : module == GameState::EmpireCityView ? Art::EmpireCity
                                                 : Art::Default;
}

} // namespace

Travel::Travel(const Needs& needs) : _needs(needs) {
    needs.GameState.Subscribe(this, [this](GameState) { _search.Renew(); });
}

PlayerPlace Travel::Here() const { return _needs.GameState.Here(); }

std::shared_ptr<const void> Travel::Hold() {
    const auto hold = std::make_shared<int>();
    _hold = hold;
    return hold;
}

void Travel::Lead(GameState module) {
    _needs.LoadingScreen.ShowArt(ArtOf(module));
    _needs.GameState.Fire(module);
}

template <class Wish> void Travel::To(GameState module, const Wish& wish) {
    if (IsHeld()) return Log::Trace("The player stays instead of " + ToString(module), "Travel");
    wish();
    Lead(module);
}

void Travel::ToMap(MapEntryIntentEnum screen) {
    To(GameState::MappingView, [&] { _needs.Map.Fire(screen); });
}

void Travel::ToCity(EmpireCityEntryIntentEnum screen) {
    To(GameState::EmpireCityView, [&] { _needs.City.Fire(screen); });
}

void Travel::ToStrongholdWar(StrongholdWarEntryIntent screen) {
    To(GameState::EmpireCityView, [&] {
        _needs.War.Fire(screen);
        _needs.City.Fire(EmpireCityEntryIntentEnum::GoToStrongholdWarEvent);
    });
}

void Travel::ToDealer(CardDealerEntryIntentEnum screen) {
    To(GameState::CardDealerView, [&] { _needs.Dealer.Fire(screen); });
}

void Travel::ToBase(const Ref<BaseInfo>& base) {
    To(GameState::BaseView, [&] { _needs.Base.Fire(base); });
}

Promise<> Travel::ToOwnBase(EntryIntentEnum screen, MapEntryIntentEnum otherwise) {
    const Promise<> isLeaving;
    _search.Renew();
    _needs.OwnBase.GetBaseSummary().Then(
        &_search,
        [this, screen, isLeaving, here = Here()](const Ref<MapEntitySummary>& own) {
            if (!here.IsLeft()) ToBase(BaseInfoOf(*own, screen));
            isLeaving.Resolve();
        },
        [this, otherwise, isLeaving, here = Here()](const std::exception_ptr& error) {
            Log::Exception(error, "Travel.ToOwnBase()");
            if (!here.IsLeft()) ToMap(otherwise);
            isLeaving.Resolve();
        });
    return isLeaving;
}

} // namespace Palvo
