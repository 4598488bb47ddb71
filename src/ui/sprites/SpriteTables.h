#pragma once

#include "core/Promise.h"
#include "engine/contracts/Sprite.h"

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace Palvo {

// Which pictures stand for the members of one kind. A row without a picture has the default's.
struct SpriteTable {
    struct Row {
        std::string Key;
        std::vector<std::optional<Sprite>> Sprites; // one a level, or a single one
        bool HasLevels = false;
    };

    // Levels count from 1; those above the last picture have the last. `kind` is for the error.
    Promise<Sprite> Find(const std::string& kind, const std::string& key, int64_t level = 1) const;
    const Row* FindRow(std::string_view key) const;

    std::vector<Row> Rows;
    std::optional<Sprite> Default;
};

// The tables of the content: content/sprites/tables.json, which is part of the client.
class SpriteTables {
public:
    SpriteTables();
    explicit SpriteTables(std::string_view json);

    const SpriteTable& Table(const std::string& name) const; // an empty one if there is none
    std::vector<SpriteSheet> Sheets() const;                 // in the order in which they stand there

private:
    std::vector<std::pair<std::string, SpriteTable>> _tables;
};

} // namespace Palvo
