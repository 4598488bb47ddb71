#pragma once

#include "core/Owner.h"
#include "core/Promise.h"
#include "core/Ref.h"
#include "core/Signal.h"

#include <cstdint>
#include <string>
#include <vector>

namespace Palvo::inline Api::inline Poco {
struct BaseInfo;
struct Resource;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

class ErrorNotices;
class IArmyProvider;
class IDialogService;
class IGreatHallProvider;
class IPlayerInventory;
class ITextProvider;
struct IApiClientPlayer;

// Looks for somebody to attack, for gold. Whoever asks names an owner for their visit: once that has ended,
// the player hears of nothing any more.
class OpponentSearch final : private Owner {
public:
    struct Needs {
        IArmyProvider& Army;
        IPlayerInventory& Inventory;
        IGreatHallProvider& GreatHall;
        IApiClientPlayer& Api;
        ITextProvider& Texts;
        IDialogService& Dialogs;
        ErrorNotices& Notices;
    };
    explicit OpponentSearch(const Needs& needs);

    int32_t GoldCost() const { return _goldCost; }
    bool IsAffordable() const { return _gold >= _goldCost; }
    Event<> OnGoldCostChanged; // or whether the player can pay it

    // Whether the player has troops and the gold. If not, they are told what is missing.
    Promise<bool> CanSearch(Owner* visit);
    // Rejected when there is nobody; the player is told so.
    Promise<Ref<BaseInfo>> FindOpponent(Owner* visit);

private:
    void SetCost(const std::vector<Resource>& cost);
    void SetGold(const std::vector<Resource>& owned);
    void TellOfMissingGold(Owner* visit);
    void TellOfNobody(Owner* visit);

    const Needs _needs;
    int32_t _goldCost = 0;
    int32_t _gold = INT32_MAX; // until the player's is known
};

} // namespace Palvo
