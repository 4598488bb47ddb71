#include "screens/Travel.h"

#include "core/Log.h"
#include "foundation/contracts/GameState.h"
#include "screens/army/ArmySignals.h"
#include "stores/base/BaseInfoOf.h"
#include "stores/base/BaseSignals.h"
#include "stores/base/IPlayerBaseInfoProvider.h"
#include "ui/contracts/ILoadingScreenArt.h"

namespace Palvo {

using Art = LoadingScreenArtType;

Travel::Travel(const Needs& needs) : _needs(needs) {
    needs.GameState.Subscribe(this, [this](GameState) { _search.Renew(); });
}

PlayerPlace Travel::Here() const { return _needs.GameState.Here(); }

void Travel::ToMap(MapEntryIntentEnum screen) {
    _needs.Map.Fire(screen);
    To(GameState::MappingView, Art::MapView);
}

void Travel::ToCity(EmpireCityEntryIntentEnum screen) {
    _needs.City.Fire(screen);
    To(GameState::EmpireCityView, Art::EmpireCity);
}

void Travel::ToStrongholdWar(StrongholdWarEntryIntent screen) {
    _needs.War.Fire(screen);
    ToCity(EmpireCityEntryIntentEnum::GoToStrongholdWarEvent);
}

void Travel::ToDealer(CardDealerEntryIntentEnum screen) {
    _needs.Dealer.Fire(screen);
    To(GameState::CardDealerView, Art::CardDealer);
}

void Travel::ToBase(const Ref<BaseInfo>& base) {
    _needs.Base.Fire(base);
    To(GameState::BaseView, Art::BaseView);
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

void Travel::To(GameState module, LoadingScreenArtType art) {
    _needs.LoadingScreen.ShowArt(art);
    _needs.GameState.Fire(module);
}

} // namespace Palvo
