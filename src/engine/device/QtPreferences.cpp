#include "engine/device/QtPreferences.h"

#include "core/Log.h"
#include "engine/contracts/FileLocations.h"

#include <QDir>
#include <QFileInfo>
#include <QJsonDocument>
#include <QSaveFile>

namespace Palvo {

QtPreferences::QtPreferences(const FileLocations& locations)
    : _path(QString::fromStdString((locations.Data / "preferences.json").string())) {
    Read();
    // All changes of a frame are written together after it.
    _saving.setSingleShot(true);
    QObject::connect(&_saving, &QTimer::timeout, &_saving, [this] { Save(); });
}

QtPreferences::~QtPreferences() { Save(); }

void QtPreferences::Read() {
    QFile file(_path);
    if (!file.exists()) return;
    const QJsonDocument document =
        file.open(QFile::ReadOnly) ? QJsonDocument::fromJson(file.readAll()) : QJsonDocument();
    if (document.isObject()) {
        _values = document.object();
        return;
    }
    // Whoever wants to rescue something finds it there.
    Log::Exception("The preferences are damaged and begin anew", "QtPreferences");
    QFile::remove(_path + ".damaged");
    file.rename(_path + ".damaged");
}

int32_t QtPreferences::GetInt(const std::string& key, int32_t defaultValue) {
    const QJsonValue value = _values.value(QString::fromStdString(key));
    return value.isDouble() ? int32_t(value.toInteger()) : defaultValue;
}

void QtPreferences::SetInt(const std::string& key, int32_t value) { Set(key, value); }

std::string QtPreferences::GetString(const std::string& key, const std::string& defaultValue) {
    const QJsonValue value = _values.value(QString::fromStdString(key));
    return value.isString() ? value.toString().toStdString() : defaultValue;
}

void QtPreferences::SetString(const std::string& key, const std::string& value) {
    Set(key, QString::fromStdString(value));
}

void QtPreferences::Set(const std::string& key, const QJsonValue& value) {
    QJsonValueRef present = _values[QString::fromStdString(key)];
    if (present == value) return;
    present = value;
    _hasChanged = true;
    _saving.start(0);
}

void QtPreferences::Save() {
    if (!_hasChanged) return;
    QDir().mkpath(QFileInfo(_path).path());
    QSaveFile file(_path);
    // The player's tokens are in it. Only flush() notices that the disk is full: without it an empty file
    // would take the place of the old one.
    const bool isSaved = file.open(QFile::WriteOnly) &&
                         file.setPermissions(QFile::ReadOwner | QFile::WriteOwner) &&
                         file.write(QJsonDocument(_values).toJson()) >= 0 && file.flush() && file.commit();
    if (isSaved)
        _hasChanged = false;
    else
        Log::Exception("The preferences cannot be written: " + file.errorString().toStdString(),
                       "QtPreferences");
}

} // namespace Palvo
