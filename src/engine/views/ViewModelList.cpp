#include "engine/views/ViewModelList.h"

#include "engine/views/ViewModel.h"

namespace Palvo {

void ViewModelList::Set(const QList<ViewModel*>& rows) {
    if (rows == _rows) return;
    Q_EMIT changing();
    const int before = Count();
    RemoveAllBut({rows.begin(), rows.end()});
    const QSet<ViewModel*> kept(_rows.begin(), _rows.end());
    for (int i = 0; i < rows.size(); ++i) {
        if (i < _rows.size() && _rows[i] == rows[i]) continue;
        if (kept.contains(rows[i])) {
            const int from = int(_rows.indexOf(rows[i], i));
            beginMoveRows({}, from, from, {}, i);
            _rows.move(from, i);
            endMoveRows();
            continue;
        }
        int end = i + 1;
        while (end < rows.size() && !kept.contains(rows[end])) ++end;
        Insert(i, rows.mid(i, end - i));
        i = end - 1;
    }
    if (Count() != before) Q_EMIT countChanged();
    Q_EMIT changed();
}

void ViewModelList::RemoveAllBut(const QSet<ViewModel*>& kept) {
    for (int last = Count() - 1; last >= 0; --last) {
        if (kept.contains(_rows[last])) continue;
        int first = last;
        while (first > 0 && !kept.contains(_rows[first - 1])) --first;
        Remove(first, last);
        last = first;
    }
}

void ViewModelList::Remove(int first, int last) {
    beginRemoveRows({}, first, last);
    for (int i = first; i <= last; ++i) _rows[i]->disconnect(this);
    _rows.remove(first, last - first + 1);
    endRemoveRows();
}

void ViewModelList::Insert(int index, const QList<ViewModel*>& rows) {
    beginInsertRows({}, index, index + int(rows.size()) - 1);
    _rows = _rows.mid(0, index) + rows + _rows.mid(index);
    endInsertRows();
    for (ViewModel* row : rows)
        connect(row, &ViewModel::closing, this, [this, row] {
            const int index = int(_rows.indexOf(row));
            Remove(index, index);
            Q_EMIT countChanged();
        });
}

QObject* ViewModelList::at(int index) const { return _rows.value(index); }

int ViewModelList::indexOf(QObject* row) const { return int(_rows.indexOf(qobject_cast<ViewModel*>(row))); }

int ViewModelList::rowCount(const QModelIndex& parent) const { return parent.isValid() ? 0 : Count(); }

QVariant ViewModelList::data(const QModelIndex& index, int) const {
    return QVariant::fromValue<QObject*>(_rows.value(index.row()));
}

QHash<int, QByteArray> ViewModelList::roleNames() const {
    return {{Qt::UserRole, "vm"}, {Qt::UserRole + 1, "row"}};
}

} // namespace Palvo

#include "moc_ViewModelList.cpp"
