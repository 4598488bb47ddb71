#include "protocol/Schema.h"
#include "protocol/Serializer.h"

#include <algorithm>

namespace Palvo::inline Communication::inline Protobuf {

extern const std::span<const MessageSchema*const> SharedMessages, PlayerMessages, BaseMessages, MapMessages,
    ArmyMessages, InventoryMessages, ShopMessages, EmpireMessages, InboxMessages;

std::span<const MessageSchema* const> Serializer::KnownTypes() {
    static const std::vector<const MessageSchema*> all = [] {
        std::vector<const MessageSchema*> messages;
        for (const auto& family : {SharedMessages, PlayerMessages, BaseMessages, MapMessages, ArmyMessages,
                                   InventoryMessages, ShopMessages, EmpireMessages, InboxMessages})
            messages.insert(messages.end(), family.begin(), family.end());
        std::sort(messages.begin(), messages.end(), [](auto* a, auto* b) { return a->Key < b->Key; });
        return messages;
    }();
    return all;
}

const MessageSchema* Serializer::Find(std::string_view name) {
    for (const MessageSchema* message : KnownTypes())
        if (message->Name == name) return message;
    return nullptr;
}

} // namespace Palvo::inline Communication::inline Protobuf
