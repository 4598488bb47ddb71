#include "engine/tools/ViewCheck.h"

#include "engine/views/ViewEngine.h"
#include "engine/views/ViewModel.h"
#include "engine/views/Views.h"

#include <QCoreApplication>
#include <QFile>
#include <QMetaMethod>
#include <QMetaProperty>
#include <QQuickWindow>
#include <QRegularExpression>

namespace Palvo {

namespace {

QStringList* warnings = nullptr;

void KeepWarning(QtMsgType type, const QMessageLogContext&, const QString& message) {
    if (type != QtDebugMsg && type != QtInfoMsg) *warnings << message;
}

bool HasOperation(const QMetaObject& type, const QByteArray& name) {
    for (int i = 0; i < type.methodCount(); ++i)
        if (type.method(i).name() == name) return true;
    return false;
}

// The first name of a path such as "Details.Title" that does not exist; empty if all do.
QString MissingIn(const QMetaObject* type, const QStringList& path) {
    for (const QString& name : path) {
        const QByteArray latin = name.toLatin1();
        const int index = type->indexOfProperty(latin);
        if (index < 0) return HasOperation(*type, latin) ? QString() : name;
        const QMetaObject* next = type->property(index).metaType().metaObject();
        if (!next || !next->inherits(&QObject::staticMetaObject)) return {};
        type = next;
    }
    return {};
}

} // namespace

std::string ViewFaults(ViewModel& viewModel) {
    QStringList faults;
    warnings = &faults;
    const QtMessageHandler before = qInstallMessageHandler(KeepWarning);
    {
        ViewEngine engine;
        QQuickWindow window;
        window.resize(540, 960);
        Views views(window.contentItem());
        QQmlEngine::setContextForObject(&views, engine.rootContext());
        views.setSize(window.size());
        views.Show({&viewModel});
        window.show();
        window.grabWindow();
        QCoreApplication::processEvents();
    }
    qInstallMessageHandler(before);

    const QUrl url = Views::FileFor(*viewModel.metaObject());
    QFile file(":" + url.path());
    if (!file.open(QFile::ReadOnly)) return "There is no " + url.toString().toStdString();
    QString text = file.readAll();
    text.remove(QRegularExpression("//[^\n]*"));
    static const QRegularExpression used(R"(\bvm((?:\??\.\w+)+))");
    for (auto matches = used.globalMatch(text); matches.hasNext();) {
        const QString path = matches.next().captured(1).remove('?').mid(1);
        if (const QString missing = MissingIn(viewModel.metaObject(), path.split('.')); !missing.isEmpty())
            faults << QString("vm.%1: there is no %2").arg(path, missing);
    }
    faults.removeDuplicates();
    return faults.join('\n').toStdString();
}

} // namespace Palvo
