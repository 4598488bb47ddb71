#pragma once

#include "core/Ref.h"
#include "engine/views/ViewModel.h"

namespace Palvo::inline Communication::inline Protobuf {
enum class QuestTypeEnum : int32_t;
}

namespace Palvo::inline Api::inline Poco {
struct QuestItem;
}

namespace Palvo {

class ErrorNotices;
class IQuestsProvider;

// A quest at its present tier, and its prize.
class QuestListEntryViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(QString, QuestTitle)
    QUIET_PROPERTY(QString, QuestDescription)
    OWN_PROPERTY(int, RequiredPoints, 0)
    OWN_PROPERTY(int, CurrentPoints, 0) // at most those
    COMPUTED(QString, ProgressText)
    COMPUTED(double, PercentageComplete) // from 0 to 1
    QUIET_PROPERTY(int, PrizeCount, 0)
    QUIET_PROPERTY(int, PrizeType, 0) // ItemTypeEnum
    QUIET_PROPERTY(bool, IsRewardClaimable, false)
    QUIET_PROPERTY(bool, IsClaiming, false) // the server has yet to answer
    QUIET_PROPERTY(bool, IsMaxedOut, false)
public:
    QuestListEntryViewModel(const Ref<QuestItem>& quest, IQuestsProvider& quests, ErrorNotices& notices);

    QuestTypeEnum QuestType() const { return _type; }
    void Setup(const Ref<QuestItem>& quest); // again when it has changed
    Q_INVOKABLE void OnClaimPrizeButtonPressed();

private:
    IQuestsProvider& _quests;
    ErrorNotices& _notices;
    QuestTypeEnum _type{};
};

} // namespace Palvo
