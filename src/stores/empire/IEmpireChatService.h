#pragma once

#include "core/Promise.h"
#include "core/Ref.h"

#include <cstdint>
#include <string>
#include <vector>

namespace Palvo::inline Api::inline Poco {
struct ChatMessageItem;
struct ChatMessagesRetrieve;
struct EmpireSummoningLedgerRetrieve;
struct PlayerEmpireInfo;
struct ScoutMessagesRetrieve;
struct TopChatMessagesRetrieve;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

// The messages of the player's empire: the chat, the scouts' chat and the ledger of the summoning tree. Each
// stream counts its messages; a range of numbers includes both ends.
class IEmpireChatService {
public:
    virtual ~IEmpireChatService() = default;
    virtual Promise<> Setup() = 0; // asks the server
    virtual Promise<> Setup(const PlayerEmpireInfo& playerEmpireInfo) = 0;
    virtual Promise<std::vector<int32_t>> GetMessageIds() = 0;
    virtual Promise<std::vector<int32_t>> GetScoutMessageIds() = 0;
    virtual Promise<std::vector<int32_t>> GetSummoningTreeLedgerMessageIds() = 0;
    virtual Promise<Ref<ChatMessagesRetrieve>> GetMessages(int32_t startId, int32_t endId) = 0;
    virtual Promise<Ref<TopChatMessagesRetrieve>> GetTopMessages(bool includeMessages) = 0;
    virtual Promise<Ref<ChatMessageItem>> AddNewMessage(const std::string& message) = 0;
    virtual Promise<Ref<ScoutMessagesRetrieve>> GetScoutMessages(int32_t startId, int32_t endId) = 0;
    virtual Promise<Ref<EmpireSummoningLedgerRetrieve>> GetSummoningTreeMessages(int32_t startId,
                                                                                 int32_t endId) = 0;
};

} // namespace Palvo
