#pragma once

#include <gtest/gtest.h>

#include <filesystem>
#include <string>
#include <system_error>

#include <stdlib.h>

namespace Palvo {

// A folder that one test has for itself, though others run beside it. It goes with its owner.
class OwnFolder {
public:
    OwnFolder() : _path(testing::TempDir() + "palvo_XXXXXX") { mkdtemp(_path.data()); }
    ~OwnFolder() {
        std::error_code ignored;
        std::filesystem::remove_all(_path, ignored);
    }
    OwnFolder(const OwnFolder&) = delete;
    OwnFolder& operator=(const OwnFolder&) = delete;

    std::string operator/(const std::string& name) const { return _path + "/" + name; }

private:
    std::string _path;
};

} // namespace Palvo
