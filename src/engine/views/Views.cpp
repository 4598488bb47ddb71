#include "engine/views/Views.h"

#include "engine/views/ViewModel.h"

#include <QFile>
#include <QMetaMethod>
#include <QMetaProperty>
#include <QQmlComponent>
#include <QQmlContext>
#include <QQmlEngine>
#include <QQmlIncubator>

#include <algorithm>

namespace Palvo {

namespace {

QUrl FileNamed(const QString& name) { return "qrc:/Game/" + name + ".qml"; }

// What the plain view shows of a view model: the names of its properties and of its operations.
QVariantMap MembersOf(const QMetaObject& type) {
    QStringList properties, operations;
    for (int i = ViewModel::staticMetaObject.propertyCount(); i < type.propertyCount(); ++i)
        properties << type.property(i).name();
    for (int i = ViewModel::staticMetaObject.methodCount(); i < type.methodCount(); ++i)
        if (const QMetaMethod method = type.method(i);
            method.methodType() != QMetaMethod::Signal && method.parameterCount() == 0)
            operations << method.name();
    return {{"properties", properties}, {"operations", operations}, {"title", type.className()}};
}

void SetShown(QQuickItem& view, bool isShown) {
    // What derives from View.qml may still play its exit.
    if (view.metaObject()->indexOfProperty("isShown") >= 0)
        view.setProperty("isShown", isShown);
    else
        view.setVisible(isShown);
}

void PutAway(QQuickItem& view) {
    view.setVisible(false);
    view.deleteLater();
}

bool IsScrolled(const QQuickItem& item) {
    const bool isUpwards = item.property("verticalLayoutDirection").toInt() != 0; // begins at its lower end
    return item.inherits("QQuickFlickable") && !item.property(isUpwards ? "atYEnd" : "atYBeginning").toBool();
}

bool IsTyped(const QQuickItem& item) {
    return item.inherits("QQuickTextInput") && !item.property("text").toString().isEmpty();
}

// A picture, or a part that is loaded beside the frames.
bool IsComing(const QQuickItem& item) {
    constexpr int Loading = 2; // of their statuses
    return (item.inherits("QQuickImageBase") || item.inherits("QQuickLoader")) && item.isVisible() &&
           item.property("status").toInt() == Loading;
}

bool HasPart(const QQuickItem& item, bool (*is)(const QQuickItem&)) {
    const QList<QQuickItem*> children = item.childItems();
    return is(item) || std::any_of(children.begin(), children.end(),
                                   [is](const QQuickItem* child) { return HasPart(*child, is); });
}

} // namespace

// The work on one view. Those that are not made in several frames are whole at once.
class Views::Making final : public QQmlIncubator {
public:
    Making(Views& views, const QVariantMap& properties)
        : QQmlIncubator(views._takesSeveralFrames ? Asynchronous : Synchronous), _views(views) {
        setInitialProperties(properties);
    }
    ~Making() override { LetGo(); }

    // The view hears of new rows until it is deleted, and then asks its incubator, which must still be there.
    static void GiveUp(const std::shared_ptr<Making>& making) {
        if (making->_view) connect(making->_view, &QObject::destroyed, making->_view, [making] {});
        making->LetGo();
    }
    // None if it has errors.
    QQuickItem* TakeView() { return isReady() ? std::exchange(_view, nullptr) : nullptr; }
    bool IsUnderWay() const {
        constexpr int LongestWait = 150; // milliseconds, for pictures
        return isLoading() || (_view && !_whole.hasExpired(LongestWait) && HasPart(*_view, IsComing));
    }

private:
    void LetGo() {
        if (QQuickItem* view = std::exchange(_view, nullptr)) {
            // It would take all taps, though nobody sees it. It leaves the window whole and in sight:
            // else its parts would hear of that one by one, while they are deleted.
            view->setParentItem(nullptr);
            view->deleteLater();
        }
        clear();
    }
    void setInitialState(QObject* made) override {
        _view = qobject_cast<QQuickItem*>(made);
        if (_view) _views.PutOnBench(*_view);
    }
    void statusChanged(Status) override {
        _whole.start();
        for (const QQmlError& error : errors()) qWarning("%s", qUtf8Printable(error.toString()));
    }

    Views& _views;
    QQuickItem* _view = nullptr;
    QElapsedTimer _whole; // for so long
};

Views::Views(QQuickItem* parent) : QQuickItem(parent) {}

Views::~Views() = default;

QUrl Views::FileFor(const QMetaObject& viewModelClass) {
    for (const QMetaObject* type = &viewModelClass; type != &ViewModel::staticMetaObject;
         type = type->superClass()) {
        QString name = QString(type->className()).section("::", -1);
        if (name.endsWith("Model")) name.chop(5);
        if (!name.endsWith("View")) name += "View";
        if (const QUrl file = FileNamed(name); QFile::exists(":" + file.path())) return file;
    }
    return FileNamed("PlainView");
}

void Views::Show(const QList<ViewModel*>& viewModels) {
    const QList<ViewModel*> before = std::exchange(_shown, viewModels);
    for (ViewModel* left : before) {
        if (_shown.contains(left)) continue;
        if (_views.contains(left))
            _leaving.append(left);
        else
            DeleteView(*left); // it was not even whole
    }
    _leaving.removeIf([this](ViewModel* one) { return _shown.contains(one); });
    _unseen.removeIf([this](const Unseen& one) { return _shown.contains(one.Model); });
    for (ViewModel* shown : viewModels)
        if (!_views.contains(shown) && !_making.contains(shown)) MakeView(*shown);
    if (_making.empty() || !_takesSeveralFrames)
        Reveal();
    else
        _waiting.start(4, Qt::PreciseTimer, this);
    if (_shown != before) Q_EMIT viewModelsChanged();
}

void Views::Reveal() {
    _waiting.stop();
    if (_bench) _bench->setVisible(false); // so that all on it becomes visible now, and its animations begin
    for (const auto& [viewModel, making] : std::exchange(_making, {})) {
        QQuickItem* view = making->TakeView();
        if (!view) continue;
        _views[viewModel] = view;
        connect(view, &QQuickItem::implicitWidthChanged, this, &Views::UpdateImplicitSize);
        connect(view, &QQuickItem::implicitHeightChanged, this, &Views::UpdateImplicitSize);
    }
    for (int i = 0; i < _shown.size(); ++i) {
        QQuickItem* view = _views.value(_shown[i]);
        if (!view) continue;
        view->setZ(i);
        view->setSize(size());
        view->setParentItem(this);
        SetShown(*view, true);
    }
    if (_bench) _bench->setVisible(true);
    HideLeaving();
    UpdateImplicitSize();
}

void Views::HideLeaving() {
    for (ViewModel* left : std::exchange(_leaving, {})) {
        SetShown(*_views.value(left), false);
        _unseen.append(Unseen{left, {}});
        _unseen.last().Left.start();
    }
}

void Views::MakeView(ViewModel& viewModel) {
    QQmlEngine* engine = qmlEngine(this);
    const QUrl file = FileFor(*viewModel.metaObject());
    QQmlComponent component(engine, file);
    if (!component.isReady()) {
        qWarning("%s", qUtf8Printable(component.errorString()));
        return;
    }
    QVariantMap properties{{"vm", QVariant::fromValue<QObject*>(&viewModel)}};
    if (file == FileNamed("PlainView")) properties["members"] = MembersOf(*viewModel.metaObject());
    connect(&viewModel, &ViewModel::closing, this, [this, &viewModel] { Forget(viewModel); });
    const auto making = std::make_shared<Making>(*this, properties);
    _making[&viewModel] = making;
    component.create(*making, engine->rootContext());
}

void Views::PutOnBench(QQuickItem& view) {
    if (!_bench) {
        _bench = new QQuickItem(this);
        _bench->setOpacity(0); // invisible lists would make none of their rows yet
    }
    QQmlEngine::setObjectOwnership(&view, QQmlEngine::CppOwnership);
    view.setParent(this);
    view.setParentItem(_takesSeveralFrames ? _bench : this);
    view.setSize(size());
}

void Views::MakeInSeveralFrames() {
    _takesSeveralFrames = qmlEngine(this)->incubationController() != nullptr;
}

void Views::FinishMaking() {
    if (_making.empty()) return;
    for (const auto& [viewModel, making] : std::map(_making)) making->forceCompletion();
    Reveal();
}

void Views::Forget(ViewModel& viewModel) {
    _shown.removeAll(&viewModel);
    _leaving.removeAll(&viewModel);
    _unseen.removeIf([&](const Unseen& one) { return one.Model == &viewModel; });
    DeleteView(viewModel);
}

void Views::DeleteView(ViewModel& viewModel) {
    viewModel.disconnect(this);
    if (const auto making = _making.extract(&viewModel)) Making::GiveUp(making.mapped());
    if (QQuickItem* view = _views.take(&viewModel)) PutAway(*view);
}

void Views::LetGoOfUnseen(std::chrono::milliseconds unseen, int kept) {
    _unseenFor = unseen;
    _kept = kept;
    _lettingGo.start(int(unseen.count() / 6), this);
}

void Views::timerEvent(QTimerEvent* event) {
    if (event->timerId() == _waiting.timerId()) {
        if (std::ranges::none_of(_making, [](const auto& one) { return one.second->IsUnderWay(); })) Reveal();
        return;
    }
    for (qsizetype i = _unseen.size() - _kept; i-- > 0;) {
        const auto [model, left] = _unseen[i];
        const QQuickItem& view = *_views.value(model);
        if (!left.hasExpired(_unseenFor.count()) || HasPart(view, IsTyped)) continue;
        if (!left.hasExpired(5 * _unseenFor.count()) && HasPart(view, IsScrolled)) continue;
        _unseen.removeAt(i);
        DeleteView(*model);
    }
}

void Views::UpdateImplicitSize() {
    QSizeF largest;
    for (const ViewModel* shown : _shown)
        if (const QQuickItem* view = _views.value(shown))
            largest = largest.expandedTo({view->implicitWidth(), view->implicitHeight()});
    setImplicitSize(largest.width(), largest.height());
}

void Views::geometryChange(const QRectF& newGeometry, const QRectF& oldGeometry) {
    QQuickItem::geometryChange(newGeometry, oldGeometry);
    for (QQuickItem* view : _views) view->setSize(newGeometry.size());
}

QVariantList Views::ShownAsVariants() const {
    QVariantList variants;
    for (ViewModel* shown : _shown) variants << QVariant::fromValue<QObject*>(shown);
    return variants;
}

void Views::ShowVariants(const QVariantList& viewModels) {
    QList<ViewModel*> shown;
    for (const QVariant& variant : viewModels)
        if (auto* viewModel = qobject_cast<ViewModel*>(variant.value<QObject*>())) shown << viewModel;
    Show(shown);
}

} // namespace Palvo

#include "moc_Views.cpp"
