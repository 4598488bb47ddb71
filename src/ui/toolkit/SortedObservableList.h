#pragma once

#include "core/Signal.h"

#include <algorithm>
#include <functional>
#include <utility>
#include <vector>

namespace Palvo {

// A list that keeps its order, and tells of each change when it has been made. Equal items may be present;
// a new one stands behind an equal last item and before other equal ones. `Rows().Set(list.Items())` shows
// it.
template <class T> class SortedObservableList {
public:
    enum class Change { Added, Removed, Reset };
    using Comparer = std::function<int(const T& a, const T& b)>; // below 0 if a comes first
    using Iterator = typename std::vector<T>::const_iterator;

    explicit SortedObservableList(Comparer comparer) : _comparer(std::move(comparer)) {}
    SortedObservableList(const std::vector<T>& items, Comparer comparer)
        : SortedObservableList(std::move(comparer)) {
        AddRange(items);
    }

    // The items that came or went, and the place of the first.
    Event<Change, const std::vector<T>&, size_t> CollectionChanged;

    size_t AddAndGetIndex(const T& item) {
        const auto comesBefore = [this](const T& a, const T& b) { return _comparer(a, b) < 0; };
        const bool isLast = _items.empty() || _comparer(_items.back(), item) <= 0;
        const auto place =
            isLast ? _items.end() : std::lower_bound(_items.begin(), _items.end(), item, comesBefore);
        const size_t index = size_t(place - _items.begin());
        _items.insert(place, item);
        CollectionChanged.Raise(Change::Added, {item}, index);
        return index;
    }
    void Add(const T& item) { AddAndGetIndex(item); }
    void AddRange(const std::vector<T>& items) {
        for (const T& item : items) Add(item);
    }
    bool Remove(const T& item) {
        const auto found = std::find(_items.begin(), _items.end(), item);
        if (found == _items.end()) return false;
        RemoveAt(size_t(found - _items.begin()));
        return true;
    }
    void RemoveAt(size_t index) {
        const T item = _items.at(index);
        _items.erase(_items.begin() + ptrdiff_t(index));
        CollectionChanged.Raise(Change::Removed, {item}, index);
    }
    void Clear() { CollectionChanged.Raise(Change::Reset, std::exchange(_items, {}), 0); }
    // After items themselves have changed.
    void Sort() {
        std::stable_sort(_items.begin(), _items.end(),
                         [this](const T& a, const T& b) { return _comparer(a, b) < 0; });
    }

    const std::vector<T>& Items() const { return _items; }
    size_t Count() const { return _items.size(); }
    const T& operator[](size_t index) const { return _items.at(index); }
    Iterator begin() const { return _items.begin(); }
    Iterator end() const { return _items.end(); }

private:
    const Comparer _comparer;
    std::vector<T> _items;
};

} // namespace Palvo
