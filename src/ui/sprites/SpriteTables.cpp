#include "ui/sprites/SpriteTables.h"

#include "core/Errors.h"

#include <nlohmann/json.hpp>

#include <QFile>

#include <algorithm>

namespace Palvo {
namespace {

using SpriteJson = nlohmann::ordered_json;

constexpr std::string_view SheetPrefix = "SpriteSheet.";

std::optional<Sprite> ReadSprite(const SpriteJson& path) {
    if (!path.is_string() || path.get_ref<const std::string&>().empty()) return {};
    const std::string& name = path.get_ref<const std::string&>();
    for (const char* format : {".svg", ".png", ".jpg"})
        if (const std::string file = "/sprites/" + name + format;
            QFile::exists(":" + QString::fromStdString(file)))
            return Sprite{name.substr(name.rfind('/') + 1), "qrc:" + file};
    return {};
}

SpriteTable ReadTable(const SpriteJson& rows) {
    SpriteTable table;
    for (const auto& [key, value] : rows.items()) {
        if (key == "default") {
            table.Default = ReadSprite(value);
            continue;
        }
        SpriteTable::Row row{key, {}, value.is_array()};
        for (const SpriteJson& path : value.is_array() ? value : SpriteJson::array({value}))
            row.Sprites.push_back(ReadSprite(path));
        table.Rows.push_back(std::move(row));
    }
    return table;
}

std::string ReadBuiltInTables() {
    QFile file(":/sprites/tables.json");
    if (!file.open(QFile::ReadOnly)) throw Error("The client lacks its sprite tables");
    return file.readAll().toStdString();
}

} // namespace

const SpriteTable::Row* SpriteTable::FindRow(std::string_view key) const {
    const auto row = std::find_if(Rows.begin(), Rows.end(), [key](const Row& row) { return row.Key == key; });
    return row == Rows.end() ? nullptr : &*row;
}

Promise<Sprite> SpriteTable::Find(const std::string& kind, const std::string& key, int64_t level) const {
    const Row* row = FindRow(key);
    if (row && !row->Sprites.empty()) {
        const int64_t last = int64_t(row->Sprites.size()) - 1;
        if (const auto& sprite = row->Sprites[size_t(std::clamp<int64_t>(level - 1, 0, last))])
            return Promise<Sprite>::Resolved(*sprite);
    }
    if (Default) return Promise<Sprite>::Resolved(*Default);
    if (row && row->HasLevels)
        return Promise<Sprite>::Rejected(Error("Sprite was found for " + kind + " \"" + key +
                                               "\" but it had no sprites! Also no default sprite set!"));
    return Promise<Sprite>::Rejected(
        Error("No sprite found for " + kind + " \"" + key + "\" and no default sprite set!"));
}

SpriteTables::SpriteTables() : SpriteTables(ReadBuiltInTables()) {}

SpriteTables::SpriteTables(std::string_view json) {
    const SpriteJson tables = SpriteJson::parse(json);
    for (const auto& [name, rows] : tables.items()) _tables.emplace_back(name, ReadTable(rows));
}

const SpriteTable& SpriteTables::Table(const std::string& name) const {
    static const SpriteTable none;
    const auto table =
        std::find_if(_tables.begin(), _tables.end(), [&](const auto& entry) { return entry.first == name; });
    return table == _tables.end() ? none : table->second;
}

std::vector<SpriteSheet> SpriteTables::Sheets() const {
    std::vector<SpriteSheet> sheets;
    for (const auto& [name, table] : _tables) {
        if (!name.starts_with(SheetPrefix)) continue;
        SpriteSheet& sheet = sheets.emplace_back();
        sheet.WholeSpriteSheet.Name = name.substr(SheetPrefix.size());
        for (const SpriteTable::Row& row : table.Rows)
            if (const auto& sprite = row.Sprites.at(0))
                sheet.SpriteSheetMembers.push_back({row.Key, sprite->Source});
    }
    return sheets;
}

} // namespace Palvo
