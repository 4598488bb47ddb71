#pragma once

#include <QHash>
#include <QList>
#include <QQuickItem>
#include <QUrl>
#include <QVariantList>

namespace Palvo {

class ViewModel;

// An item that shows the views of some view models, one above the other, each as large as it is. Views are
// made when they are first shown, kept when they leave, and go with their view models. Inside a view,
//
//     Views { viewModels: [vm.Details] }
//
// shows a part that has a view of its own, and is by default as large as that.
class Views : public QQuickItem {
    Q_OBJECT
    Q_PROPERTY(QVariantList viewModels READ ShownAsVariants WRITE ShowVariants NOTIFY viewModelsChanged)
public:
    explicit Views(QQuickItem* parent = nullptr);
    ~Views() override;

    // In the order of drawing. One that stands there twice is drawn at its last place.
    void Show(const QList<ViewModel*>& viewModels);
    const QList<ViewModel*>& Shown() const { return _shown; }
    // The view of a view model that was shown here; none if it never was.
    QQuickItem* ViewOf(const ViewModel& viewModel) const { return _views.value(&viewModel); }

    Q_SIGNAL void viewModelsChanged();

    // The file with the view for a class: TownHallView.qml for TownHallViewModel, or that of a base class.
    static QUrl FileFor(const QMetaObject& viewModelClass);

protected:
    void geometryChange(const QRectF& newGeometry, const QRectF& oldGeometry) override;

private:
    QVariantList ShownAsVariants() const;
    void ShowVariants(const QVariantList& viewModels);
    QQuickItem* MakeView(ViewModel& viewModel);
    void Forget(ViewModel& viewModel);
    void UpdateImplicitSize();

    QList<ViewModel*> _shown;
    QHash<const ViewModel*, QQuickItem*> _views;
};

} // namespace Palvo
