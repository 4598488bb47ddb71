#pragma once

#include "core/Owner.h"
#include "core/Promise.h"
#include "core/Ref.h"
#include "core/StateSignal.h"

#include <memory>

namespace Palvo::inline Api::inline Poco {
struct BaseInfo;
enum class EntryIntentEnum : int32_t;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

class GameStateSignal;
class ILoadingScreenArt;
class IPlayerBaseInfoProvider;
enum class CardDealerEntryIntentEnum : int32_t;
enum class EmpireCityEntryIntentEnum : int32_t;
enum class GameState : int32_t;
enum class MapEntryIntentEnum : int32_t;
enum class StrongholdWarEntryIntent : int32_t;
struct BaseInfoSignal;
struct CardDealerEntryIntentSignal;
struct EmpireCityEntryIntentSignal;
struct MapEntryIntentSignal;
struct StrongholdWarEntryIntentSignal;

// The way from one module into another, and to a screen there:
//
//     _travel.ToMap(MapEntryIntentEnum::GoToInbox);
//
// A module that is on already opens the screen at once. Each module has a table of what an intent opens.
class Travel final : private Owner {
public:
    struct Needs {
        GameStateSignal& GameState;
        ILoadingScreenArt& LoadingScreen;
        MapEntryIntentSignal& Map;
        EmpireCityEntryIntentSignal& City;
        StrongholdWarEntryIntentSignal& War;
        CardDealerEntryIntentSignal& Dealer;
        BaseInfoSignal& Base;
        IPlayerBaseInfoProvider& OwnBase;
    };
    explicit Travel(const Needs& needs);

    void ToMap(MapEntryIntentEnum screen = {});
    void ToCity(EmpireCityEntryIntentEnum screen = {});
    void ToStrongholdWar(StrongholdWarEntryIntent screen); // in the city
    void ToDealer(CardDealerEntryIntentEnum screen = {});
    void ToBase(const Ref<BaseInfo>& base);
    // Resolved once the player is on the way, or has gone on. Whoever has no base gets onto the map.
    Promise<> ToOwnBase(EntryIntentEnum screen = {}, MapEntryIntentEnum otherwise = {});
    void Lead(GameState module); // by a tutorial: whatever was asked for, and whoever holds them

    PlayerPlace Here() const; // for whoever leads the player on after a wait
    // Until whoever gets this lets go of it, nobody leads the player anywhere: a fight ends by itself alone.
    std::shared_ptr<const void> Hold();
    bool IsHeld() const { return !_hold.expired(); }

private:
    template <class Wish> void To(GameState module, const Wish& wish);

    const Needs _needs;
    std::weak_ptr<const void> _hold;
    Scope _search; // for the player's base, until they go elsewhere
};

} // namespace Palvo
