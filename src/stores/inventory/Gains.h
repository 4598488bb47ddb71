#pragma once

#include "core/Promise.h"
#include "core/Ref.h"
#include "protocol/enumerations/Items.h"
#include "stores/PaidCommand.h"

#include <functional>
#include <vector>

namespace Palvo::inline Api::inline Poco {
struct GeneratedLootCrateItem;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

class IPlayerInventory;

// What the player has more of than before, by the server's word.
using AskForGains = std::function<Promise<Ref<GeneratedLootCrateItem>>()>;

// Notes what the player owns, so that what a crate or a prize held is known even if its answer gets lost.
Promise<AskForGains> NoteBelongings(Owner* owner, IPlayerInventory& inventory);

uint32_t CountOf(const GeneratedLootCrateItem& gains, ItemTypeEnum item);

// A command that gives the player something, which is what tells of it when its answer is lost: the last
// function gets the gains, and returns what PaidCommand wants to find.
template <class T, class Send, class Judge>
Promise<T> RunForGains(Owner* owner, IPlayerInventory& inventory, PaidCommand<T>& commands,
                       const std::string& what, Send send, Judge judge) {
    return commands.RunNoting(
        owner, what, [owner, &inventory] { return NoteBelongings(owner, inventory); },
        [send](const AskForGains&) { return send(); },
        [owner, judge](const AskForGains& askForGains) {
            return askForGains().Then(
                owner, [judge](const Ref<GeneratedLootCrateItem>& gains) { return judge(*gains); });
        });
}

// What the player gives for something else.
struct Bargain {
    std::vector<ItemTypeEnum> Given;
    ItemTypeEnum Got{};

    operator Promise<Bargain>() const { return Promise<Bargain>::Resolved(*this); }
};

// Notes what the player owns. Whoever asks later hears whether they have made the bargain since.
using AskWhetherMade = std::function<Promise<bool>()>;
Promise<AskWhetherMade> NoteBargain(Owner* owner, IPlayerInventory& inventory, const Bargain& bargain);

// A trade, one at a time, and its result for when the answer is lost.
template <class T, class Send>
Promise<T> RunTrade(Owner* owner, IPlayerInventory& inventory, PaidCommand<T>& commands,
                    const std::string& wish, const Promise<Bargain>& bargain, Send send,
                    const T& unanswered) {
    return commands.RunNoting(
        owner, "trade",
        [=, &inventory] {
            return bargain.Then(owner, [=, &inventory](const Bargain& known) {
                return NoteBargain(owner, inventory, known);
            });
        },
        [send](const AskWhetherMade&) { return send(); },
        [=](const AskWhetherMade& askWhetherMade) {
            return askWhetherMade().Then(
                owner, [=](bool isMade) { return isMade ? std::optional(unanswered) : std::nullopt; });
        },
        wish);
}

} // namespace Palvo
