#pragma once

#include <cstdint>
#include <string>

namespace Palvo {

// What the device remembers between runs, by exact key. Changes count at once and are written shortly after;
// only the player's own account can read the file.
class IPreferences {
public:
    virtual ~IPreferences() = default;
    virtual int32_t GetInt(const std::string& key, int32_t defaultValue) = 0;
    virtual void SetInt(const std::string& key, int32_t value) = 0;
    virtual std::string GetString(const std::string& key, const std::string& defaultValue) = 0;
    virtual void SetString(const std::string& key, const std::string& value) = 0;
    virtual void Save() = 0; // writes now
};

} // namespace Palvo
