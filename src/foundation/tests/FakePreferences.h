#pragma once

#include "engine/contracts/IPreferences.h"

#include <map>

namespace Palvo {

struct FakePreferences : IPreferences {
    std::map<std::string, int32_t> Ints;
    std::map<std::string, std::string> Strings;
    int Saves = 0;

    int32_t GetInt(const std::string& key, int32_t defaultValue) override {
        return Ints.contains(key) ? Ints[key] : defaultValue;
    }
    void SetInt(const std::string& key, int32_t value) override { Ints[key] = value; }
    std::string GetString(const std::string& key, const std::string& defaultValue) override {
        return Strings.contains(key) ? Strings[key] : defaultValue;
    }
    void SetString(const std::string& key, const std::string& value) override { Strings[key] = value; }
    void Save() override { ++Saves; }
};

} // namespace Palvo
