#pragma once

#include <QBasicTimer>
#include <QElapsedTimer>
#include <QHash>
#include <QList>
#include <QQuickItem>
#include <QUrl>
#include <QVariantList>

#include <chrono>
#include <map>
#include <memory>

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
    // ... and what still stands there until its successor is whole.
    QList<ViewModel*> InSight() const { return _leaving + _shown; }
    // The view of a view model that was shown here; none if it never was.
    QQuickItem* ViewOf(const ViewModel& viewModel) const { return _views.value(&viewModel); }

    // From now on, a view that nobody has seen for a while goes, and is made anew when it is shown. The last
    // few stay. One with a list that was scrolled waits five times as long, one with a text half typed for
    // its player.
    void LetGoOfUnseen(std::chrono::milliseconds unseen = std::chrono::minutes(1), int kept = 4);

    // From now on, a view that takes long is made in several frames, and shown once it is whole and has its
    // pictures. Until then, all others stay as they are: what is shown together comes in one picture.
    void MakeInSeveralFrames();
    // ... or now, because the player goes on.
    void FinishMaking();

    Q_SIGNAL void viewModelsChanged();

    // The file with the view for a class: TownHallView.qml for TownHallViewModel, or that of a base class.
    static QUrl FileFor(const QMetaObject& viewModelClass);

protected:
    void geometryChange(const QRectF& newGeometry, const QRectF& oldGeometry) override;
    void timerEvent(QTimerEvent*) override;

private:
    QVariantList ShownAsVariants() const;
    void ShowVariants(const QVariantList& viewModels);
    class Making;
    void MakeView(ViewModel& viewModel);
    void PutOnBench(QQuickItem& view);
    void Reveal();
    void HideLeaving();
    void Forget(ViewModel& viewModel);
    void DeleteView(ViewModel& viewModel);
    void UpdateImplicitSize();

    QList<ViewModel*> _shown;
    QList<ViewModel*> _leaving; // for what is still being made
    QHash<const ViewModel*, QQuickItem*> _views;
    QQuickItem* _bench = nullptr; // where nobody sees views that are not whole yet
    std::map<const ViewModel*, std::shared_ptr<Making>> _making;
    QBasicTimer _waiting; // for those
    bool _takesSeveralFrames = false;

    struct Unseen {
        ViewModel* Model;
        QElapsedTimer Left;
    };
    QList<Unseen> _unseen; // in the order in which they left
    QBasicTimer _lettingGo;
    std::chrono::milliseconds _unseenFor{};
    int _kept = 0;
};

} // namespace Palvo
