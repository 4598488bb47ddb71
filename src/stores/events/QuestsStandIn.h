#pragma once

#include "api/contracts/IApiClientPlayer.h"
#include "api/records/events/Achievements.h"
#include "stores/StandIn.h"
#include "stores/events/IQuestsProvider.h"

namespace Palvo {

class QuestsStandIn final : public IQuestsProvider, private Store {
public:
    QuestsStandIn(IApiClientPlayer& api, PromiseTimerRunner& timers) : Store(timers), _api(api) {}

    Promise<OrderedMap<QuestTypeEnum, Ref<QuestItem>>> GetQuests() override {
        return WhenSetup([this] { return _quests; });
    }
    Promise<Ref<QuestItem>> GetQuest(QuestTypeEnum questType) override {
        return WhenSetup([this, questType] { return _quests.At(questType); });
    }
    Promise<> UpdateQuest(QuestTypeEnum questType, const Ref<QuestItem>& newQuest) override {
        return WhenSetup([this, questType, newQuest] {
            _quests.Set(questType, newQuest);
            OnQuestUpdated.Raise(questType, newQuest);
        });
    }
    Promise<Ref<ClaimQuestRewardResponse>> ClaimQuestReward(QuestTypeEnum) override { return NotAvailable(); }
    Promise<std::pair<std::string, std::string>> GetTitleAndDescription(QuestTypeEnum, int32_t) override {
        return NotAvailable();
    }
    void Setup(const std::vector<Ref<QuestItem>>& quests) override {
        _quests.Clear();
        for (const Ref<QuestItem>& quest : quests) _quests.Set(quest->QuestType, quest);
        FinishSetup();
    }
    Promise<> Setup() override {
        return Reload([this] { return _api.Quests.Get(); },
                      [this](const Ref<QuestsRetrieve>& answer) { Setup(answer->Quests); });
    }

private:
    IApiClientPlayer& _api;
    OrderedMap<QuestTypeEnum, Ref<QuestItem>> _quests;
};

} // namespace Palvo
