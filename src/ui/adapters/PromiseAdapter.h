#pragma once

#include "core/Owner.h"
#include "engine/views/GuardedObject.h"

#include <QQmlParserStatus>
#include <QVariant>

namespace Palvo {

// Converts a value for a view by an adapter that must ask first (see AdapterSet.h). Until the answer is
// there, and when there is none, the view keeps what it showed. Views know it as `Adapted`.
class PromiseAdapter : public GuardedObject, public QQmlParserStatus {
    Q_OBJECT
    Q_INTERFACES(QQmlParserStatus)
    Q_PROPERTY(QString by MEMBER _adapter NOTIFY byChanged)
    Q_PROPERTY(QVariant value MEMBER _value NOTIFY valueChanged)
    Q_PROPERTY(QVariant result MEMBER _result NOTIFY resultChanged) // empty at first
public:
    PromiseAdapter();

    Q_SIGNAL void byChanged();
    Q_SIGNAL void valueChanged();
    Q_SIGNAL void resultChanged();

private:
    void classBegin() override {}
    void componentComplete() override;
    void Convert();

    QString _adapter;
    QVariant _value;
    QVariant _result = QString();
    bool _isComplete = false;
    Scope _latest; // an older answer that comes late counts no more
};

} // namespace Palvo
