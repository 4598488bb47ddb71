#include "engine/views/ViewModelList.h"

#include "engine/views/ViewModel.h"

namespace Palvo {

void ViewModelList::Set(const QList<ViewModel*>& rows) {
    const int before = Count();
    const QSet<ViewModel*> kept(rows.begin(), rows.end());
    for (int i = before - 1; i >= 0; --i)
        if (!kept.contains(_rows[i])) RemoveAt(i);
    for (int i = 0; i < rows.size(); ++i) {
        if (i < _rows.size() && _rows[i] == rows[i]) continue;
        const int from = int(_rows.indexOf(rows[i], i));
        if (from < 0) {
            InsertAt(i, rows[i]);
        } else {
            beginMoveRows({}, from, from, {}, i);
            _rows.move(from, i);
            endMoveRows();
        }
    }
    if (Count() != before) Q_EMIT countChanged();
}

void ViewModelList::RemoveAt(int index) {
    beginRemoveRows({}, index, index);
    _rows[index]->disconnect(this);
    _rows.removeAt(index);
    endRemoveRows();
}

void ViewModelList::InsertAt(int index, ViewModel* row) {
    beginInsertRows({}, index, index);
    _rows.insert(index, row);
    endInsertRows();
    connect(row, &ViewModel::closing, this, [this, row] {
        RemoveAt(int(_rows.indexOf(row)));
        Q_EMIT countChanged();
    });
}

int ViewModelList::rowCount(const QModelIndex& parent) const { return parent.isValid() ? 0 : Count(); }

QVariant ViewModelList::data(const QModelIndex& index, int) const {
    return QVariant::fromValue<QObject*>(_rows.value(index.row()));
}

QHash<int, QByteArray> ViewModelList::roleNames() const {
    return {{Qt::UserRole, "vm"}, {Qt::UserRole + 1, "row"}};
}

} // namespace Palvo

#include "moc_ViewModelList.cpp"
