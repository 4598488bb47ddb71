#include "screens/army/BarracksRecruitingQueueViewModel.h"

#include "api/records/army/Army.h"
#include "core/Log.h"
#include "foundation/PalvoTime.h"
#include "foundation/TimeExtensions.h"
#include "screens/Navigator.h"
#include "ui/toolkit/EventSoundHandler.h"

#include <algorithm>

namespace Palvo {

BarracksRecruitingQueueViewModel::BarracksRecruitingQueueViewModel(Factory<Entry, TroopTypeEnum> entryFactory,
                                                                   Navigator& navigator,
                                                                   EventSoundHandler& sounds)
    : _entryFactory(std::move(entryFactory)), _navigator(navigator), _sounds(sounds) {}

void BarracksRecruitingQueueViewModel::AddBarrackUnit(const Ref<BarrackUnit>& unit) {
    if (_entries.empty() || _entries.back()->GetMercenaryType() != int(unit->UnitType))
        _entries.push_back(_entryFactory.Create(unit->UnitType));
    _entries.back()->AddUnit(unit);
    Show();
}

void BarracksRecruitingQueueViewModel::SetUnits(const Entry::Units& units) {
    SetIsKnown(true);
    size_t place = 0;
    for (auto first = units.begin(); first != units.end(); ++place) {
        const TroopTypeEnum type = (*first)->UnitType;
        const auto end =
            std::find_if(first, units.end(), [type](const auto& unit) { return unit->UnitType != type; });
        const auto here = _entries.begin() + ptrdiff_t(place);
        const auto same = std::find_if(here, _entries.end(), [type](const auto& entry) {
            return entry->GetMercenaryType() == int(type);
        });
        if (same == _entries.end())
            _entries.insert(here, _entryFactory.Create(type));
        else
            _entries.erase(here, same);
        _entries[place]->SetUnits({first, end});
        first = end;
    }
    _entries.resize(place);
    Show();
    SetupLastWaitTime();
}

void BarracksRecruitingQueueViewModel::ForgetTimesAfter(DateTime availableAfter) {
    for (const Owned<Entry>& entry : _entries) {
        Entry::Units units = entry->BarrackUnits();
        for (Ref<BarrackUnit>& unit : units) {
            if (unit->AvailableAfter <= availableAfter) continue;
            unit = std::make_shared<BarrackUnit>(*unit); // the store keeps its own
            unit->CreatedAt = DateTime::MinValue();
            unit->AvailableAfter = DateTime::MaxValue();
        }
        entry->SetUnits(std::move(units));
    }
    Show();
}

void BarracksRecruitingQueueViewModel::SetupLastWaitTime() {
    _lastWaitTime = _entries.empty() ? PalvoTime::UtcNow() : _entries.back()->GetLastAvailableAtTime();
}

void BarracksRecruitingQueueViewModel::Show() {
    std::erase_if(_entries, [](const Owned<Entry>& entry) { return entry->BarrackUnits().empty(); });
    QList<ViewModel*> waiting;
    int count = 0;
    for (const Owned<Entry>& entry : _entries) {
        if (entry != _entries.front()) waiting.append(entry.get());
        count += entry->GetSoldierAmount();
    }
    SetCurrentlyRecruiting(_entries.empty() ? nullptr : _entries.front().get());
    NowRecruitingListEntries().Set(waiting);
    SetTroopCount(count);
}

void BarracksRecruitingQueueViewModel::Tick() {
    bool isAnyReady = false;
    while (!_entries.empty()) {
        isAnyReady |= _entries.front()->Advance();
        if (!_entries.front()->BarrackUnits().empty()) break;
        Show();
    }
    if (isAnyReady) {
        Show();
        if (_navigator.IsOn("Barracks") || _navigator.IsOn("ApplySpeedUpTimer"))
            _sounds.PlayEffect("SoundsEffects.TrainingCompleteSound", 0, 0)
                .Catch(this, [](const std::exception& error) { Log::Exception(error, "TrainingComplete"); });
    }
    if (_lastWaitTime != DateTime::MaxValue())
        SetTotalWaitTimeText(QString::fromStdString(DateTimeExtensions::ToCountdownText(_lastWaitTime)));
}

} // namespace Palvo

#include "moc_BarracksRecruitingQueueViewModel.cpp"
