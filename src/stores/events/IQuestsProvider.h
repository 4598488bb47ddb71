#pragma once

#include "core/OrderedMap.h"
#include "core/Promise.h"
#include "core/Ref.h"
#include "core/Signal.h"
#include "stores/UnderWay.h"

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

namespace Palvo::inline Communication::inline Protobuf {
enum class QuestTypeEnum : int32_t;
} // namespace Palvo::inline Communication::inline Protobuf

namespace Palvo::inline Api::inline Poco {
struct ClaimQuestRewardResponse;
struct QuestItem;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

// The player's quests, each at its current tier.
class IQuestsProvider {
public:
    virtual ~IQuestsProvider() = default;
    Event<QuestTypeEnum, const Ref<QuestItem>&> OnQuestUpdated;
    UnderWay Claims; // by the names of the quests' kinds

    virtual Promise<OrderedMap<QuestTypeEnum, Ref<QuestItem>>> GetQuests() = 0;
    virtual Promise<Ref<QuestItem>> GetQuest(QuestTypeEnum questType) = 0;
    virtual Promise<> UpdateQuest(QuestTypeEnum questType, const Ref<QuestItem>& newQuest) = 0;
    virtual Promise<Ref<ClaimQuestRewardResponse>> ClaimQuestReward(QuestTypeEnum questType) = 0;
    virtual Promise<std::pair<std::string, std::string>> GetTitleAndDescription(QuestTypeEnum questType,
                                                                                int32_t mileStoneAmount) = 0;
    virtual void Setup(const std::vector<Ref<QuestItem>>& quests) = 0;
    virtual Promise<> Setup() = 0; // asks the server
};

} // namespace Palvo
