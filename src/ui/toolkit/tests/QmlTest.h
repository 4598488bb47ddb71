#pragma once

#include "engine/views/ViewEngine.h"

#include <QQmlComponent>
#include <QQmlContext>

#include <gtest/gtest.h>

#include <memory>

namespace Palvo {

// Makes views from their text. A warning is a failure.
struct QmlTest : testing::Test {
    ViewEngine Engine;

    QmlTest() {
        Engine.setOutputWarningsToStandardError(false);
        QObject::connect(&Engine, &QQmlEngine::warnings, &Engine, [](const QList<QQmlError>& warnings) {
            for (const QQmlError& warning : warnings) ADD_FAILURE() << warning.toString().toStdString();
        });
    }

    std::unique_ptr<QObject> Make(const QString& text) {
        QQmlComponent component(&Engine);
        component.setData("import QtQuick\nimport Game\n" + text.toUtf8(), QUrl());
        std::unique_ptr<QObject> made(component.create());
        if (!made) ADD_FAILURE() << component.errorString().toStdString();
        return made;
    }
    // As text
    std::string Result(const QString& expression) {
        const auto made = Make("QtObject { property string result: " + expression + " }");
        return made ? made->property("result").toString().toStdString() : "";
    }
};

} // namespace Palvo
