#include "screens/events/QuestListEntryViewModel.h"

#include "api/records/events/Achievements.h"
#include "core/Log.h"
#include "stores/PaidCommand.h"
#include "stores/events/IQuestsProvider.h"
#include "ui/ErrorNotices.h"

#include <algorithm>

namespace Palvo {

QuestListEntryViewModel::QuestListEntryViewModel(const Ref<QuestItem>& quest, IQuestsProvider& quests,
                                                 ErrorNotices& notices)
    : _quests(quests), _notices(notices) {
    Setup(quest);
    quests.Claims.Show(this, [this](bool) { SetIsClaiming(_quests.Claims.Has(ToString(_type))); });
}

void QuestListEntryViewModel::SetRequiredPoints(int const& value) {
    if (_valueRequiredPoints == value) return;
    _valueRequiredPoints = value;
    for (const char* changed : {"RequiredPoints", "ProgressText", "PercentageComplete"})
        OnPropertyChanged(changed);
}

void QuestListEntryViewModel::SetCurrentPoints(int const& value) {
    const int points = std::min(value, GetRequiredPoints());
    if (_valueCurrentPoints == points) return;
    _valueCurrentPoints = points;
    for (const char* changed : {"CurrentPoints", "ProgressText", "PercentageComplete"})
        OnPropertyChanged(changed);
}

QString QuestListEntryViewModel::GetProgressText() const {
    return QString("%1/%2").arg(GetCurrentPoints()).arg(GetRequiredPoints());
}

double QuestListEntryViewModel::GetPercentageComplete() const {
    return GetRequiredPoints() > 0 ? double(GetCurrentPoints()) / GetRequiredPoints() : 1;
}

void QuestListEntryViewModel::Setup(const Ref<QuestItem>& quest) {
    _type = quest->QuestType;
    _quests.GetTitleAndDescription(quest->QuestType, quest->RequiredValue)
        .Then(this, [this](const std::pair<std::string, std::string>& texts) {
            SetQuestTitle(QString::fromStdString(texts.first));
            SetQuestDescription(QString::fromStdString(texts.second));
        });
    SetRequiredPoints(quest->RequiredValue);
    SetCurrentPoints(quest->TierValue);
    SetPrizeCount(quest->PrizeCount());
    SetPrizeType(int(quest->PrizeType()));
    SetIsRewardClaimable(quest->IsRewardClaimable);
    SetIsMaxedOut(quest->IsQuestMaxedOut);
}

// The answer's news bring the next tier: whoever lists the quests calls Setup.
void QuestListEntryViewModel::OnClaimPrizeButtonPressed() {
    if (!GetIsRewardClaimable()) return;
    _quests.ClaimQuestReward(_type).Catch(this, [this](const std::exception_ptr& error) {
        Log::Exception(error,
                       "QuestListEntryViewModel.OnClaimPrizeButtonPressed failed to claim quest reward!");
        _notices.ShowReason(error);
    });
}

} // namespace Palvo

#include "moc_QuestListEntryViewModel.cpp"
