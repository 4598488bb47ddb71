#pragma once

#include "core/DateTime.h"
#include "core/Lifecycle.h"
#include "engine/views/ViewModelList.h"
#include "screens/army/IBarracksHandler.h"
#include "screens/army/NowRecruitingListEntryViewModel.h"

namespace Palvo {

class EventSoundHandler;
class Navigator;

// The troops in training: those of the kind that is trained now, and those that wait behind them. Neighbours
// of one kind share an entry.
class BarracksRecruitingQueueViewModel final : public ViewModel,
                                               public IBarracksRecruitingQueue,
                                               public ITickable {
    Q_OBJECT
    QUIET_PROPERTY(Palvo::NowRecruitingListEntryViewModel*, CurrentlyRecruiting, nullptr) // or none
    ROWS(NowRecruitingListEntries)
    QUIET_PROPERTY(QString, TotalWaitTimeText, "Calculating...")
    QUIET_PROPERTY(int, TroopCount, 0)
    QUIET_PROPERTY(bool, IsKnown, false) // else somebody may be in training
public:
    using Entry = NowRecruitingListEntryViewModel;

    BarracksRecruitingQueueViewModel(Factory<Entry, TroopTypeEnum> entryFactory, Navigator& navigator,
                                     EventSoundHandler& sounds);

    ViewModel& RecruitingQueue() override { return *this; }
    bool IsAnyTraining() const override { return GetTroopCount() > 0; }
    void AddBarrackUnit(const Ref<BarrackUnit>& unit);
    // Shows the queue as it is. Entries that are the same stay.
    void SetUnits(const Entry::Units& units);
    // The server will tell anew when those behind a unit are ready.
    void ForgetTimesAfter(DateTime availableAfter);
    void SetupLastWaitTime();
    DateTime LastWaitTime() const { return _lastWaitTime; } // the greatest date while it is not known
    void Tick() override;

private:
    void Show();

    const Factory<Entry, TroopTypeEnum> _entryFactory;
    Navigator& _navigator;
    EventSoundHandler& _sounds;
    std::vector<Owned<Entry>> _entries; // the first is trained now
    DateTime _lastWaitTime = DateTime::MaxValue();
};

} // namespace Palvo
