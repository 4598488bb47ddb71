#pragma once

#include "engine/contracts/IPreferences.h"

#include <QJsonObject>
#include <QString>
#include <QTimer>

namespace Palvo {

struct FileLocations;

// Keeps the preferences in one JSON file, which is replaced as a whole: at any moment it is the old or the
// new one.
class QtPreferences final : public IPreferences {
public:
    explicit QtPreferences(const FileLocations& locations);
    ~QtPreferences() override;

    int32_t GetInt(const std::string& key, int32_t defaultValue) override;
    void SetInt(const std::string& key, int32_t value) override;
    std::string GetString(const std::string& key, const std::string& defaultValue) override;
    void SetString(const std::string& key, const std::string& value) override;
    void Save() override;

private:
    void Read();
    void Set(const std::string& key, const QJsonValue& value);

    const QString _path;
    QJsonObject _values;
    bool _hasChanged = false;
    QTimer _saving;
};

} // namespace Palvo
