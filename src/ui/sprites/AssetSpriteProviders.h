#pragma once

#include "core/Container.h"
#include "core/Errors.h"
#include "foundation/contracts/SpriteProviders.h"
#include "stores/base/IGreatHallProvider.h"
#include "ui/sprites/SpriteTables.h"

#include <algorithm>

// What stands behind the contracts of sprites whose rule is more than a look into one table.
namespace Palvo {

// Members of an enumeration by their names, some with a picture a level.
template <class Contract, class Key, class... Level> class AssetSpriteProvider final : public Contract {
public:
    AssetSpriteProvider(const SpriteTable& table, std::string kind) : _table(table), _kind(std::move(kind)) {}
    Promise<Sprite> GetSprite(Key key, Level... level) override {
        return _table.Find(_kind, ToString(key), level...);
    }

private:
    const SpriteTable& _table;
    const std::string _kind; // what errors call a key
};

// Pictures by their numbers, counted from 1. Numbers outside have the first or the last.
template <class Contract, class Number> class AssetNumberedSpriteProvider final : public Contract {
public:
    AssetNumberedSpriteProvider(const SpriteTable& table, std::string error)
        : _table(table), _error(std::move(error)) {}
    Promise<Sprite> GetSprite(Number number) override {
        const int64_t last = int64_t(_table.Rows.size()) - 1;
        const auto& sprite =
            last < 0 ? _table.Default
                     : _table.Rows[size_t(std::clamp<int64_t>(int64_t(number) - 1, 0, last))].Sprites.at(0);
        if (sprite) return Promise<Sprite>::Resolved(*sprite);
        if (_table.Default) return Promise<Sprite>::Resolved(*_table.Default);
        return Promise<Sprite>::Rejected(Error(_error));
    }

private:
    const SpriteTable& _table;
    const std::string _error;
};

// An item without a card shows its icon.
class AssetItemTypeCardSpriteProvider final : public IItemTypeCardSpriteProvider {
public:
    AssetItemTypeCardSpriteProvider(const SpriteTables& tables, IItemTypeSpriteProvider& icons)
        : _table(tables.Table("ItemTypeCard")), _icons(icons) {}
    Promise<Sprite> GetSprite(ItemTypeEnum itemTypeEnum) override;

private:
    const SpriteTable& _table;
    IItemTypeSpriteProvider& _icons;
};

// The player's great hall as it would look in a skin.
class AssetBuildingSkinSpriteProvider final : public IBuildingSkinSpriteProvider, private Owner {
public:
    AssetBuildingSkinSpriteProvider(const SpriteTables& tables, Lazy<IGreatHallProvider> greatHallProvider)
        : _table(tables.Table("BuildingSkinEnum")), _greatHallProvider(std::move(greatHallProvider)) {}
    Promise<Sprite> GetSprite(BuildingSkinEnum buildingSkinEnum) override;

private:
    const SpriteTable& _table;
    Lazy<IGreatHallProvider> _greatHallProvider;
};

class AssetProfilePicSpriteProvider final : public IProfilePicSpriteProvider {
public:
    explicit AssetProfilePicSpriteProvider(const SpriteTables& tables) : _table(tables.Table("ProfilePic")) {}
    Promise<std::vector<int32_t>> GetProfilePicIds() override;
    Promise<Sprite> GetProfilePicSprite(int32_t profilePicId) override;

private:
    const SpriteTable& _table;
};

class AssetUserInterfaceSpriteSheetProvider final : public IUserInterfaceSpriteSheetProvider {
public:
    explicit AssetUserInterfaceSpriteSheetProvider(const SpriteTables& tables)
        : _allSpriteSheets(tables.Sheets()) {}
    Promise<std::vector<SpriteSheet>> GetAllSpriteSheets() override;
    Promise<SpriteSheet> GetSpriteSheet(const std::string& spriteSheetName) override;
    Promise<Sprite> GetSprite(const std::string& spriteName) override;

private:
    const std::vector<SpriteSheet> _allSpriteSheets;
};

} // namespace Palvo
