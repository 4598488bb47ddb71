#pragma once

#include "core/Owned.h"
#include "engine/views/ViewModelList.h"

#include <algorithm>
#include <utility>
#include <vector>

// Declares rows that a view model makes for a list in its view, and that go when others take their place:
// `OWNED_ROWS(FriendViewModel, Friends)`, then `Friends().Set(std::move(rows))`.
#define OWNED_ROWS(Type, Name)                                                                               \
    Q_PROPERTY(Palvo::ViewModelList* Name READ Get##Name CONSTANT)                                           \
public:                                                                                                      \
    Palvo::ViewModelList* Get##Name() const { return &_rows##Name.Shown(); }                                 \
    Palvo::OwnedRows<Type>& Name() { return _rows##Name; }                                                   \
                                                                                                             \
private:                                                                                                     \
    Palvo::OwnedRows<Type> _rows##Name{this};

namespace Palvo {

template <class T> class OwnedRows {
public:
    using List = std::vector<Owned<T>>;

    explicit OwnedRows(QObject* owner) : _shown(*new ViewModelList(owner)) {}

    void Set(List rows) {
        Show(rows.begin(), rows.end());
        _rows = std::move(rows);
    }
    void Clear() { Set({}); }
    // Hands them over. They are shown until others are set or added.
    List Take() { return std::exchange(_rows, {}); }
    void Append(List rows) {
        for (Owned<T>& row : rows) _rows.push_back(std::move(row));
        Show(_rows.begin(), _rows.end());
    }
    // Keeps the first rows, and makes those that are missing.
    template <class F> void Resize(size_t count, F make) {
        Show(_rows.begin(), _rows.begin() + ptrdiff_t(std::min(count, _rows.size())));
        while (_rows.size() > count) _rows.pop_back();
        while (_rows.size() < count) _rows.push_back(make());
        Show(_rows.begin(), _rows.end());
    }
    // Before the first row that is to stand below it, or at the end.
    template <class F> void Insert(Owned<T> row, F isBelow) {
        const auto place =
            std::find_if(_rows.begin(), _rows.end(), [&](const Owned<T>& other) { return isBelow(*other); });
        _rows.insert(place, std::move(row));
        Show(_rows.begin(), _rows.end());
    }
    template <class F> void Sort(F comesBefore) {
        std::stable_sort(_rows.begin(), _rows.end(),
                         [&](const Owned<T>& a, const Owned<T>& b) { return comesBefore(*a, *b); });
        Show(_rows.begin(), _rows.end());
    }
    template <class F> void RemoveIf(F isUnwanted) {
        const auto kept = std::stable_partition(_rows.begin(), _rows.end(),
                                                [&](const Owned<T>& row) { return !isUnwanted(*row); });
        Show(_rows.begin(), kept);
        _rows.erase(kept, _rows.end());
    }

    size_t Count() const { return _rows.size(); }
    T& operator[](size_t index) const { return *_rows.at(index); }
    typename List::const_iterator begin() const { return _rows.begin(); }
    typename List::const_iterator end() const { return _rows.end(); }
    ViewModelList& Shown() const { return _shown; }

private:
    void Show(typename List::const_iterator first, typename List::const_iterator end) {
        QList<ViewModel*> shown;
        for (; first != end; ++first) shown.append(first->get());
        _shown.Set(shown);
    }

    ViewModelList& _shown;
    List _rows;
};

} // namespace Palvo
