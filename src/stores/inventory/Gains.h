#pragma once

#include "core/Promise.h"
#include "core/Ref.h"
#include "protocol/enumerations/Items.h"
#include "stores/PaidCommand.h"

#include <functional>

namespace Palvo::inline Api::inline Poco {
struct AppliedInventoryItem;
struct ApplyInventoryItemArgs;
struct GeneratedLootCrateItem;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

class IPlayerInventory;

// What the player has more of than before, by the server's word.
using AskForGains = std::function<Promise<Ref<GeneratedLootCrateItem>>()>;

// Notes what the player owns, so that what a crate or a prize held is known even if its answer gets lost.
Promise<AskForGains> NoteBelongings(Owner* owner, IPlayerInventory& inventory);

uint32_t CountOf(const GeneratedLootCrateItem& gains, ItemTypeEnum item);

// Uses up one of an item. That there is one less tells that it has served if its answer is lost; then the
// result tells nothing more.
Promise<Ref<AppliedInventoryItem>> UseUp(Owner* owner, IPlayerInventory& inventory,
                                         PaidCommand<Ref<AppliedInventoryItem>>& commands,
                                         const ApplyInventoryItemArgs& args);

// A command that gives the player something, which is what tells of it when its answer is lost: the last
// function gets the gains, and returns what PaidCommand wants to find.
template <class T, class Send, class Judge>
Promise<T> RunForGains(Owner* owner, IPlayerInventory& inventory, PaidCommand<T>& commands,
                       const std::string& what, Send send, Judge judge) {
    return NoteBelongings(owner, inventory).Then(owner, [=, &commands](const AskForGains& askForGains) {
        return commands.Run(owner, what, send, [=] {
            return askForGains().Then(
                owner, [judge](const Ref<GeneratedLootCrateItem>& gains) { return judge(*gains); });
        });
    });
}

} // namespace Palvo
