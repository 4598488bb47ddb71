#pragma once

#include "core/DateTime.h"
#include "core/Ref.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

// The three streams of messages of an empire: chat, scout messages and the ledger of the summoning tree.
namespace Palvo::inline Api::inline Poco {

struct ChatMessageItem {
    int32_t Id = 0;
    std::string Username;
    int32_t Avatar = 0;
    std::string Message;
    DateTime SentAt;
    std::optional<DateTime> RemovedAt;
    bool IsBot = false;
};

struct ChatMessagesRetrieve {
    std::vector<Ref<ChatMessageItem>> ChatMessages;
    bool IsAllMessagesLoaded = false; // there are no older ones
};

struct ScoutMessagesRetrieve {
    std::vector<Ref<ChatMessageItem>> ChatMessages;
    bool IsAllMessagesLoaded = false;
};

struct EmpireSummoningLedgerRetrieve {
    std::vector<Ref<ChatMessageItem>> SummoningMessages;
    bool IsLedgerFullyLoaded = false;
};

// The newest messages of each stream.
struct TopChatMessagesRetrieve {
    int32_t TopMessageId = 0;
    int32_t TopScoutMessageId = 0;
    int32_t TopSummoningLedgerMessageId = 0;
    Ref<Poco::ChatMessagesRetrieve> ChatMessagesRetrieve;
    Ref<Poco::ScoutMessagesRetrieve> ScoutMessagesRetrieve;
    Ref<EmpireSummoningLedgerRetrieve> SummoningLedgerMessagesRetrieve;
};

} // namespace Palvo::inline Api::inline Poco
