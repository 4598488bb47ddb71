#pragma once

#include <QAbstractListModel>
#include <QList>

namespace Palvo {

class ViewModel;

// Rows for a list or a grid in a view. It takes whole lists and reports only what differs, so that the view
// keeps its place and the rows that stay. A delegate declares `required property var vm`, as every view does;
// one written inside another view declares `row` instead.
class ViewModelList final : public QAbstractListModel {
    Q_OBJECT
    Q_PROPERTY(int count READ Count NOTIFY countChanged)
public:
    using QAbstractListModel::QAbstractListModel;

    void Set(const QList<ViewModel*>& rows); // each view model at most once
    const QList<ViewModel*>& Rows() const { return _rows; }
    int Count() const { return int(_rows.size()); }
    Q_SIGNAL void countChanged();

    int rowCount(const QModelIndex& parent = {}) const override;
    QVariant data(const QModelIndex& index, int role) const override;
    QHash<int, QByteArray> roleNames() const override;

private:
    void RemoveAt(int index);
    void InsertAt(int index, ViewModel* row);

    QList<ViewModel*> _rows;
};

} // namespace Palvo
