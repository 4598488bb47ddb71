#pragma once

#include <cstddef>
#include <limits>
#include <memory>
#include <optional>
#include <utility>
#include <vector>

namespace Palvo::Battle {

// What is to enter the battle, each at its time. What is due in the same step enters in the order of the
// slots: an entry takes the slot that was vacated last, or a new one at the end.
//
// When a record is played, all placements of the player are known from the start and have the first slots.
// One that is made while the battle runs therefore names its index in the record, and gets that very slot.
template <class T> class PendingTable {
public:
    void Add(std::unique_ptr<T> entry, float time, std::optional<size_t> placement = {}) {
        _earliest = std::min(_earliest, time);
        SlotOfNew(placement) = {std::move(entry), time};
    }

    // Hands over all that is due.
    template <class Enter> void TakeDue(float now, Enter enter) {
        if (now < _earliest) return;
        _earliest = std::numeric_limits<float>::infinity();
        std::vector<std::unique_ptr<T>> due;
        std::vector<SlotIndex> vacated;
        for (const Row row : {Placements, Others})
            for (size_t i = 0; i < _rows[row].size(); ++i) {
                Slot& slot = _rows[row][i];
                if (!slot.Entry) continue;
                if (slot.Time <= now) {
                    due.push_back(std::move(slot.Entry));
                    vacated.push_back({row, i});
                } else {
                    _earliest = std::min(_earliest, slot.Time);
                }
            }
        for (std::unique_ptr<T>& entry : due) enter(std::move(entry));
        _vacant.insert(_vacant.end(), vacated.begin(), vacated.end());
    }

private:
    enum Row { Placements, Others };
    using SlotIndex = std::pair<Row, size_t>;
    struct Slot {
        std::unique_ptr<T> Entry;
        float Time = 0;
    };

    Slot& SlotOfNew(std::optional<size_t> placement) {
        if (placement) {
            if (_rows[Placements].size() <= *placement) _rows[Placements].resize(*placement + 1);
            return _rows[Placements][*placement];
        }
        if (_vacant.empty()) return _rows[Others].emplace_back();
        const auto [row, index] = _vacant.back();
        _vacant.pop_back();
        return _rows[row][index];
    }

    std::vector<Slot> _rows[2];
    std::vector<SlotIndex> _vacant;
    float _earliest = std::numeric_limits<float>::infinity();
};

} // namespace Palvo::Battle
