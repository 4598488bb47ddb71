#pragma once

#include "core/Owned.h"
#include "engine/views/ViewModelList.h"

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
        QList<ViewModel*> shown;
        for (const Owned<T>& row : rows) shown.append(row.get());
        _shown.Set(shown);
        _rows = std::move(rows);
    }
    void Clear() { Set({}); }

    size_t Count() const { return _rows.size(); }
    T& operator[](size_t index) const { return *_rows.at(index); }
    typename List::const_iterator begin() const { return _rows.begin(); }
    typename List::const_iterator end() const { return _rows.end(); }
    ViewModelList& Shown() const { return _shown; }

private:
    ViewModelList& _shown;
    List _rows;
};

} // namespace Palvo
