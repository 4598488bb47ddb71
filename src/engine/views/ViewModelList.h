#pragma once

#include <QAbstractListModel>
#include <QList>
#include <QSet>

// Declares rows that a view model keeps for a list in its view: `ROWS(Friends)`, then `Friends().Set(...)`.
#define ROWS(Name)                                                                                           \
    Q_PROPERTY(Palvo::ViewModelList* Name READ Get##Name CONSTANT)                                           \
public:                                                                                                      \
    Palvo::ViewModelList* Get##Name() const { return _rows##Name; }                                          \
    Palvo::ViewModelList& Name() const { return *_rows##Name; }                                              \
                                                                                                             \
private:                                                                                                     \
    Palvo::ViewModelList* const _rows##Name = new Palvo::ViewModelList(this);

namespace Palvo {

class ViewModel;

// Rows for a list or a grid in a view. It takes whole lists and reports only what differs, so that the view
// keeps its place and the rows that stay.
//
//     ListView {
//         model: vm.Friends
//         delegate: FriendView { width: ListView.view.width }
//     }
//
// A delegate written on the spot declares `required property var row`. Rows of several classes are shown by
// `Views { required property var row; viewModels: [row] }`.
class ViewModelList final : public QAbstractListModel {
    Q_OBJECT
    Q_PROPERTY(int count READ Count NOTIFY countChanged)
public:
    using QAbstractListModel::QAbstractListModel;

    void Set(const QList<ViewModel*>& rows); // each view model at most once
    const QList<ViewModel*>& Rows() const { return _rows; }
    int Count() const { return int(_rows.size()); }
    Q_SIGNAL void countChanged();
    Q_SIGNAL void changing(); // before and after rows are set: a view that scrolls keeps its place
    Q_SIGNAL void changed();
    Q_INVOKABLE QObject* at(int index) const;
    Q_INVOKABLE int indexOf(QObject* row) const;

    int rowCount(const QModelIndex& parent = {}) const override;
    QVariant data(const QModelIndex& index, int role) const override;
    QHash<int, QByteArray> roleNames() const override;

private:
    void RemoveAllBut(const QSet<ViewModel*>& kept);
    void Remove(int first, int last);
    void Insert(int index, const QList<ViewModel*>& rows);

    QList<ViewModel*> _rows;
};

} // namespace Palvo
