#pragma once

#include "stores/PaidCommand.h"
#include "stores/Store.h"
#include "stores/events/IQuestsProvider.h"

namespace Palvo {

class ICultureProvider;
class ITextProvider;
struct IApiClientPlayer;

class QuestsProviderBridge final : public IQuestsProvider, private Store {
public:
    QuestsProviderBridge(IApiClientPlayer& api, ITextProvider& textProvider,
                         ICultureProvider& cultureProvider, PromiseTimerRunner& timers,
                         LogoutSignal& logoutSignal);

    Promise<OrderedMap<QuestTypeEnum, Ref<QuestItem>>> GetQuests() override;
    Promise<Ref<QuestItem>> GetQuest(QuestTypeEnum questType) override;
    Promise<> UpdateQuest(QuestTypeEnum questType, const Ref<QuestItem>& newQuest) override;
    Promise<Ref<ClaimQuestRewardResponse>> ClaimQuestReward(QuestTypeEnum questType) override;
    Promise<std::pair<std::string, std::string>> GetTitleAndDescription(QuestTypeEnum questType,
                                                                        int32_t mileStoneAmount) override;
    void Setup(const std::vector<Ref<QuestItem>>& quests) override;
    Promise<> Setup() override;

private:
    void Announce(const Ref<QuestItem>& quest);

    IApiClientPlayer& _api;
    ITextProvider& _textProvider;
    ICultureProvider& _cultureProvider;
    OrderedMap<QuestTypeEnum, Ref<QuestItem>> _allQuests;
    PaidCommand<Ref<ClaimQuestRewardResponse>> _claims{Claims};
};

} // namespace Palvo
