#pragma once

#include "core/Promise.h"

#include <string>
#include <utility>
#include <vector>

namespace Palvo {

// A text with the values for its places {0}, {1} and so on.
struct TextWithArgs {
    TextWithArgs(std::string key, std::vector<std::string> args = {})
        : Key(std::move(key)), Args(std::move(args)) {}

    std::string Key;
    std::vector<std::string> Args;
};

// Every text that the player reads, by its key in any case. Questions wait until the texts are loaded; a key
// that does not exist rejects.
class ITextProvider {
public:
    virtual ~ITextProvider() = default;
    virtual Promise<std::string> GetText(const std::string& key) = 0; // its places stay as they are
    virtual Promise<std::vector<std::string>> GetText(const std::vector<std::string>& keys) = 0;
    virtual Promise<std::string> GetText(const TextWithArgs& key) = 0;
    virtual Promise<std::vector<std::string>> GetText(const std::vector<TextWithArgs>& keys) = 0;
    virtual Promise<> Setup() = 0; // loads them again
};

} // namespace Palvo
